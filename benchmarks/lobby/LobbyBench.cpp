/*
 * Measures what the lobby costs per frame at rest, with few or many signs, and what it costs to
 * change pages. The plain Lobby serves the resting frame and the slide; a fuller one sets the
 * clock, progress and events first and then refreshes the main page so that its banners see them.
 * Most loops time single frames, while the opening of the events page takes its own time around
 * two frames of a new lobby.
 */
#include <chrono>

#include "benchmarks/Lobby.h"
#include "events/league/ChampionsLeague.h"
#include "events/rush/StarRush.h"
#include "events/shop/service/EventShopManager.h"
#include "events/treasure/service/TreasureHuntManager.h"
#include "lobby/EventsListItem.h"
#include "lobby/LobbyMain.h"
#include "tests/HearTime.h"
#include "tests/lobby/StandInScreens.h"

namespace {

// A frame in which nobody touches anything, without its drawing.
void LobbyAtRest(benchmark::State& state) {
  Lobby lobby;
  for (auto _ : state) lobby.Frames(1);
  AtMost(state, 0.1);
}
BENCHMARK(LobbyAtRest)->Unit(benchmark::kMillisecond);

// The same with eleven signs, most of which count something down.
struct LobbyWithAllSigns : StandInScreens, Lobby {
  // StandInScreens is the first base, so it is built before Lobby and destroyed after it.
  LobbyWithAllSigns()
      : StandInScreens({"ChestNoticePopup", "DailyMissionPopup", "EventShopPopup", "FindingTreasurePopup",
                        "PiggyBankPopup", "VictoriousPackagePopup", "FreeCoinPopup", "SaveYourProgressPopup",
                        "StarRushBoardPopup", "ChampionsLeagueBoardPopup"}) {
    // The time must be set before ServerTime::Now is read, as every end below is reckoned from it:
    // 1440 minutes later is noon of the next day.
    HearTime(world, engine::Date(2026, 8, 12, 12));
    const engine::Date now = ServerTime::Now(), tomorrow = now.AddMinutes(1440);
    Root::Data().levelData.resize(2600);
    for (auto& level : Root::Data().levelData) level.record().isClear = true;
    Root::Data().gamedata.record().isCarrotUnlock = true;
    engine::Preferences::SetText("buyBeginner", "true");
    engine::Preferences::SetText("VictoriousPopupOpenUId", std::to_string(tomorrow.UnixMilliseconds()));
    EventShopManager::Instance().info.eventEndTime = tomorrow.UnixMilliseconds();
    TreasureHuntManager::Instance().info.eventEndTime = tomorrow.UnixMilliseconds();
    const RaceSeason season{.id = "1", .end = tomorrow, .lastTimeToJoin = tomorrow, .isJoinable = true};
    // The cast to a reference throws if the event behind this sign is not a StarRush, so a wrong
    // sign cannot pass unnoticed.
    dynamic_cast<StarRush&>(*LiveEvent::OfSign("Btn_StarRushBanner")).Take({season});
    LiveEvent::Get<ChampionsLeague>().Take({season});
    const Ref<LobbyMain> page = OutgameMain::Current()->GetPage<LobbyMain>();
    // Comes after all the data above, which the banners are to show.
    page->Refresh(true);
    Frames(60);
    // IsActive counts as 0 or 1, so the sum is the number of banners that are showing.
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
  // A new lobby for each iteration keeps every opening a first one. Its construction lies before
  // the clock is read and is not counted.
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
    // A change of page every 12 frames: frame 0 goes to Team, frame 12 to Lobby, frame 24 to Team
    // again.
    if (frame % 12 == 0)
      OutgameMain::Current()->GoTo(frame % 24 == 0 ? OutgamePageType::Team : OutgamePageType::Lobby, true);
    ++frame;
    lobby.Frames(1);
  }
  AtMost(state, 0.5);
}
BENCHMARK(PageSlide)->Unit(benchmark::kMillisecond);

}  // namespace
