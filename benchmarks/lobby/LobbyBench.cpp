#include <chrono>

#include "benchmarks/Bench.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/ui/LayoutBox.h"
#include "engine/ui/Templates.h"
#include "events/service/EventShopManager.h"
#include "events/service/TreasureHuntManager.h"
#include "lobby/ChampionsLeagueBanner.h"
#include "lobby/EventsListItem.h"
#include "lobby/LobbyMain.h"
#include "outgame/OutgameMain.h"
#include "platform/GroundFloor.h"
#include "puzzle/level/Root.h"
#include "ranking/ChampionsLeagueManager.h"
#include "ranking/RankelRushHelper.h"
#include "startup/Classes.h"
#include "startup/DirectorStart.h"
#include "tests/Assets.h"
#include "tests/HearTime.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "tests/lobby/StandInScreens.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/screens/Screens.h"

namespace {

// The lobby of a player who has won twelve levels, settled.
struct Lobby {
  Lobby() {
    static const bool isKnown = (OpenDrawings(), RegisterClasses(), true);
    benchmark::DoNotOptimize(isKnown);
    engine::Files::SetFolder(folder.Path());
    engine::Preferences::Open();
    engine::Device::Current().facts.deviceId = "a tester's";
    Root::SetPostfix("MASTER");
    Root::SetStaticInstance(Root::LoadBinary());
    for (std::size_t stage = 0; stage < 12; ++stage) Root::Data().levelData.at(stage).record().isClear = true;
    engine::Layout::Begin();
    engine::Templates::AddScenes();
    GroundFloor::StartServices();
    world.LoadScene("OutgameV2");
    Frames(3);
    StartScreens();
    StartDirector();
    Ask(OutgameEnterParams{});
    Frames(120);
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) world.Step(1 / 60.0);
  }

  const TemporaryFolder folder;
  World world;
};

// A frame in which nobody touches anything, without its drawing.
void LobbyAtRest(benchmark::State& state) {
  Lobby lobby;
  for (auto _ : state) lobby.Frames(1);
  AtMost(state, 0.1);
}
BENCHMARK(LobbyAtRest)->Unit(benchmark::kMillisecond);

// The same with eleven signs, most of which count something down.
struct LobbyWithAllSigns : StandInScreens, Lobby {
  LobbyWithAllSigns()
      : StandInScreens({"ChestNoticePopup", "DailyMissionPopup", "EventShopPopup", "FindingTreasurePopup",
                        "PiggyBankPopup", "VictoriousPackagePopup", "FreeCoinPopup", "SaveYourProgressPopup",
                        "StarRushBoardPopup", "ChampionsLeagueBoardPopup"}) {
    HearTime(world, engine::Date(2026, 8, 12, 12));
    const engine::Date now = ServerTime::Instance().GetServerTime(), tomorrow = now.AddMinutes(1440);
    Root::Data().levelData.resize(ChampionsLeagueBanner::openLevel);
    for (auto& level : Root::Data().levelData) level.record().isClear = true;
    Root::Data().gamedata.record().isCarrotUnlock = true;
    engine::Preferences::SetText("buyBeginner", "true");
    engine::Preferences::SetText("VictoriousPopupOpenUId", std::to_string(tomorrow.UnixMilliseconds()));
    EventShopManager::Instance().info.eventEndTime = tomorrow.UnixMilliseconds();
    TreasureHuntManager::Instance().info.eventEndTime = tomorrow.UnixMilliseconds();
    RankelRushHelper::Instance().targetRanking = {.endTime = tomorrow, .lastTimeToJoin = tomorrow, .isJoinable = true};
    RankelRushHelper::Instance().myData = {.rank = 4, .isAlive = true};
    ChampionsLeagueManager::Instance().state = ChampionsLeagueManager::State::Progress;
    ChampionsLeagueManager::Instance().season = {.end = tomorrow};
    const Ref<LobbyMain> page = OutgameMain::Current()->GetPage<LobbyMain>();
    page->Refresh(true);
    ChampionsLeagueManager::Instance().OnUpdateRankingData();
    Frames(60);
    for (const Ref<BannerBase>& banner : page->Banners()) signs += banner->IsActive();
  }
  int signs = 0;
};

void LobbyWithAllSignsAtRest(benchmark::State& state) {
  LobbyWithAllSigns lobby;
  state.counters["signs"] = lobby.signs;
  for (auto _ : state) lobby.Frames(1);
  AtMost(state, 0.3);
}
BENCHMARK(LobbyWithAllSignsAtRest)->Unit(benchmark::kMillisecond);

// The two frames after a tap on the tab of events, for the first time.
void EventsPageOpens(benchmark::State& state) {
  for (auto _ : state) {
    LobbyWithAllSigns lobby;
    const auto begun = std::chrono::steady_clock::now();
    OutgameMain::Current()->GoTo(OutgamePageType::Events, true);
    lobby.Frames(2);
    state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - begun).count());
    if (lobby.world.FindAll<EventsListItem>().empty()) state.SkipWithError("the page is not there");
  }
  AtMost(state, 16);
}
BENCHMARK(EventsPageOpens)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);

// A frame of a slide to the next page and back.
void PageSlide(benchmark::State& state) {
  Lobby lobby;
  int frame = 0;
  for (auto _ : state) {
    if (frame % 12 == 0)
      OutgameMain::Current()->GoTo(frame % 24 == 0 ? OutgamePageType::Team : OutgamePageType::Lobby, true);
    ++frame;
    lobby.Frames(1);
  }
  AtMost(state, 0.5);
}
BENCHMARK(PageSlide)->Unit(benchmark::kMillisecond);

}  // namespace
