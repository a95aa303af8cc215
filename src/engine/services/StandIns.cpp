/*
 * Answers in place of outside services from values that are set beforehand, and keeps what it was
 * told in members. Services::Current builds the set on first use. Answers go through World's Post,
 * often by way of Later, so that a caller has finished its own call before it hears back;
 * full-screen ads and social sign-ins show a card and answer when it closes. With a chooser set on
 * Cards, such an ad covers the game for some frames instead.
 */
#include "engine/services/StandIns.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "engine/core/World.h"
#include "engine/data/EnumName.h"
#include "engine/data/Preferences.h"
#include "engine/device/LifeCycle.h"

namespace engine {

// Nobody is called back inside the call that asks.
template <class... Arguments, class... Values>
static void Later(std::function<void(Arguments...)> callback, Values... values) {
  // Callback and values are captured by copy, as the caller's own may be gone when the posted call
  // runs. An empty callback is not posted.
  if (callback) World::Current().Post([=] { callback(values...); });
}

static void After(int frames, std::function<void()> action) {
  // Each posted call posts the next: After(3, action) goes through 3, 2 and 1 and acts in the
  // third. Zero or less acts in the first, like 1.
  World::Current().Post([=] { frames > 1 ? After(frames - 1, action) : action(); });
}

static Services MakeStandIns() {
  // ageSignals and help stay null here, so their users must check.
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

// The same Services object is filled anew and the old services are destroyed, so a pointer to one
// of them must not be kept across a reset.
void Services::Reset() { Current() = MakeStandIns(); }

// ---- updates ----

void UpdateStandIn::Ask(std::function<void(const UpdateAnswer&)> onAnswer) { Later(onAnswer, answer); }
void UpdateStandIn::Begin(bool, std::function<void(const UpdateAnswer&)> onEnd) { Later(onEnd, answer); }

// ---- ads ----

void AdStandIn::Start(std::function<void()> onStarted) { Later(onStarted); }

const std::optional<AdStandIn::Script>& AdStandIn::ScriptOf(AdKind kind) const {
  return kind == AdKind::Rewarded ? script : kind == AdKind::Interstitial ? interstitial : banner;
}

void AdStandIn::Load(const AdRequest& request, std::function<void(const AdLoad&)> onLoaded) {
  if (!ScriptOf(request.kind))
    return Later(onLoaded, AdLoad{.error = {.message = "no ad was found", .code = 3, .domain = "stand-in"}});
  // The number grows before its use and is not given out again after a discard. It ties the answer
  // to the entry: ad 7 gets response-7 and source-7.
  held_[++lastAd_] = {
      request.kind,
      {.headline = "TEST AD",
       .lines = {NameOf(request.kind), request.unit, request.personalized ? "personalised" : "not personalised",
                 isChildDirected ? "for children" : "not for children"},
       .seconds = 5}};
  if (request.size != AdSize::None) held_[lastAd_].card.lines.push_back(NameOf(request.size));
  const std::string number = std::to_string(lastAd_);
  Later(onLoaded, AdLoad{.ad = lastAd_,
                         .source = {.responseId = "response-" + number,
                                    .network = "StandIn",
                                    .sourceId = "source-" + number,
                                    .sourceName = "Stand-in",
                                    .adapter = "StandIn",
                                    .latency = 1}});
}

// To the end: reward, payment, close. Earlier: close only.
void AdStandIn::Show(int ad, AdListener listener) {
  const auto held = held_.find(ad);
  // The entry is checked before its kind is read, as end() has none. An unknown number, an emptied
  // script and a broken one all end in onFailed.
  const std::optional<Script> played = held == held_.end() ? std::nullopt : ScriptOf(held->second.kind);
  if (!played || played->isBroken) return Later(listener.onFailed, AdError{.message = "the ad cannot be shown"});
  const AdKind kind = held->second.kind;
  // 12,345 millionths, which is 0.012345 USD.
  const AdPayment payment{.micros = 12'345, .currency = "USD", .precision = AdPrecision::Precise};
  if (kind == AdKind::Banner) {
    // A banner is paid as soon as it stands on the strip. Its entry stays, because Hide and
    // Discard look for it.
    Cards::Current().strip = held->second.card;
    return Later(listener.onPaid, payment);
  }
  Cover(
      held->second.card, *played,
      [listener, kind, payment](bool wasWatched) {
        if (wasWatched && kind == AdKind::Rewarded && listener.onRewarded) listener.onRewarded();
        if (wasWatched && listener.onPaid) listener.onPaid(payment);
        if (listener.onClosed) listener.onClosed();
      },
      listener.onOpened);
  // Erased after Cover has returned, as Cover gets the card by reference into this entry. A second
  // Show of the same number fails.
  held_.erase(held);
}

void AdStandIn::Cover(const Card& card, const Script& played, std::function<void(bool wasWatched)> onEnd,
                      std::function<void()> onOpened) {
  // Whether the ad was watched comes from the card here, and from the script's earnsReward when a
  // chooser is set.
  if (!Cards::Current().chooser)
    return Cards::Current().Show(card, [onEnd](const CardEnd& end) { onEnd(end.wasOver); }, std::move(onOpened));
  World::Current().Post([played, onEnd, onOpened] {
    // Covered before onOpened and uncovered before the end is posted, so both callbacks find the
    // life cycle already changed.
    LifeCycle::Current().SetCovered(true);
    if (onOpened) onOpened();
    After(played.frames, [played, onEnd] {
      LifeCycle::Current().SetCovered(false);
      Later(onEnd, played.earnsReward);
    });
  });
}

void AdStandIn::Hide(int banner) {
  if (held_.contains(banner)) Cards::Current().strip.reset();
}

void AdStandIn::Discard(int ad) {
  // Hidden before the erase, since Hide does nothing for a number that is no longer held.
  if (const auto held = held_.find(ad); held != held_.end() && held->second.kind == AdKind::Banner) Hide(ad);
  held_.erase(ad);
}

// ---- age and consent ----

void AgeStandIn::Ask(AgeListener asker) {
  listener = std::move(asker);
  if (answer) Later(listener.onAnswer, *answer);
}

void ConsentStandIn::Update(bool, Answer onAnswer) { Later(onAnswer, error); }
void ConsentStandIn::Load(Answer onLoaded) { Later(onLoaded, error); }
void ConsentStandIn::Show(Answer onClosed) {
  // Status and preference are set at once, so they are in place when onClosed runs, even if error
  // holds a text.
  status = ConsentStatus::Obtained;
  Preferences::SetText("IABTCF_PurposeConsents", isAgreed ? "1" : "0");
  Later(onClosed, error);
}
void ConsentStandIn::ShowPrivacyOptions(Answer onClosed) { Later(onClosed, error); }

// ---- accounts and achievements ----

void SocialStandIn::SignIn(std::function<void(const std::optional<SocialUser>&)> onAnswer) {
  const Card card{.headline = "TEST SIGN-IN", .lines = {"No real account is asked"}, .buttons = {"Ida", "Tom"}};
  Cards::Current().Show(card, [this, onAnswer, people = card.buttons](CardEnd end) {
    if (isSilent) return;
    // The cross is handled first because it stands for no name. Button 0 gives Ida with the id
    // test-Ida.
    if (end.button == CardEnd::cross) return onAnswer({});
    const std::string& name = people.at(static_cast<std::size_t>(end.button));
    onAnswer(SocialUser{.id = "test-" + name, .name = name});
  });
}
void SocialStandIn::AskFriends(std::function<void(const std::vector<SocialUser>&)> onAnswer) {
  Later(onAnswer, std::vector<SocialUser>());
}

void GameStandIn::SignIn(std::function<void(bool)> onAnswer) {
  World::Current().Post([this, onAnswer] {
    // The flag turns in the posted call, just before the answer, not when asked.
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
  // Line takes only texts, so numbers are turned into text here: level with a score of 2.5 gives
  // "event level score=2.5".
  for (const auto& [key, value] : values)
    line += " " + key + "=" + std::visit([](const auto& given) { return fmt::format("{}", given); }, value);
  Note(std::move(line));
}
void CloudStandIn::FetchValues(std::function<void(FetchEnd)> onEnd) { Later(onEnd, fetchEnd); }
std::string CloudStandIn::Value(const std::string& key) const {
  const auto value = values.find(key);
  return value == values.end() ? std::string() : value->second;
}
void CloudStandIn::Start(std::function<void(bool)> onAnswer) { Later(onAnswer, isAvailable); }
void CloudStandIn::AskInstanceId(std::function<void(const std::string&)> onAnswer) { Later(onAnswer, std::string()); }
void CloudStandIn::SignInAsGuest(std::function<void(bool)> onAnswer) {
  Note("guest");
  isSignedIn = isAvailable;
  Later(onAnswer, isSignedIn);
}
void CloudStandIn::AskPushToken(std::function<void(const std::string&)> onAnswer) { Later(onAnswer, pushToken); }

// ---- attribution ----

void AttributionStandIn::Start() {
  state_ = State::Started;
  // Lines noted before the start move over in their order; the exchange leaves waiting_ empty, so
  // a second Start does not repeat them.
  std::ranges::move(std::exchange(waiting_, {}), std::back_inserter(events));
  if (!conversion.empty()) Later(onConversion_, conversion);
}

void AttributionStandIn::LogAdRevenue(const AdRevenue& revenue, const TextPairs& values) {
  Note(fmt::format("revenue {} {} {} {}", revenue.network, revenue.mediation, revenue.amount, revenue.currency),
       values);
}

void AttributionStandIn::Note(std::string line, const TextPairs& values) {
  // Off drops the line, Started records it, and in another state it waits for Start.
  if (state_ == State::Off) return;
  (state_ == State::Started ? events : waiting_).push_back(Line(std::move(line), values));
}

// ---- reminders ----

bool ReminderStandIn::Register(const Reminder& reminder) {
  planned[reminder.id] = reminder;
  return true;
}
void ReminderStandIn::Ask(std::function<void(bool)> onAnswer) { Later(onAnswer, true); }
bool ReminderStandIn::Cancel(int id) {
  // True even for an unknown id, unlike PhoneReminders.
  planned.erase(id);
  return true;
}

}  // namespace engine
