#include <fmt/format.h>

#include <cstdlib>

#include "engine/core/Guard.h"
#include "engine/device/Device.h"
#include "outgame/OutgameTutorialManager.h"
#include "player/PathProgress.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "session/DelayedQuitHelper.h"
#include "tests/LobbyTest.h"
#include "ui/screens/SelectableBlocker.h"
#include "wallet/Items.h"

namespace {

int Number(const char* name, int otherwise) {
  const char* text = std::getenv(name);
  return text ? std::atoi(text) : otherwise;
}

// A visitor without a plan: presses whatever there is, drags, goes back, wins and loses levels, and pulls the plug.
class Visit : public LobbyTest {
 public:
  Visit(engine::Random& random, const std::string& player) : LobbyTest(player), random_(random) {
    engine::DeviceFacts& facts = engine::Device::Current().facts;
    facts.screenSize = facts.displaySize = size_;
    facts.safeArea = {0, 0, size_.x, size_.y};
    if (!Record(0).isClear)
      for (int stage = 0; stage < Number("GARDEN_RANDOM_WON", 12); ++stage) {
        Record(stage) = {.starCount = 1, .isClear = true, .locked = false};
        Root::Data().levelData[static_cast<std::size_t>(stage)].SaveContext();
      }
    Own(Item::Lives, 50);
    Ask(OutgameEnterParams{});
    Play(1);
  }
  void TestBody() override {}

  bool IsOver() const { return DelayedQuitHelper::IsShuttingDown(); }
  double Seconds() const { return world.clock.GameSeconds(); }

  void Act() {
    const std::string screen = Screen();
    if (screen == "SettingPopup" || Rolls(12))
      Stack().OnEventBackKey();
    else if (screen == "IngameMain" && Rolls(3))
      EndLevel();
    else if (Rolls(4))
      Swipe({At(size_.x), At(size_.y)}, {At(size_.x), At(size_.y)});
    else if (Rolls(4))
      Swipe({At(size_.x), At(size_.y)}, {});
    else
      Rolls(3) ? PressSomething() : Rolls(2) ? PressOnTop() : PressOn();
    Play(random_.Range(0.0f, 0.7f));
  }

  // Closes everything, comes home and presses Play. Gives the screen where that ends.
  std::string AskForNextLevel() {
    Play(3);  // a level may be on its way
    for (int i = 0; i < 60 && Screen() != "OutgameMain"; ++i) {
      Stack().RequestPopUI("TutorialOverlay");  // it wants a certain tap
      if (Screen() == "IngameMain") EndLevel();
      if (Screen() == "CommonTwoButtonPopup")
        Click("First");
      else if (Rolls(2))
        Stack().OnEventBackKey();
      else
        PressOnTop();
      Play(3);
    }
    if (IsOver() || Screen() != "OutgameMain") return Screen();
    Shell().GoTo(OutgamePageType::Lobby, true);
    Play(6);
    for (int i = 0; i < 30 && Screen() != "ReadyPopup"; ++i) {
      if (OutgameTutorialManager::IsShowing())
        PressWhatAnswers();
      else if (Screen() == "OutgameMain" && Shell().ActivatePageIndex() != static_cast<int>(OutgamePageType::Lobby))
        Shell().GoTo(OutgamePageType::Lobby, true);  // a guide may have led away
      else if (Screen() == "OutgameMain")
        Tap("PlayButton");  // the menu may lie over it, and folds
      else
        Rolls(2) ? Stack().OnEventBackKey() : PressOnTop();  // what greets the player
      Play(1);
    }
    return Screen();
  }

