/*
 * Runs the lobby scene with its real screens and checks what may cover them: questions, the busy
 * indicator, the toast and the picture shown between scenes. A test asks through a static call,
 * lets frames pass with Run and then looks into the tree of objects, since screens open, fade and
 * close over several frames. The stack of SceneUIManager is shared by all of these covers, and the
 * back key is sent through it.
 */
#include <gmock/gmock.h>

#include "engine/controls/Button.h"
#include "engine/controls/TextInput.h"
#include "engine/draw/Text.h"
#include "engine/ui/EngineClasses.h"
#include "foundation/Room.h"
#include "player/Root.h"
#include "session/DelayedQuitHelper.h"
#include "session/SceneLoading.h"
#include "tests/Assets.h"
#include "ui/covers/CommonTwoButtonPopup.h"
#include "ui/covers/LoadingIndicator.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/screens/Screens.h"
#include "ui/widgets/MessageSystem.h"
#include "ui/widgets/Widgets.h"

using testing::AnyOf;
using testing::Eq;

namespace rooms {
extern const Room session, uiCovers;
}

namespace {

// The lobby's scene with the game's own screens.
class SessionTest : public testing::Test {
 protected:
  // Drawings, classes and templates have to be registered before the scene is loaded, because the
  // scene is built from them. The screens start only after the scene has had a few frames.
  SessionTest() {
    OpenDrawings();
    engine::RegisterEngineClasses();
    RegisterWidgets();
    RegisterScreens();
    rooms::uiCovers.classes();
    rooms::session.classes();
    engine::Templates::AddScenes();
    world.LoadScene("OutgameV2");
    Run(0.1);
    StartScreens();
  }
  void Run(double seconds) {
    for (double time = 0; time < seconds; time += 0.05) world.Step(0.05);
  }

