/*
 * Holds what is known of the player and the installation, partly in the preferences and partly in
 * a State that belongs to the current World. Init applies the stored user level, asks for the
 * country without waiting for the answer, announces a change of version, stores the current
 * version and starts the session. Setters that have an event store first and fire afterwards, so
 * listeners read the new value. Session figures are differences of game seconds, and the daily
 * ones start afresh when the date kept beside them is no longer today's.
 */
#include "platform/Profile.h"

#include <fmt/format.h>

#include <numeric>

#include "engine/data/Codecs.h"
#include "engine/data/Text.h"
#include "foundation/Debugger.h"
#include "foundation/TSNLogger.h"
#include "net/ServiceAddress.h"
#include "net/WebRequestHelper.h"
#include "platform/CircularQueue.h"
#include "platform/NativeInterface.h"
#include "time/ServerTime.h"

using engine::Date;
using engine::Preferences;

namespace platform {

namespace {

constexpr const char* levelKey = "Profile.userLv";
constexpr const char* countryKey = "Profile.country";
constexpr const char* currentVersionKey = "CurrentVersion";

struct State {
  // 1024 puts 4 into the AD_FREQ bits, so AdFrequency starts at 4 / 4 = 1.
  int userLv = Profile::DEFAULT_USER_LV;
  bool enableCheat = false;
  std::string prefix, eduUserCode;
  // Read when State is first made, which must happen before Init overwrites the key; Init's call
  // of UserLv at its start ensures that. Without a stored version the installed one stands in, so
  // a first start is no change of version.
  std::string oldVersion = Preferences::GetText(currentVersionKey, Profile::InstallVersion());
  std::optional<std::string> vid;
  bool isAskingForCountry = false;

  double sessionStart = 0, dailyTimeUntil = 0;  // game seconds
  // With one sample for every two seconds of play, 120 samples span four minutes.
  CircularQueue<float> fps{120};

