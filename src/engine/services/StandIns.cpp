#include "engine/services/StandIns.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "engine/core/World.h"
#include "engine/data/Preferences.h"

namespace engine {

// Nobody is called back inside the call that asks.
template <class... Arguments, class... Values>
static void Later(std::function<void(Arguments...)> callback, Values... values) {
  if (callback) World::Current().Post([=] { callback(values...); });
}

static void After(int frames, std::function<void()> action) {
  World::Current().Post([=] { frames > 1 ? After(frames - 1, action) : action(); });
}

static Services MakeStandIns() {
  Services services;
  services.store = std::make_unique<StoreStandIn>();
  services.updates = std::make_unique<UpdateStandIn>();
  services.ads = std::make_unique<AdStandIn>();
  services.consent = std::make_unique<ConsentStandIn>();
  services.facebook = std::make_unique<SocialStandIn>();
  services.google = std::make_unique<SocialStandIn>();
  services.games = std::make_unique<GameStandIn>();
  services.cloud = std::make_unique<CloudStandIn>();
  services.attribution = std::make_unique<AttributionStandIn>();
  services.reminders = std::make_unique<ReminderStandIn>();
  return services;
}

Services& Services::Current() {
  static Services services = MakeStandIns();
  return services;
}

void Services::Reset() { Current() = MakeStandIns(); }

// ---- store ----

void StoreStandIn::Start(std::vector<StoreProduct> products, std::function<void(const StoreResult&)> onStarted) {
  products_.clear();
  for (const StoreProduct& product : products) {
    const auto sold = std::ranges::find_if(known, [&](const auto& one) { return one.storeId == product.storeId; });
    if (sold == known.end()) continue;
    products_.push_back(*sold);
    products_.back().id = product.id;
  }
  Later(onStarted, StoreResult{.ok = true, .reason = {}, .message = {}});
}

void StoreStandIn::Buy(const std::string& id) {
  const auto product = std::ranges::find_if(products_, [&](const auto& one) { return one.id == id; });
  StoreProduct asked;
  asked.id = id;
  if (product != products_.end()) asked = *product;
  StoreResult result = refusal.value_or(StoreResult{.ok = true, .reason = {}, .message = {}});
  if (product == products_.end()) result = {false, "ProductUnavailable", "the store does not sell it"};
  World::Current().Post([this, asked, result] { result.ok ? purchased(asked) : failed(asked, result); });
}

void StoreStandIn::Restore(std::function<void(const StoreResult&)> onRestored) {
  Later(onRestored, StoreResult{.ok = true, .reason = {}, .message = {}});
}

// ---- updates ----

void UpdateStandIn::Ask(std::function<void(const UpdateAnswer&)> onAnswer) { Later(onAnswer, answer); }
void UpdateStandIn::Begin(bool, std::function<void(const UpdateAnswer&)> onEnd) { Later(onEnd, answer); }

// ---- ads ----

void AdStandIn::Start(std::function<void()> onStarted) { Later(onStarted); }

void AdStandIn::Load(const AdRequest&, std::function<void(const AdLoad&)> onLoaded) {
  AdLoad load;
  if (script)
    load.ad = ++lastAd_, load.network = "stand-in";
  else
    load.error = "no ad was found";
  Later(onLoaded, load);
}

void AdStandIn::Show(int ad, AdListener listener) {
  if (!script || ad != lastAd_) return Later(listener.onFailed, std::string("there is no such ad"));
  const Script played = *script;
  World::Current().Post([this, listener, played] {
    if (setGamePaused) setGamePaused(true);
    if (listener.onOpened) listener.onOpened();
    After(played.frames, [this, listener, played] {
      if (setGamePaused) setGamePaused(false);
      if (played.earnsReward) Later(listener.onRewarded);
      Later(listener.onClosed);
    });
  });
}

// ---- age and consent ----

void AgeStandIn::Ask(AgeListener asker) {
  listener = std::move(asker);
  if (answer) Later(listener.onAnswer, *answer);
}

void ConsentStandIn::Update(bool, Answer onAnswer) { Later(onAnswer, error); }
void ConsentStandIn::Load(Answer onLoaded) { Later(onLoaded, error); }
void ConsentStandIn::Show(Answer onClosed) {
  status = ConsentStatus::Obtained;
  Preferences::SetText("IABTCF_PurposeConsents", isAgreed ? "1" : "0");
  Later(onClosed, error);
}
void ConsentStandIn::ShowPrivacyOptions(Answer onClosed) { Later(onClosed, error); }

// ---- accounts and achievements ----

void SocialStandIn::SignIn(std::function<void(const std::optional<SocialUser>&)> onAnswer) { Later(onAnswer, user); }
void SocialStandIn::AskFriends(std::function<void(const std::vector<SocialUser>&)> onAnswer) {
  Later(onAnswer, std::vector<SocialUser>());
}

void GameStandIn::SignIn(std::function<void(bool)> onAnswer) {
  World::Current().Post([this, onAnswer] {
    isSignedIn_ = true;
    if (onAnswer) onAnswer(true);
  });
}
void GameStandIn::ReportProgress(const std::string& achievement, double percent, std::function<void(bool)> onAnswer) {
  progress[achievement] = percent;
  Later(onAnswer, true);
}
void GameStandIn::ShowAchievements(std::function<void(bool)> onClosed) { Later(onClosed, true); }
void GameStandIn::Record(const std::vector<GameEvent>& events) {
  recorded.insert(recorded.end(), events.begin(), events.end());
}

// ---- cloud ----

static std::string Line(std::string text, const TextPairs& values) {
  for (const auto& [name, value] : values) text += " " + name + "=" + value;
  return text;
}

void CloudStandIn::Note(std::string call, const TextPairs& values) { calls.push_back(Line(std::move(call), values)); }
void CloudStandIn::LogEvent(const std::string& name, const EventValues& values) {
  std::string line = "event " + name;
  for (const auto& [key, value] : values)
    line += " " + key + "=" + std::visit([](const auto& given) { return fmt::format("{}", given); }, value);
  calls.push_back(std::move(line));
}
void CloudStandIn::FetchValues(std::function<void(FetchEnd)> onEnd) { Later(onEnd, fetchEnd); }
std::string CloudStandIn::Value(const std::string& key) const {
  const auto value = values.find(key);
  return value == values.end() ? std::string() : value->second;
}
void CloudStandIn::Start(std::function<void(bool)> onAnswer) { Later(onAnswer, isAvailable); }
void CloudStandIn::AskInstanceId(std::function<void(const std::string&)> onAnswer) { Later(onAnswer, std::string()); }
void CloudStandIn::AskPushToken(std::function<void(const std::string&)> onAnswer) { Later(onAnswer, pushToken); }

// ---- attribution ----

void AttributionStandIn::Start() {
  state_ = State::Started;
  std::ranges::move(std::exchange(waiting_, {}), std::back_inserter(events));
  if (!conversion.empty()) Later(onConversion_, conversion);
}

void AttributionStandIn::LogAdRevenue(const AdRevenue& revenue, const TextPairs& values) {
  Note(fmt::format("revenue {} {} {} {}", revenue.network, revenue.mediation, revenue.amount, revenue.currency),
       values);
}

void AttributionStandIn::Note(std::string line, const TextPairs& values) {
  if (state_ == State::Off) return;
  (state_ == State::Started ? events : waiting_).push_back(Line(std::move(line), values));
}

// ---- reminders ----

bool ReminderStandIn::Register(const Reminder& reminder) {
  planned[reminder.id] = reminder;
  return true;
}
bool ReminderStandIn::Cancel(int id) {
  planned.erase(id);
  return true;
}

}  // namespace engine