  World world;
};

TEST_F(SessionTest, AsksAQuestion) {
  const Ref<SceneUIManager> stack = SceneUIManager::Instance();
  std::optional<TwoButtonAnswer> answer;
  // The old answer is cleared first, so whatever is found later belongs to this question. The
  // popup has a second to open, and the result is empty if it did not.
  const auto ask = [&](TwoButtonQuestion question) {
    answer.reset();
    Ask(question, [&](TwoButtonAnswer given) { answer = given; });
    Run(1);
    return stack->MainNode()->Find("CommonTwoButtonPopup");
  };
  const auto part = [](const Ref<SceneObject>& popup, const std::string& name) {
    return popup->Find("Panel/Body/" + name);
  };

  Ref<SceneObject> popup = ask({.title = "Quit Game?", .message = "Really?", .first = "Stay", .second = "Quit"});
  ASSERT_TRUE(popup);
  EXPECT_EQ(part(popup, "Answers/Second")->GetBelow<engine::Text>().at(0)->GetText(), "Quit");
  part(popup, "Answers/Second")->Get<engine::Button>()->TakeClick();
  Run(1);
  EXPECT_EQ(answer, TwoButtonAnswer::Second);

  // A message of one blank and a missing second answer switch their parts off instead of leaving
  // empty space.
  popup = ask({.title = "Time is up", .message = " ", .first = "Good"});
  EXPECT_FALSE(part(popup, "Message")->IsActive());
  EXPECT_FALSE(part(popup, "Answers/Second")->IsActive());
  stack->OnEventBackKey();
  Run(1);
  // None is an answer that was given, unlike the empty optional that ask leaves. So this also
  // proves that the back key calls the listener.
  EXPECT_EQ(answer, TwoButtonAnswer::None);
}

// The scene goes first, and a payment may still end then.
TEST_F(SessionTest, TheLastFramesServeNobody) {
  // Only the difference counts, as earlier tests may have raised the number already.
  const int caught = engine::CaughtCount();
  bool isAnswered = false;
  const auto ask = [&](const char* title) { Ask(TwoButtonQuestion{.title = title}, [&] { isAnswered = true; }); };
  ask("Open");
  Run(1);
  DelayedQuitHelper::QuitApplication(true);
  // Twenty frames of 0.05 seconds make one second of shutdown. In each of them a key is pressed
  // and a new question asked, so both also happen while the old scene goes and after it has gone.
  for (int frame = 0; frame < 20; ++frame) {
    SceneUIManager::Instance()->OnEventBackKey();
    ask("Thank you!");
    Run(0.05);
  }
  EXPECT_EQ(world.SceneName(), "empty");
  // Neither the question that was open at the start nor a later one may call its listener.
  EXPECT_FALSE(isAnswered);
  EXPECT_EQ(engine::CaughtCount(), caught);
}

TEST_F(SessionTest, TakesOnlyLettersThatItCanShow) {
  const Ref<engine::TextInput> name =
      engine::Templates::Make("Input", SceneUIManager::Instance()->MainNode())->Get<engine::TextInput>();
  name->BeginEditing();
  // The sign outside the basic plane is dropped but the blanks on both sides stay, hence the two
  // blanks in the final text. The toast is there before editing ends.
  name->SetText("Ann \U0001F9C1 of the hills");
  EXPECT_TRUE(MessageSystem::Instance()->Object().Find("Toast"));
  name->EndEditing();
  EXPECT_EQ(name->GetText(), "Ann  of the hills");
}

TEST_F(SessionTest, IsBusyWhileAnybodySaysSo) {
  const auto isShown = [&] { return bool(world.FindFirst<LoadingIndicator>()); };
  LoadingIndicator::ShowIndicator();
  LoadingIndicator::HideIndicator();
  // One hide too many must not push the count below zero. At minus one, the next two shows and one
  // hide would end at zero and the indicator would be missing below.
  LoadingIndicator::HideIndicator();
  Run(0.1);
  EXPECT_FALSE(isShown());

  LoadingIndicator::ShowIndicator();
  LoadingIndicator::ShowIndicator();
  LoadingIndicator::HideIndicator();
  Run(0.1);
  EXPECT_TRUE(isShown());
  SceneUIManager::Instance()->RequestPushUI("TouchBlockOverlay");
  Ask(TwoButtonQuestion{.title = "Wait"});
  Run(1);
  // The key does nothing while the indicator is shown, so the overlay and the question both stay
  // and the count is 2.
  SceneUIManager::Instance()->OnEventBackKey();
  Run(1);
  EXPECT_EQ(SceneUIManager::Instance()->CurrentUICount(), 2);

  // One show was still open, so plain counting would leave one after this pair. With true, a
  // single hide ends it, and at once, without a frame in between.
  LoadingIndicator::ShowIndicator(true);
  LoadingIndicator::HideIndicator();
  EXPECT_FALSE(isShown());
  // Now the key works again: it closes the question, and the further presses change nothing.
  for (int press = 0; press < 3; ++press) {
    SceneUIManager::Instance()->OnEventBackKey();
    Run(1);
  }
  EXPECT_EQ(SceneUIManager::Instance()->CurrentUICount(), 1);  // the overlay stops the key
}

TEST_F(SessionTest, CoversAChangeOfScene) {
  SceneLoading::ShowIndicator(false);
  Run(1);
  // The reference is kept over the change of scene below, to show that the picture is hidden then
  // and not destroyed.
  const Ref<SceneLoading> picture = world.FindFirst<SceneLoading>();
  ASSERT_TRUE(picture);
  EXPECT_EQ(picture->Object().alpha, 1);
  SceneLoading::HideIndicator();
  // Long enough for the fade to begin, too short for it to end.
  Run(0.2);
  SceneLoading::ShowIndicator(true);  // the fade that is under way must not take it away
  Run(1);
  EXPECT_TRUE(picture->Object().IsActive());
  EXPECT_EQ(picture->Object().alpha, 1);

  SceneUIManager::Instance()->ChangeScene("OutgameV2");  // no screen comes that could hide it
  Run(2);
  ASSERT_TRUE(picture);
  EXPECT_FALSE(picture->Object().IsActive());
}

TEST_F(SessionTest, ShowsTheBoosterThatHelps) {
  // A root of the test's own, with nothing unlocked, is handed to LogoFor, so the player's static
  // root plays no part.
  Data::Root root;
  auto& unlocked = root.tutorialdata.record();
  const auto logo = [&](MissionInfo goal, bool isPlayScene = true) {
    // The goal stands second, behind a mission that is the same in each case, so the answer has to
    // come from looking past the first.
    root.currentLevel.missionInfo = {{.missionType = 1, .type = 1, .detailType = 1}, goal};
    return SceneLoading::LogoFor(root, isPlayScene);
  };
  // These are the general tips. Any of them will do, as the test does not fix which one is picked.
  const auto isTip = AnyOf("5blocks", "7blocks", "9blocks", "lineBreaker", "combieBomb", "combieRocket");
  const MissionInfo hive{.missionType = 1, .type = 4, .detailType = 25},
      jam{.missionType = 1, .type = 4, .detailType = 13};
  EXPECT_THAT(logo(hive), isTip);
  // The same goal that gave a tip a line earlier now gives a booster, so a booster is shown only
  // once it is unlocked.
  unlocked.isUnlockFirerocketRow = unlocked.isUnlockHammer = unlocked.isUnlockShuffle = true;
  EXPECT_THAT(logo(hive), AnyOf("barrel", "carrotCar"));
  EXPECT_EQ(logo(jam), "dice");
  EXPECT_EQ(logo({.missionType = 2, .type = 1}), "hammer");
  // Outside a play scene the goal is ignored and a tip comes back, although the boosters are still
  // unlocked.
  EXPECT_THAT(logo(hive, false), isTip);
}

}  // namespace
