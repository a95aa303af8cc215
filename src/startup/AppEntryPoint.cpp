#include "startup/AppEntryPoint.h"

#include <algorithm>
#include <array>

#include "account/SaveYourProgressQuestion.h"
#include "analytics/AnalyticsHelper.h"
#include "config/AtlasManager.h"
#include "consent/Controllers.h"
#include "consent/PrivacyPolicyNotice.h"
#include "consent/ZDConsentHelper.h"
#include "engine/controls/Input.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "foundation/ZDSoundHelper.h"
#include "net/NetworkChecker.h"
#include "net/ServiceAddress.h"
#include "platform/GameCenterClient.h"
#include "platform/Platform.h"
#include "play/PlayScene.h"
#include "player/DataSetLoader.h"
#include "player/Root.h"
#include "remote/TSBSRemoteConfig.h"
#include "session/DelayedQuitHelper.h"
#include "session/Director.h"
#include "session/Music.h"
#include "session/SettingsQuestion.h"
#include "startup/DirectorStart.h"
#include "ui/screens/Question.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/screens/Screens.h"
#include "updates/StoreUpdateAlert.h"

static constexpr float platformShare = 0.5f;  // of the bar; the rest runs by itself in a second

void AppEntryPoint::CreateImpl() {
  using engine::Preferences;
  Director::Instance().IsFirstSession = !Preferences::Has("lastPlayed");
  Preferences::SetInt("UXTEST_SESSION_INDEX", Preferences::GetInt("UXTEST_SESSION_INDEX") + 1);
  // Reminders were once planned in another form.
  if (Preferences::Has("AlarmPrefVersion")) return;
  Preferences::SetInt("AlarmPrefVersion", 2);
  Preferences::Delete("Alarm");
}

void AppEntryPoint::Started() { StartGameAsync().Forget(); }

// Each step takes its time, and none that fails keeps the player from the garden.
Task<> AppEntryPoint::StartGameAsync() {
  co_await NextFrame();                                    // the gate is seen before anything else is loaded
  if (Platform::IsInitialized()) co_return ShowButtons();  // the player came back to it
  co_await AgeSignals::Controllers::CheckAgeAsync();
  co_await ZDConsentHelper::BeginAsyncWithSystemAlert();
  co_await ZDConsentHelper::BeginCmpAsync();
  co_await ZDConsentHelper::BeginATTAsync();
  CoCreep();
  co_await TSBSRemoteConfig::GetInstance().FetchAndActivateAsync();
  co_await ShowStoreUpdateAlert();
  co_await PrivacyPolicyNotice::ShowIfNeededAsync();
  co_await Loading();
}

// Whether the game's own server can be reached. Where there is none, the device's word has to do.
static void WatchNetwork() {
  const NetworkChecker::Rhythm rhythm{.maxTryCount = 5, .tryInterval = 2, .reachableInterval = 600};
  const std::string server = ServiceAddress("GameFunctionsUrl", "entry");
  if (server.empty())
    GlobalNetworkChecker::SetCheckerWithEngineDefault(rhythm);
  else
    GlobalNetworkChecker::SetCheckerWithHttpHead(server, rhythm);
}

// Where a scene cannot be shown, the way leads back to the gate, and nobody is left in the dark.
static void ComeBackFromEmptyScenes() {
  const Ref<SceneUIManager> screens = SceneUIManager::Instance();
  SceneUIManager::OnSceneWithoutScreenEvent().Add(screens, std::function<void()>([screens] {
                                                    constexpr const char* gate = "Start";
                                                    if (screens->CurrentSceneName() != gate) screens->ChangeScene(gate);
                                                  }));
}

Task<> AppEntryPoint::Loading() {
  AnalyticsHelper::LogEvent("LoadCompleteTime", static_cast<float>(World::Current().clock.Real()), "IN");
  co_await NextFrame();
  WatchNetwork();
  StartScreens();
  ComeBackFromEmptyScenes();
  co_await MoveScene();
}

Task<> AppEntryPoint::MoveScene() {
  engine::Input::Current().SetMultiTouch(false);
  DataSetLoader::Load();
  co_await Platform::InitAsync([self = Ref(this)](float done) {
    if (self) self->SetProgress(platformShare * done);
  });
  GameCenter::Client::Authenticate();
  CoWaitLogin();
}

// The bar never goes back, whoever reports.
void AppEntryPoint::SetProgress(float progressValue) { progress->amount = std::max(progress->amount, progressValue); }

// A silent server takes many seconds. Until something is done, the bar slows down on its way there.
Routine AppEntryPoint::CoCreep() {
  constexpr float goal = 0.8f * platformShare, step = 0.012f;
  while (progress->amount < 0.95f * goal) {
    SetProgress(progress->amount + step * (goal - progress->amount));
    co_await Seconds(0.05f);
  }
}

// ---- until Play shows ----

void AppEntryPoint::ShowTip() {
  static constexpr std::array tips{
      "One Life will be given every 30 minutes.", "Combine two Windmills and remove all blocks.",
      "Collect the stars and get rewards from the Star box.", "One Life will be given every 30 minutes."};
  description->SetText(tips.at(static_cast<std::size_t>(World::Current().random.Range(0, 4))));
  FadeTo(&description->Object(), 1, 1).Eased(Ease::Linear);
}

Routine AppEntryPoint::CoWaitLogin() {
  StartDirector();
  Music::Play("main");
  ShowTip();
  co_await AtlasManager::Instance()->ResetAtlases();
  FillTo(progress, 1, 1).Eased(Ease::Linear);
  co_await Seconds(1.25f);
  ProcessEnd();
}

void AppEntryPoint::ShowButtons() {
  progressNode->SetActive(false);
  buttonNode->SetActive(true);
  dataSyncBtn->SetActive(SaveYourProgressQuestion::IsDue());
}

bool AppEntryPoint::IsIdle() const {
  if (!buttonNode->IsActive()) return false;  // there may be no screens yet
  const Ref<SceneUIManager> screens = SceneUIManager::Instance();
  return screens->CurrentUICount() == 0 && !screens->isSceneChanging;
}

void AppEntryPoint::ProcessEnd() {
  ShowButtons();
  const auto seconds = static_cast<float>(World::Current().clock.Real());
  AnalyticsHelper::LogEvent("BootTime", seconds, "");
  engine::Preferences::SetFloat("boottime", seconds);
}

// ---- the way in ----

void AppEntryPoint::OnClickPlay() {
  buttonNode->SetActive(false);
  GoToNextScene().Forget();
}

void AppEntryPoint::OnClickSetting() { Ask(SettingsQuestion{}, Ref(this), &AppEntryPoint::ShowButtons); }
void AppEntryPoint::OnClickDataSync() { Ask(SaveYourProgressQuestion{}, Ref(this), &AppEntryPoint::ShowButtons); }

// A new player plays at once; whoever has won the first level goes home first.
Task<> AppEntryPoint::GoToNextScene() {
  const bool isLoadingPlayScene = !Root::Data().levelData.at(0).record().isClear;
  if (isLoadingPlayScene && ChooseLevel(0))
    co_await ChangePlayScene({});
  else
    co_await ChangeLobbyScene({});
}

void AppEntryPoint::UpdateTick() {
  if (engine::Input::Current().WentUp(engine::Key::Back) && IsIdle()) DelayedQuitHelper::AskPlayer();
}