 private:
  // The topmost one, or none while scenes change.
  std::string Screen() {
    const std::vector<std::string> keys = Stack().GetAllLoadedUIKeys();
    return keys.empty() ? "" : keys.back();
  }
  bool Rolls(int sides) { return random_.Range(0, sides) == 0; }
  float At(float length) { return random_.Range(0.0f, length); }
  void Play(double seconds) {
    for (double time = 0; time < seconds; time += 1 / 30.0) world.Step(1 / 30.0);
  }
  void Swipe(Vec2 from, Vec2 by) {
    engine::Input& input = engine::Input::Current();
    input.TouchDown(from);
    for (const float share : {0.3f, 0.7f, 1.0f}) {
      world.Step(1 / 30.0);
      if (by.Length() > 0) input.TouchMove(from + (by - from) * share);
    }
    input.TouchUp(by.Length() > 0 ? by : from);
    world.Step(1 / 30.0);
  }
  void PressSomething() { PressOne(world.FindAll<engine::Control>()); }
  // On the topmost screen, or nothing while scenes change.
  void PressOnTop() {
    if (const Ref<UIBase> screen = Stack().GetUIBase(Screen())) PressOne(screen->Object().GetBelow<engine::Control>());
  }
  // What leads on, if there is such a button.
  void PressOn() {
    for (const char* name : {"BtnNext", "BtnPlay", "PlayButton"})
      for (const Ref<engine::Control>& control : world.FindAll<engine::Control>())
        if (control->Object().name == name) return PressOne({control});
  }
  // While a guide shows something new.
  void PressWhatAnswers() {
    std::vector<Ref<engine::Control>> controls = world.FindAll<engine::Control>();
    std::erase_if(controls, [](const Ref<engine::Control>& control) {
      return !SelectableBlockerManager::Instance().IsAllowSelectable(control->Object().name);
    });
    PressOne(controls);
  }
  void PressOne(const std::vector<Ref<engine::Control>>& controls) {
    if (controls.empty()) return;
    const auto choice = static_cast<std::size_t>(random_.Range(0, static_cast<int>(controls.size())));
    Swipe(engine::Canvas::ToScreen(controls[choice]->Object(), {}), {});
  }
  void EndLevel() {
    const Ref<PuzzleCtrl> level = world.FindFirst<PuzzleCtrl>();
    if (!level) return;
    if (Rolls(3))
      PuzzleCtrlEventHandler::Current().onPuzzleFail(GameOver::NOTOUCHBLOCK);
    else
      PuzzleCtrlEventHandler::Current().onPuzzleClear({5000, random_.Range(1, 4), 9}, 9);
  }

  const Vec2 size_{static_cast<float>(Number("GARDEN_RANDOM_WIDTH", 720)), 1280};
  engine::Random& random_;
};

// GARDEN_RANDOM_MINUTES lets it last longer, GARDEN_RANDOM_SEED go other ways, GARDEN_RANDOM_WON begin later, and
// GARDEN_RANDOM_WIDTH open a wider window.
TEST(RandomVisit, FindsNoDeadButtonAndLosesNothing) {
  const double length = 60 * Number("GARDEN_RANDOM_MINUTES", 4);
  const int caught = engine::CaughtCount();
  engine::Random random(static_cast<std::uint32_t>(Number("GARDEN_RANDOM_SEED", 7)));
  const TemporaryFolder folder;
  double played = 0;
  int stars = 0, won = 0;
  for (int run = 0; played < length; ++run) {
    const std::string player = folder / fmt::format("player{}", run), where = fmt::format("run {}", run);
    const auto visit = std::make_unique<Visit>(random, player);
    EXPECT_GE(Root::Data().StarCount(), stars) << where;
    EXPECT_GE(PathProgress::LastLevel(), won) << where;
    for (int act = random.Range(20, 120); act > 0 && !visit->IsOver(); --act) {
      visit->Act();
      ASSERT_EQ(engine::CaughtCount(), caught) << where;
    }
    if (!visit->IsOver() && run % 2 == 0) {
      const std::string screen = visit->AskForNextLevel();
      if (!visit->IsOver()) EXPECT_EQ(screen, "ReadyPopup") << where;
    }
    stars = Root::Data().StarCount();
    won = PathProgress::LastLevel();
    played += visit->Seconds();
    // The plug is pulled: what the program would still do at its end comes too late.
    for (const char* part : {"", "-wal"})
      if (std::filesystem::exists(player + part))
        std::filesystem::copy(player + part, folder / fmt::format("player{}{}", run + 1, part));
  }
}

}  // namespace
