#pragma once

#include <map>

#include "engine/device/Cards.h"
#include "engine/services/Services.h"
#include "engine/services/StoreStandIn.h"

namespace engine {

// What a desktop has in place of a phone's services. Public fields are the script of a test; the defaults are honest.

class UpdateStandIn : public UpdateService {
 public:
  UpdateAnswer answer{.error = -1, .versionCode = 0, .text = "there is no store"};
  void Ask(std::function<void(const UpdateAnswer&)> onAnswer) override;
  void Begin(bool isImmediate, std::function<void(const UpdateAnswer&)> onEnd) override;
};

// A network that finds what its script says, kind by kind, and shows it as a card that says what was asked for.
class AdStandIn : public AdService {
 public:
  struct Script {
    // Where nobody sees the card: for how long it covers the game, and whether it is watched to its end.
    int frames = 3;
    bool earnsReward = true;
    bool isBroken = false;  // loads, and fails when it is shown
  };
  std::optional<Script> script, interstitial, banner;  // the first is that of videos; nothing: no ad is found
  bool insistsOnBanner = false;
  bool isMuted = false, isChildDirected = false;
  std::vector<std::string> privacy;  // "Network name=value", in the order in which it was told

  void Start(std::function<void()> onStarted) override;
  void SetChildDirected() override { isChildDirected = true; }
  void SetPrivacy(const std::string& network, const std::string& name, const std::string& value) override {
    privacy.push_back(network + " " + name + "=" + value);
  }
  void SetMuted(bool muted) override { isMuted = muted; }
  void Load(const AdRequest& request, std::function<void(const AdLoad&)> onLoaded) override;
  bool CanShow(int ad) const override { return held_.contains(ad); }
  void Show(int ad, AdListener listener) override;
  void Hide(int banner) override;
  void Discard(int ad) override;
  int BannerHeight(AdSize) const override { return 60; }
  bool InsistsOnBanner() const override { return insistsOnBanner; }

 private:
  const std::optional<Script>& ScriptOf(AdKind kind) const;
  void Cover(const Card& card, const Script& played, std::function<void(bool wasWatched)> onEnd,
             std::function<void()> onOpened);

  int lastAd_ = 0;
  struct Ad {
    AdKind kind;
    Card card;
  };
  std::map<int, Ad> held_;
};

class AgeStandIn : public AgeSignals {
 public:
  std::optional<AgeSignal> answer;  // nothing: it is silent
  AgeListener listener;             // of the last question, for whatever else a test wants to tell
  void Ask(AgeListener asker) override;
};

class ConsentStandIn : public ConsentForm {
 public:
  ConsentStatus status = ConsentStatus::NotRequired;
  bool isAgreed = false;  // what the player answers; it is stored where such services store it
  std::string error;
  void Update(bool, Answer onAnswer) override;
  ConsentStatus Status() const override { return status; }
  bool MayRequestAds() const override { return status != ConsentStatus::Required && status != ConsentStatus::Unknown; }
  bool ArePrivacyOptionsRequired() const override { return false; }
  void Load(Answer onLoaded) override;
  void Show(Answer onClosed) override;
  void ShowPrivacyOptions(Answer onClosed) override;
};

// Knows two people, who are the same on every device. A card asks which of them the player is; its cross declines.
class SocialStandIn : public SocialSignIn {
 public:
  bool isSilent = false;  // no answer ever comes
  bool IsReady() const override { return true; }
  void SignIn(std::function<void(const std::optional<SocialUser>&)> onAnswer) override;
  void SignOut() override {}
  void AskFriends(std::function<void(const std::vector<SocialUser>&)> onAnswer) override;
};

class GameStandIn : public GameService {
 public:
  std::vector<GameEvent> recorded;
  std::map<std::string, double> progress;
  void SignIn(std::function<void(bool)> onAnswer) override;
  bool IsSignedIn() const override { return isSignedIn_; }
  void ReportProgress(const std::string& achievement, double percent, std::function<void(bool)> onAnswer) override;
  void ShowAchievements(std::function<void(bool)> onClosed) override;
  void Record(const std::vector<GameEvent>& events) override;

 private:
  bool isSignedIn_ = false;
};

class CloudStandIn : public CloudService {
 public:
  bool isAvailable = false;        // a desktop has no such provider
  std::vector<std::string> calls;  // one line each, for tests
  bool isSignedIn = false;
  std::string pushToken;
  std::map<std::string, std::string> values;  // set from afar
  FetchEnd fetchEnd = FetchEnd::Failed;

  void Start(std::function<void(bool)> onAnswer) override;
  void SetCollectionEnabled(bool enabled) override { Note(enabled ? "collect" : "collect nothing"); }
  void SetConsent(const TextPairs& consent) override { Note("consent", consent); }
  void SetUserId(const std::string& id) override { Note("user " + id); }
  void SetUserProperty(const std::string& name, const std::string& value) override {
    Note("property", {{name, value}});
  }
  void LogEvent(const std::string& name, const EventValues& values) override;
  void FetchValues(std::function<void(FetchEnd)> onEnd) override;
  std::string Value(const std::string& key) const override;
  void AskInstanceId(std::function<void(const std::string&)> onAnswer) override;
  void LogForCrash(const std::string& line) override { Note("line " + line); }
  void SetCrashKey(const std::string& key, const std::string& value) override { Note("key", {{key, value}}); }
  void ReportFailure(const std::string& text) override { Note("failure " + text); }
  bool IsSignedIn() const override { return isSignedIn; }
  void SignInAsGuest(std::function<void(bool)> onAnswer) override;
  void AskPushToken(std::function<void(const std::string&)> onAnswer) override;

 private:
  virtual void Note(std::string call, const TextPairs& values = {});
};

class AttributionStandIn : public Attribution {
 public:
  std::vector<std::string> events;  // that left, one line each
  TextPairs conversion;             // the campaign's data, told after each start if there are any
  std::string userId;

  void Initialize(const std::string&, const std::string&, std::function<void(const TextPairs&)> onConversion) override {
    onConversion_ = std::move(onConversion);
    state_ = State::Waiting;
  }
  void SetReadsConsent(bool) override {}
  void Start() override;
  void Stop() override { state_ = State::Off; }
  std::string UserId() const override { return userId; }
  void LogEvent(const std::string& name, const TextPairs& values) override { Note(name, values); }
  void LogAdRevenue(const AdRevenue& revenue, const TextPairs& values) override;
  void SetUninstallToken(const std::string&) override {}

 private:
  void Note(std::string line, const TextPairs& values);

  enum class State { Off, Waiting, Started } state_ = State::Off;
  std::vector<std::string> waiting_;
  std::function<void(const TextPairs&)> onConversion_;
};

class ReminderStandIn : public Reminders {
 public:
  std::map<int, Reminder> planned;
  bool Register(const Reminder& reminder) override;
  bool Cancel(int id) override;
  Permission Allowed() const override { return Permission::Allowed; }
  void Ask(std::function<void(bool)> onAnswer) override;
  void OpenSettings() override {}
};

}  // namespace engine
