/*
 * Tests the frame around a puzzle in three parts: the game manager with its control and view, the
 * control on its own, and a small state machine. The game tests share ChosenLevel, which puts a
 * player root with a single level in place. Most checks count callbacks or compare a log, because
 * the order and number of calls is what matters here.
 */
#include <gtest/gtest.h>

#include "player/Root.h"
#include "spare/puzzle/GameManager.h"
#include "spare/puzzle/StateMachine.h"

namespace {

// A level without a file, chosen for play.
Data::LevelData ChosenLevel() {
  // The rates differ, 1 and 2, so that a test can tell which was taken. The level is returned as a
  // copy, while the root itself stays in place as the static instance.
  auto root = std::make_unique<Data::Root>();
  root->levelData.resize(1);
  root->currentLevel.stage = 0;
  Data::LevelData& level = root->currentLevel;
  level.rate = {1}, level.easyRate = {2};
  level.spawnInfo = {{.interval = 4}};
  level.dynamicRate = 1;
  Root::SetStaticInstance(std::move(root));
  return Root::Data().currentLevel;
}

TEST(GameManager, ReplaysOnOneModelAndTellsEachStepTwice) {
  World world;
  SceneObject& scene = world.Make("scene");
  PlaySceneHandler& door = scene.Add<PlaySceneHandler>();
  door.puzzleControl = &scene.Add<DefaultPuzzleControl>();
  door.puzzleView = &scene.Add<DefaultPuzzleView>();

  const Data::LevelData level = ChosenLevel();
  door.OnEnterScene({&level, BoosterSlots{BoosterType::ITEM}});
  const auto game = door.DefaultGM;
  int told = 0;
  game->OnReplayGame.Add([&](CALLBACK_TYPE) { ++told; });
  // Entered again without a level. The same game must be kept, or the callback added above would
  // be lost.
  door.OnEnterScene({std::string("no level"), BoosterSlots{}});
  EXPECT_EQ(door.DefaultGM, game);
  EXPECT_FALSE(game->CurrentLevel);
  game->ReplayGame();
  // A single replay is told twice, once on each side of the step.
  EXPECT_EQ(told, 2);

  told = 0;
  for (GameManager::Callback* step : {&game->OnClearGame, &game->OnFailGame, &game->OnLeaveGame})
    step->Add([&](CALLBACK_TYPE) { ++told; });
  game->ClearGame(), game->FailGame(), game->LeaveGame();
  // Three steps, each told twice, make 6.
  EXPECT_EQ(told, 6);
  InputHandler& buttons = scene.Add<InputHandler>();
  // No game is set yet, so this click must do nothing. The same click is repeated once there is
  // one.
  buttons.OnClickUseItem(UseItem::ROW);
  buttons.GM = game;
  buttons.OnClickUseItem(UseItem::ROW);
  buttons.OnClickBlock({});
  EXPECT_TRUE(door.puzzleControl->IsOnTouchProcess);

  told = 2;
  // Without its control the replay fails midway. The first call is still made, 2 + 1 = 3, but the
  // second is left out.
  game->Ctrl = nullptr;
  game->ReplayGame();
  EXPECT_EQ(told, 3) << "what failed is not told of again";
}

TEST(DefaultPuzzleControl, SwitchesItemsAndTakesEasyColoursAfterFailures) {
  World world;
  DefaultPuzzleControl& control = world.Make("control").Add<DefaultPuzzleControl>();
  const auto model = std::make_shared<DefaultPuzzleModel>();
  control.Init(model, {});
  std::vector<bool> heard;
  model->onActiveUseItem.Add([&](UseItem, bool isOn) { heard.push_back(isOn); });
  control.OnClickUseItem(UseItem::ROW);
  // The same item clicked twice is switched on and then off again.
  control.OnClickUseItem(UseItem::ROW);
  EXPECT_EQ(heard, (std::vector{true, false}));

  const Data::LevelData level = ChosenLevel();
  control.InitBoard(&level);
  EXPECT_EQ(model->CurrentRate, level.rate);
  // One failure on the current entry is enough for InitBoard to change from the usual rate to the
  // easy one.
  Root::Data().CurrentEntry().record().failCount = 1;
  control.InitBoard(&level);
  EXPECT_EQ(model->CurrentRate, level.easyRate);
}

enum class Door { Closed, Open };
enum class Hand { Push, Pull };
// Carries the log into which the states write through GetMachine, so that one string shows the
// order of leaving and entering.
struct DoorMachine : FSMBehaviourPlain<Hand, Door, DoorMachine> {
  std::string log;
};
struct DoorState : FSMState<Hand, Door, DoorMachine> {
  explicit DoorState(Door state) : state(state) {}
  Door GetState() const override { return state; }
  void OnEnter() override { GetMachine().log += state == Door::Open ? "+open " : "+closed "; }
  void OnLeave() override { GetMachine().log += state == Door::Open ? "-open " : "-closed "; }
  void OnExecute() override { GetMachine().log += "run "; }
  Door state;
};

TEST(StateMachine, LeavesEntersAndFallsBackToTheFirst) {
  DoorMachine machine;
  const auto closed = std::make_shared<DoorState>(Door::Closed), open = std::make_shared<DoorState>(Door::Open);
  EXPECT_TRUE(open->AddTransition(Hand::Push, Door::Open));
  // Push already has a target, so the second one is refused and the first stays.
  EXPECT_FALSE(open->AddTransition(Hand::Push, Door::Closed));
  // Added first, so this is the state the machine starts in.
  machine.AddState(open);
  machine.AddState(closed);
  machine.AddState(std::make_shared<DoorState>(Door::Open));  // knows no way out, and is refused
  int heard = 0;
  machine.OnTransition.Add([&](Hand, Door) { ++heard; });

  machine.Execute();
  // A transition to the same state still leaves and enters it.
  machine.Follow(Hand::Push);
  // Open has no transition for Pull, so the machine goes to Closed, the first value of Door,
  // although open was added first.
  machine.Follow(Hand::Pull);  // unknown
  EXPECT_EQ(machine.log, "run -open +open -open +closed ");
  EXPECT_EQ(heard, 2);
  // The current state is taken away. Push then finds nothing to follow and nobody is told, but
  // GetState still answers Closed.
  machine.RemoveState(Door::Closed);
  machine.Follow(Hand::Push);
  EXPECT_EQ(heard, 2);
  EXPECT_EQ(machine.GetState(), Door::Closed);
}

}  // namespace