  Event<> onCompleteSetUserLv, onSetPrefix, onSetEduUserCode;
  Event<const std::string&, const std::string&> onAppVersionChanged;
};
State& Now() { return World::Current().Own<State>(); }

double GameSeconds() { return World::Current().clock.GameSeconds(); }

// What is stored under the key, or from now on.
std::string TextOrNew(const char* key, const std::string& fresh) {
  // The caller builds the fresh text at each call, but it is stored only while the key is missing,
  // so a UUID stays the same once made.
  if (!Preferences::Has(key)) Preferences::SetText(key, fresh);
  return Preferences::GetText(key);
}

}  // namespace

Task<> Profile::Init(Progress progress) {
  SetUserLv(Preferences::GetInt(levelKey, UserLv()));
  GetUserCountry().Forget();
  if (IsVersionChanged()) {
    TSNLogger::Log("Profile.OnAppVersionChanged " + OldVersion() + " => " + CurrentVersion());
    OnAppVersionChanged()(OldVersion(), CurrentVersion());
  }
  Preferences::SetText(currentVersionKey, CurrentVersion());
  UpdateSessionStartTime();
  Report(progress, 1);
  co_return;
}

// ---- the user level ----

void Profile::SetUserLv(int level) {
  // Keeps bits 0 to 23 and 28 to 30, which drops ENABLE_CHEAT, AD_TEST, DUMMY_IAP and DUMMY_AD.
  // 0x0A000400 becomes 0x400, that is 1024; 0x08000000 alone becomes 0 and is replaced by
  // DEFAULT_USER_LV.
  static constexpr int kept = 0x70FF'FFFF;
  if (level < 1) TSNLogger::LogWarning(fmt::format("Profile.SetUserLv out of range set to default : {}", level));
  const int allowed = level < 1 ? 0 : level & kept;
  Now().userLv = allowed == 0 ? DEFAULT_USER_LV : allowed;
  Preferences::SetInt(levelKey, UserLv());
  // IsLogLocal reads the level just set, and both switches are turned before the next line is
  // logged, so that line already follows the new level.
  Debugger::SetEnableLocalLog(IsLogLocal());
  TSNLogger::SetEnableLocalLog(IsLogLocal());
  TSNLogger::Log(fmt::format("Profile.SetUserLv: {}  {}", UserLv(), ToString()));
  OnCompleteSetUserLv()();
}

int Profile::UserLv() { return Now().userLv; }
Event<>& Profile::OnCompleteSetUserLv() { return Now().onCompleteSetUserLv; }
bool Profile::IsEnableCheat() { return Now().enableCheat; }
// Both flags are set in one assignment so that ServerTime and this class cannot disagree after a
// call.
void Profile::SetEnableCheat(bool enable) { ServerTime::Instance().IsCheater = Now().enableCheat = enable; }

std::string Profile::ToString() {
  return engine::FormatText("SU({0}) LL({1}) LR({2}) EC({3}) AT({4}) DI({5}) DA({6}) EI({7}) IW({8}) FQ({9})",
                            IsSuperUser(), IsLogLocal(), IsLogRemote(), IsEnableCheat(), IsAdTest(), IsDummyIAP(),
                            IsDummyAD(), IsEchoInput(), IsIapWhale(), AdFrequency());
}

// ---- the installation ----

std::string Profile::UUID() { return TextOrNew("UUID", engine::NewGuid() + "_GUID"); }

std::string Profile::VID() {
  std::optional<std::string>& vid = Now().vid;
  // An empty identifier is kept as well, so the device is asked once for each State and the
  // warning is not repeated.
  if (!vid) {
    vid = NativeInterface::VendorIdentifier();
    if (vid->empty()) TSNLogger::LogWarning("Profile.VID not found");
  }
  return *vid;
}

std::string Profile::CurrentVersion() { return NativeInterface::GetBundleVersion(); }
std::string Profile::InstallVersion() { return TextOrNew("InstallVersion", CurrentVersion()); }
std::string Profile::OldVersion() { return Now().oldVersion; }
Event<const std::string&, const std::string&>& Profile::OnAppVersionChanged() { return Now().onAppVersionChanged; }

static constexpr const char* installTimeKey = "InstallTime";
static constexpr const char* installTimeForm = "yyyy-MM-dd HH:mm:ss 'GMT'";

Date Profile::InstallTime() {
  // The stored text is UTC in escaped form, and the parsed date is turned to local time for the
  // caller. A missing or unreadable text makes now the install time, and storing it gives later
  // calls a fixed date.
  const std::string text = engine::UrlUnescape(Preferences::GetText(installTimeKey), true);
  if (const auto time = Date::Parse(text, installTimeForm)) return time->ToLocal();
  if (!text.empty()) TSNLogger::LogWarning("Profile.InstallTime parse Error : " + text);
  const Date now = Date::Now();
  SetInstallTime(now);
  return now;
}

void Profile::SetInstallTime(Date time) {
  Preferences::SetText(installTimeKey, engine::FormEscape(time.ToUtc().Text(installTimeForm)));
}

std::string Profile::InstallTimeStr() { return engine::FormEscape(InstallTime().ToUtc().Text(installTimeForm)); }
int Profile::DaysAfterInstall() { return (Date::UtcNow() - InstallTime().ToUtc().Midnight()).Days(); }

std::string Profile::Prefix() { return Now().prefix; }
Event<>& Profile::OnSetPrefix() { return Now().onSetPrefix; }
void Profile::SetPrefix(std::string prefix) {
  Now().prefix = std::move(prefix);
  OnSetPrefix()();
}

std::string Profile::InstallPrefix() {
  static constexpr const char* key = "InstallPrefix";
  // While the installed version still runs, each reading stores the present prefix; after an
  // update the stored one no longer changes.
  if (CurrentVersion() == InstallVersion()) Preferences::SetText(key, Prefix());
  return Preferences::GetText(key, Prefix());
}

std::string Profile::UserCountry() { return Preferences::GetText(countryKey, "ZZ"); }
void Profile::SetUserCountry(const std::string& country) {
  Preferences::SetText(countryKey, country.empty() ? "ZZ" : country);
  TSNLogger::Log("Profile.SetUserCountry: " + UserCountry());
}

Task<> Profile::GetUserCountry() {
  static constexpr float timeout = 3;
  if (engine::CurrentReachability() == engine::Reachability::None || Now().isAskingForCountry) co_return;
  // Set before the wait, so that calls made meanwhile return at once instead of sending a second
  // request.
  Now().isAskingForCountry = true;
  const auto answer = co_await WebRequestHelper::Get(ServiceAddress("CountryServiceUrl"), timeout);
  // Cleared before the answer is judged, so a failed or empty answer leaves a later call free to
  // ask again.
  Now().isAskingForCountry = false;
  if (!answer.error.IsSuccess() || answer.data.empty()) co_return;
  const engine::Json reply = engine::Json::Parse(answer.data);
  if (const engine::Json* country = reply.Find("country")) SetUserCountry(country->AsText());
}

bool Profile::AuthorizeEduUser(const std::string& userCode) {
  // A refused code leaves an earlier one in place and fires no event.
  if (userCode.empty()) return TSNLogger::LogWarning("Profile.AuthorizeEduUser::Null or Empty userCode"), false;
  Now().eduUserCode = userCode;
  OnSetEduUserCode()();
  return true;
}
std::string Profile::EduUserCode() { return Now().eduUserCode; }
Event<>& Profile::OnSetEduUserCode() { return Now().onSetEduUserCode; }

// ---- sessions ----

// Today's date stands beside a figure that counts for one day only. False for another day, which now begins.
static bool IsToday(const char* dayKey) {
  const std::string today = Date::UtcNow().Text("yyyy-MM-dd");
  // Compared before the new date is written. The call itself marks the day as seen, so each figure
  // needs a day key of its own; with a shared one, the first to ask would hide the new day from
  // the other.
  const bool isToday = Preferences::GetText(dayKey) == today;
  Preferences::SetText(dayKey, today);
  return isToday;
}

// Also moves the mark from which DailySessionTime adds, so whoever wants the time up to now
// counted for the day must read that figure first.
void Profile::UpdateSessionStartTime() { Now().sessionStart = Now().dailyTimeUntil = GameSeconds(); }
float Profile::ElapseTime() { return static_cast<float>(GameSeconds() - Now().sessionStart); }

// Each reading adds what passed since the one before; the first of a day counts the whole session.
float Profile::DailySessionTime() {
  static constexpr const char* key = "DailySessionTime";
  const float sinceLast = static_cast<float>(GameSeconds() - Now().dailyTimeUntil);
  // IsToday stands first because it must write the date even when no figure is stored yet. With
  // 100 stored, the last reading at second 40 and now second 55, the result is 115.
  const bool goesOn = IsToday("DailySessionDate") && Preferences::Has(key);
  Preferences::SetFloat(key, goesOn ? Preferences::GetFloat(key) + sinceLast : ElapseTime());
  Now().dailyTimeUntil = GameSeconds();
  return Preferences::GetFloat(key);
}

static constexpr const char* dailyCountKey = "DailySessionCount";
int Profile::DailySessionCount() {
  // Setting the count does not touch the date, so read before setting: a count set first on a new
  // day would be zeroed by the next reading.
  if (!IsToday("DailySessionCountDate")) SetDailySessionCount(0);
  return Preferences::GetInt(dailyCountKey);
}
void Profile::SetDailySessionCount(int count) { Preferences::SetInt(dailyCountKey, count); }

static constexpr const char* accumulatedKey = "AccumSessionTime";
// The running session is added at each reading. With 100 stored and 20 elapsed this gives 120;
// storing that without restarting the session would count the 20 twice.
float Profile::AccumSessionTime() { return Preferences::GetFloat(accumulatedKey) + ElapseTime(); }
void Profile::SetAccumSessionTime(float seconds) { Preferences::SetFloat(accumulatedKey, seconds); }

bool Profile::IsServerReportDate() {
  const auto due = Date::ParseAny(Preferences::GetText("UserStaticsReportTime"));
  // If ParseAny yields no date, the report counts as due.
  return !due || Date::Now() > *due;
}

static constexpr const char* lastStageKey = "QELVO.LastStage";
std::string Profile::LastStageName() { return Preferences::GetText(lastStageKey, "initial"); }
void Profile::SetLastStageName(const std::string& name) { Preferences::SetText(lastStageKey, name); }

void Profile::UpdateFPSHistory(float fps) { Now().fps.Add(fps); }
float Profile::FPS() {
  const auto& samples = Now().fps;
  // Keeps the mean from dividing by zero, and the huge figure does not look like a slow device.
  if (samples.empty()) return 1e9f;
  return std::accumulate(samples.begin(), samples.end(), 0.0f) / static_cast<float>(samples.size());
}
float Profile::UsedMemory() { return NativeInterface::GetUsedMemoryByMegabytes(); }

}  // namespace platform
