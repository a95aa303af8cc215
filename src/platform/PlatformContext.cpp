/*
 * Loads the build's configuration, keeps the dates of installation and last play, and runs the
 * frame-rate sampler and, for user levels that ask for it, a log of touches. Initialize publishes
 * the module, reads the dates, starts the routines and then joins the application's events. From
 * then on a pause or a quit stores the time of last play, while a return may notify the platform
 * and begins a new session in Profile. The configuration and the module pointer belong to the
 * current World.
 */
#include "platform/PlatformContext.h"

#include <fmt/format.h>

#include <array>

#include "engine/controls/Input.h"
#include "engine/data/Resources.h"
#include "engine/data/Text.h"
#include "engine/device/Device.h"
#include "foundation/TSNLogger.h"
#include "platform/NativeInterface.h"
#include "platform/Platform.h"
#include "platform/PlayerPrefsUtil.h"
#include "platform/Profile.h"
#include "platform/TaskManager.h"

using engine::Date;
using engine::Device;
using engine::Preferences;

namespace platform {

// ---- what the game is built for ----

static ConfigurationTable ReadConfigurationTable() try {
  const auto asset = engine::Resources::Load<engine::TextAsset>("dovozozadov.configuration");
  return engine::FromJsonText<ConfigurationTable>(asset->text);
}
FAILS_WITH({})

const ConfigurationTable& PlatformContext::ConfigurationTable() {
  auto& table = World::Current().Own<std::optional<platform::ConfigurationTable>>();
  // An empty table after a failed reading is kept like a good one, so the asset is not tried again
  // in the same World.
  if (!table) table = ReadConfigurationTable();
  return *table;
}

std::string PlatformContext::AppID() {
  const std::string& bundle = ConfigurationTable().bundle;
  // "com.example.game" gives "game". Without a dot rfind returns npos, npos + 1 wraps to 0, and
  // the whole name is the result.
  return bundle.substr(bundle.rfind('.') + 1);
}

std::string PlatformContext::appDisplayName() { return Device::Current().facts.programName; }

// ---- the start ----

static constexpr const char* lastPlayedKey = "lastPlayed";
static constexpr const char* installedKey = "installed";
static constexpr const char* migratedKey = "PC_DATETIME_COMPLETED_MIGRATION";

static PlatformContext*& Current() { return World::Current().Own<PlatformContext*>(); }
PlatformContext* PlatformContext::Instance() { return Current(); }

// Older versions wrote dates in the device's language. One that is written as today stays what it is.
static void MigrateDate(const char* key) {
  if (!Preferences::Has(key)) return;
  if (const auto date = Date::ParseAny(Preferences::GetText(key)))
    PlayerPrefsUtil::SetDateTime(key, *date);
  else
    Preferences::Delete(key);
}

void PlatformContext::ReadDates() {
  // Taken before the migration, which deletes a date it cannot read; asked afterwards, an old
  // installation could pass for a first run.
  isFirstRun = !Preferences::Has(lastPlayedKey);
  if (!isFirstRun && !PlayerPrefsUtil::GetBool(migratedKey)) {
    MigrateDate(lastPlayedKey);
    MigrateDate(installedKey);
    PlayerPrefsUtil::SetBool(migratedKey, true);
  }
  const Date now = Date::UtcNow();
  lastPlayed = PlayerPrefsUtil::GetDateTime(lastPlayedKey, now);
  installed = PlayerPrefsUtil::GetDateTime(installedKey, now);
  // Equality means that GetDateTime fell back to its default, so the date is stored for later
  // starts. This works because the same now serves as default and as comparison.
  if (installed == now) PlayerPrefsUtil::SetDateTime(installedKey, now);
}

// Every two seconds of play. A game that stands still gives no figure.
static Routine CoSampleFrameRate(TaskRunner&) {
  const engine::Clock& clock = World::Current().clock;
  while (true) {
    const int frame = clock.Frame();
    const double start = clock.Real();
    co_await Seconds(2);
    // The frames are divided by the real time measured, not by the nominal two seconds: 130 frames
    // in 2.5 seconds give 52.
    Profile::UpdateFPSHistory(
        engine::RoundToEven(static_cast<float>((clock.Frame() - frame) / (clock.Real() - start))));
  }
}

// For players who help to find out what their fingers do.
static Routine CoEchoTouches(TaskRunner&) {
  // The phase's number is the index, so the names must keep the order of that enumeration; at()
  // throws for a number beyond the last name.
  static constexpr std::array phases{"Began", "Moved", "Stationary", "Ended", "Canceled"};
  while (true) {
    if (const auto& touches = engine::Input::Current().Touches(); !touches.empty())
      TSNLogger::Log(fmt::format("EI] {} ({},{})", phases.at(static_cast<std::size_t>(touches[0].phase)),
                                 touches[0].position.x, touches[0].position.y));
    // Stands outside the condition: without a touch the loop would otherwise never give control
    // back.
    co_await NextFrame();
  }
}

static std::string Banner() {
  const engine::DeviceFacts& facts = Device::Current().facts;
  return fmt::format("{}\n    {} ({}) Version: {}\n\tVID: {}\n\tScreen - Width: {}, Height: {}\n{}",
                     std::string(60, '='), PlatformContext::AppID(), NativeInterface::GetBundleIdentifier(),
                     NativeInterface::GetBundleVersion(), TSNLogger::EnableLocalLog() ? Profile::VID() : "-",
                     facts.screenSize.x, facts.screenSize.y, std::string(60, '='));
}

void PlatformContext::Initialize() {
  Current() = this;
  ReadDates();
  TSNLogger::Log(Banner());
  if (Profile::IsEchoInput()) TaskManager::StartRoutine(CoEchoTouches);
  TaskManager::StartRoutine(CoSampleFrameRate);
  // Comes after ReadDates, since a pause overwrites the stored time of last play that ReadDates
  // still needs.
  ApplicationEventHelper::AddListener(*this);
}

// ---- coming and going ----

void PlatformContext::OnApplicationPause(bool paused) {
  if (paused) return PlayerPrefsUtil::SetDateTime(lastPlayedKey, Date::UtcNow());
  // Listeners run before the session is restarted, so Profile::ElapseTime still gives them the old
  // session. The recover point is cleared afterwards and thus covers one return.
  if (!recoverPoint) Platform::OnEnterFromApplicationPause()();
  recoverPoint.reset();
  Profile::UpdateSessionStartTime();
}

void PlatformContext::OnApplicationQuit() { PlayerPrefsUtil::SetDateTime(lastPlayedKey, Date::UtcNow()); }

}  // namespace platform
