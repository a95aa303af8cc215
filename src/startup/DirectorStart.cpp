#include "startup/DirectorStart.h"

#include "account/screens/LogFileUploader.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/controls/Input.h"
#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "engine/device/Device.h"
#include "gamelog/FirebaseEvent.h"
#include "lives/HeartSystem.h"
#include "net/ServiceAddress.h"
#include "platform/CheatWrapper.h"
#include "player/Root.h"
#include "player/TimerDatasource.h"
#include "session/Music.h"
#include "startup/Rooms.h"
#include "startup/StoredDataMigrations.h"
#include "startup/WalletReactions.h"
#include "time/ServerTime.h"
#include "utilities/QualitySettingHandler.h"
#include "utilities/UniversalUtility.h"
#include "wallet/Wallet.h"

namespace {

// All devices draw at the same rate, whatever quality the slower ones get.
void SetUpDevice() {
  QualitySettingHandler::Initialize();
  LowMemoryHandler::Initialize();
  engine::Device::Current().settings.frameRate = 60;
  engine::Input::Current().SetMultiTouch(true);  // only the first screen wants one finger
}

// Where the studio has no database, its time service is asked. Developers may have chosen one of the tests' databases.
void AskForTheTime() {
  const std::string database = ServiceAddress("DatabaseUrl");
  if (database.empty()) return;
  constexpr const char* key = "TeamDB_RootRefPath";
  std::optional<std::string> ofTests;
  if (CheatWrapper::CanUseCheatFunctions() && engine::Preferences::Has(key))
    ofTests = engine::UpperCase(engine::Preferences::GetText(key));
  ServerTime::Instance().SwitchToFirebaseAPI(database, ofTests);
}

void CountTimeAndLives() {
  TimerManager::Instance().Initialize(std::make_shared<TimerDatasource>());
  Wallet::itemChangedCallback().Add(OnChangedItem);
  MigrateStoredData();
  World::Current().Make("HeartSystem").Add<HeartSystem>();
}

void TellLoadTime() {
  AnalyticsHelper::LogEvent("LoadCompleteTime", static_cast<float>(World::Current().clock.Real()), "OUT");
}

// They go by the analytics, which know what the player has agreed to.
void PassOnCloudEvents() {
  FirebaseEvent::OnLogEvent().Add(
      [](const std::string& name) { AnalyticsHelper::LogEvent(name, ANALYTICS_TYPE::FIREBASE, EventParameters()); });
}

// The newest level can be played even if the win before it was saved by a version that forgot to say so.
void UnlockLastLevel() {
  Data::Root& root = Root::Data();
  Data::LevelRecordData& last = root.levelData.at(static_cast<std::size_t>(root.LastLevel()));
  if (last.record().locked) last.Change()->locked = false;
}

}  // namespace

// A step that fails takes no other along.
void StartDirector() {
  static constexpr void (*steps[])() = {
      SetUpDevice,
      [] { Music::ApplyOptions(); },
      AskForTheTime,
      CountTimeAndLives,
      LogFileUploader::Refresh,
      TellLoadTime,
      PassOnCloudEvents,
      UnlockLastLevel,
  };
  for (const auto step : steps) UniversalUtility::InvokeSafely(step);
  for (const auto moment : {&Room::records, &Room::levels, &Room::player}) Begin(moment);
}
