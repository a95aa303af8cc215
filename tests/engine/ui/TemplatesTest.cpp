/*
 * Writes small JSON templates into a temporary folder, builds objects from them and looks at the
 * result: the bound fields, the places after layout, the running clips and the wording of faults.
 * Question is the component they are bound to; it logs its calls in heard, so a test can compare
 * which came and in what order. Templates::Make binds the fields at once, while places and Started
 * wait for a step of the world, so the tests step before they measure.
 */
#include "engine/ui/Templates.h"

#include <gmock/gmock.h>

#include "engine/controls/Button.h"
#include "engine/controls/Input.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "engine/ui/LayoutBox.h"
#include "tests/TemplateFolder.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Its described fields are filled by name: title from the object "Title", answers from the
// children of "Answers". A title that finds nothing is a fault, unless the template says null.
class Question : public Component {
 public:
  std::vector<std::string> heard;
  void OnClickOk() { heard.push_back("ok"); }
  void OnPick(int number) { heard.push_back("pick " + std::to_string(number)); }
  void OnLanded() { heard.push_back("landed"); }
  // The entry shows whether title was already bound when this ran.
  void Created() override { heard.push_back(title ? "created with title" : "created"); }
  void Started() override { heard.push_back("started at speed " + std::to_string(static_cast<int>(speed))); }

  Ref<Text> title;
  std::vector<Ref<SceneObject>> answers;
  float speed = 1;
  // Not described here but in PairQuestion, so a plain Question needs no hints.
  std::array<Ref<Text>, 2> hints;
  Asset<TextAsset> rules;
  Ease ease = Ease::Linear;
  BOOST_DESCRIBE_CLASS(Question, (), (OnClickOk, OnPick, OnLanded, title, answers, speed, rules, ease), (), ())
};
class PairQuestion : public Question {
  BOOST_DESCRIBE_CLASS(PairQuestion, (Question), (hints), (), ())
};
// Adds nothing, and so shows that a derived template may swap the class and keep what the piece
// set, such as speed 2.
class HardQuestion : public Question {
  BOOST_DESCRIBE_CLASS(HardQuestion, (Question), (), (), ())
};

class TemplatesTest : public testing::Test {
 protected:
  TemplatesTest() {
    Device::Current().facts.screenSize = {1080, 1920};
    Register<Question>("Question");
    Register<HardQuestion>("HardQuestion");
    Register<PairQuestion>("PairQuestion");
    Write("kit/look", R"-({
      "colors": { "ink": "#3B1F4A" }, "texts": { "body": { "size": 32, "color": "ink" } }
    })-");
    // Screens below build on this piece: their own children go into Body, the slot, and a $ takes
    // the value of a parameter, here 400 unless another is given.
    Write("kit/Panel", R"-({
      "parameters": { "title": "none", "width": 400 },
      "class": { "Question": { "speed": 2 } },
      "Body": { "slot": true, "column": 10, "width": "$width" },
      "Title": { "text": "$title", "top": 0 }
    })-");
    world.Make("camera").Add<Camera>();
    canvas = &world.Make("canvas");
    canvas->Add<Canvas>();
    Layout::Begin();
  }

  void Write(const std::string& name, const std::string& text) { folder.Write(name, text); }

  TemplateFolder folder;
  World world;
  Ref<SceneObject> canvas;
};

TEST_F(TemplatesTest, AScreenIsMadeOfPiecesAndBound) {
  Write("screens/Ask", R"-({
    "is": "Panel", "title": "Really?", "class": "HardQuestion",
    "Answers": {
      "row": 20, "height": 100, "each": { "size": [100, 80] },
      "Yes": { "click": "OnClickOk" }, "Third": { "click": "OnPick(3)" }, "Never": { "if": "" }
    }
  })-");
  for (int copy = 0; copy < 2; ++copy) {
    // The file lies in screens, but the last part of the name alone decides.
    const Ref<SceneObject> made = Templates::Make("popups/Ask", canvas);
    ASSERT_TRUE(made);
    const Ref<Question> question = made->Get<Question>();
    EXPECT_TRUE(made->Get<HardQuestion>());
    EXPECT_EQ(question->speed, 2);
    EXPECT_EQ(question->title->GetText(), "Really?");
    ASSERT_EQ(question->answers.size(), 2u);
    for (const Ref<SceneObject>& answer : question->answers) answer->Get<Button>()->click();
    EXPECT_THAT(question->heard, ElementsAre("created with title", "ok", "pick 3"));

    world.Step(0.1);
    const Ref<SceneObject> answers = made->Find("Body/Answers");
    EXPECT_EQ(answers->GetRect().Size(), (Vec2{400, 100}));
    // Two buttons of 100 and a gap of 20 take 220 around the middle, so the centres lie at -110 +
    // 50 = -60 and at 60.
    EXPECT_EQ(answers->Children()[0]->Position().x, -60);
    EXPECT_EQ(answers->Children()[1]->Position().x, 60);
  }
}

TEST_F(TemplatesTest, FieldsAreFilledByTheirKind) {
  // A path reaches deeper objects, and null leaves its place in the list empty, so answers keeps
  // two entries.
  Write("screens/Ask", R"-({
    "class": { "PairQuestion": { "title": "Second/Words", "answers": ["First", null], "hints": ["First", "Second"], "ease": "OutBack" } },
    "First": { "text": "one" }, "Second": { "row": 0, "Icon": { "size": [9, 9] }, "Words": { "text": "two" } }
  })-");
  const Ref<PairQuestion> question = Templates::Make("Ask", canvas)->Get<PairQuestion>();
  EXPECT_EQ(question->title->GetText(), "two");
  EXPECT_EQ(question->answers.size(), 2u);
  EXPECT_FALSE(question->answers[1]);
  EXPECT_EQ(question->hints[0]->GetText(), "one");
  EXPECT_EQ(question->hints[1], question->title);  // the words inside the object that is named
  EXPECT_EQ(question->ease, Ease::OutBack);
}

TEST_F(TemplatesTest, ASecondLayoutChangesTheFirst) {
  Write("screens/Ask", R"-({
    "is": "Panel", "class": { "Question": { "answers": null } },
    "each": { "lines": 2 }, "Hint": { "text": "hint" }, "Help": { "text": "help" }
  })-");
  // edit changes objects that came with Ask and Panel, by name, and null takes one away. More is
  // new and goes into the slot.
  Write("screens/AskAgain", R"-({
    "is": "Ask", "class": { "Question": { "speed": 5 } },
    "edit": { "Hint": { "text": "another hint" }, "Help": null, "Title": { "text": "Again?" } }, "More": { "text": "more" }
  })-");
  const Ref<SceneObject> made = Templates::Make("AskAgain", canvas);
  ASSERT_TRUE(made);
  EXPECT_EQ(made->Get<Question>()->speed, 5);
  EXPECT_EQ(made->Get<Question>()->title->GetText(), "Again?");
  EXPECT_EQ(made->Find("Body/Hint")->Get<Text>()->GetText(), "another hint");
  EXPECT_EQ(made->Find("Body/Hint")->Get<Text>()->lines, 2);
  EXPECT_EQ(made->Get<Question>()->title->lines, 0);  // the piece's own object
  EXPECT_FALSE(made->Find("Body/Help"));
  EXPECT_TRUE(made->Find("Body/More"));
}

TEST_F(TemplatesTest, AnInactiveCopyWaitsForItsOwner) {
  Write("screens/Ask", R"-({ "is": "Panel", "class": { "Question": { "answers": null } } })-");
  // Under an inactive parent nothing is created yet, so a copy destroyed there has logged nothing.
  SceneObject& cupboard = world.Make("cupboard", nullptr, false);
  const Ref<SceneObject> unused = Templates::Make("Ask", &cupboard);
  const Ref<Question> never = unused->Get<Question>();
  world.DestroyNow(*unused);
  EXPECT_THAT(never->heard, ElementsAre());

  const Ref<Question> question = Templates::Make("Ask", &cupboard)->Get<Question>();
  // Switching on calls Created at once, but Started waits for the step, so the owner can still set
  // speed and Started sees 7.
  cupboard.SetActive(true);
  question->speed = 7;
  EXPECT_THAT(question->heard, ElementsAre("created with title"));
  world.Step(0.1);
  EXPECT_THAT(question->heard, ElementsAre("created with title", "started at speed 7"));
}

TEST_F(TemplatesTest, ACopyOfARowKeepsItsHandlers) {
  Write("screens/Rows", R"-({
    "class": { "Question": { "title": null, "answers": null } },
    "Pattern": { "active": false, "size": [90, 30], "Buy": { "size": [20, 20], "click": "OnPick(7)" } }
  })-");
  const Ref<SceneObject> made = Templates::Make("Rows", canvas);
  // The pattern is inactive, its copy is active, and the copied button still calls the Question on
  // the screen with 7.
  const Ref<SceneObject> row = Templates::Copy(*made->Find("Pattern"), made);
  EXPECT_TRUE(row->IsActive());
  row->Find("Buy")->Get<Button>()->click();
  EXPECT_EQ(made->Get<Question>()->heard.back(), "pick 7");
}

TEST_F(TemplatesTest, TheNextFrameFindsTheLayoutRight) {
  Write("screens/Shelf", R"-({
    "row": 10, "pad": [5, 5], "align": "left", "left": 20, "top": 30,
    "One": { "size": [100, 40] }, "Two": { "size": [50, 60] }, "Words": { "text": "short" }, "Rest": { "size": [10, 10] }
  })-");
  const Ref<SceneObject> shelf = Templates::Make("Shelf", canvas);
  world.Step(0.1);
  // Positions mean the pivot, so pivot times size is taken off to get the lower left corner, which
  // can be compared between objects.
  const auto corner = [](const Ref<SceneObject>& object) {
    const Rect& rect = object->GetRect();
    return object->Position().XY() - rect.Pivot() * rect.Size();
  };
  const Ref<SceneObject> one = shelf->Find("One"), two = shelf->Find("Two"), rest = shelf->Find("Rest");
  // The tallest child has 60, and the pad adds 5 above and below. In the next line One's width of
  // 100 and the gap of 10 make 110.
  EXPECT_EQ(shelf->GetRect().Size().y, 70);
  EXPECT_EQ(corner(two).x - corner(one).x, 110);
  // The named sides hold whatever happens to the size.
  const auto expectHugs = [&] {
    // The canvas counts from its middle, so its left edge is at minus half its width and its top
    // at plus half its height.
    const Vec2 whole = canvas->GetRect().Size();
    EXPECT_FLOAT_EQ(corner(shelf).x, 20 - whole.x / 2);
    EXPECT_FLOAT_EQ(corner(shelf).y + shelf->GetRect().Size().y, whole.y / 2 - 30);
  };
  expectHugs();

  const float before = corner(rest).x - corner(one).x;
  shelf->Find("Words")->Get<Text>()->SetText("very much longer words");
  two->GetRect().SetSize({80, 100});
  one->GetRect().SetAnchoredPosition({0, 7});  // counts from its place in the row
  world.Step(0.1);
  EXPECT_EQ(shelf->GetRect().Size().y, 110);
  // Two's growth from 50 to 80 gives 30; the longer words have to give more than 70.
  EXPECT_GT(corner(rest).x - corner(one).x, before + 100);
  EXPECT_FLOAT_EQ(one->Position().y, 7);
  expectHugs();

  two->SetActive(false);
  world.Step(0.1);
  // Without Two the tallest is One with 40, plus the pad, and Words moves up into its place.
  EXPECT_EQ(shelf->GetRect().Size().y, 50);
  EXPECT_EQ(corner(shelf->Find("Words")).x - corner(one).x, 110);
}

TEST_F(TemplatesTest, AGridSharesItsCellsEvenlyUnlessTheyBeginAtTheLeft) {
  // Four cells of 100 fit into 450, so five need two rows. Shared evenly that is 3 and 2, and D
  // begins the second; from the left it is 4 and 1, and E does.
  Write("kit/Five", R"-({
    "parameters": { "align": "top" },
    "grid": 0, "width": 450, "align": "$align", "each": { "size": [100, 100] }, "A": {}, "B": {}, "C": {}, "D": {}, "E": {}
  })-");
  Write("screens/Both", R"-({ "Middle": { "is": "Five" }, "Left": { "is": "Five", "align": "top left" } })-");
  const Ref<SceneObject> made = Templates::Make("Both", canvas);
  world.Step(0.1);
  const auto isBelow = [&](const char* cell, const char* other) {
    return made->Find(cell)->Position().y < made->Find(other)->Position().y;
  };
  EXPECT_TRUE(isBelow("Middle/D", "Middle/C"));
  EXPECT_FALSE(isBelow("Left/D", "Left/C"));
  EXPECT_TRUE(isBelow("Left/E", "Left/D"));
}

TEST_F(TemplatesTest, WhatCodeAnchorsLeavesTheLayout) {
  Write("screens/Page", R"-({ "Safe": { "Bar": { "top": 0, "left": 0, "right": 0, "height": 50 } } })-");
  const Ref<SceneObject> safe = Templates::Make("Page", canvas)->Find("Safe");
  // Anchors at a quarter and three quarters of a canvas 720 by 1280, with no offsets, leave 720 by
  // 640. The bar hangs from the top: 320 - 25 = 295 for its centre.
  safe->GetRect().SetAnchors({0, 0.25f}, {1, 0.75f});
  safe->GetRect().SetOffsets({}, {});
  world.Step(0.1);
  EXPECT_EQ(safe->GetRect().Size(), (Vec2{720, 640}));
  EXPECT_EQ(safe->Find("Bar")->GetRect().Size(), (Vec2{720, 50}));
  EXPECT_EQ(safe->Find("Bar")->Position().y, 295);
}

TEST_F(TemplatesTest, ClipsMoveThingsAndCall) {
  Write("board/Ball", R"-({
    "world": true, "class": { "Question": { "title": null, "answers": null } },
    "Ball": { "at": [0, 1, -2] },
    "clips": {
      "fall": { "Ball.y": { "ease": "Linear", "0": 1, "0.2": 0 }, "call": { "0.2": "OnLanded" } },
      "spin": { "loop": true, "Ball.angle": { "ease": "Linear", "0": 0, "1": 360 } }
    }
  })-");
  const Ref<SceneObject> made = Templates::Make("widgets/Ball");
  const Ref<SceneObject> ball = made->Find("Ball");
  EXPECT_FALSE(ball->HasRect());
  const Ref<Animator> animator = made->Get<Animator>();
  EXPECT_FLOAT_EQ(animator->Play("fall"), 0.2f);
  world.Step(0.1);
  EXPECT_EQ(ball->Position(), (Vec3{0, 0.5f, -2}));
  EXPECT_FLOAT_EQ(animator->NormalizedTime(), 0.5f);
  // This step goes from 0.1 to 0.3, past the end: the call at 0.2 must not be missed.
  world.Step(0.2);
  EXPECT_FALSE(animator->IsPlaying());
  EXPECT_EQ(made->Get<Question>()->heard.back(), "landed");
  // From 0.5 on, 0.75 more makes 1.25; the loop wraps to 0.25, a quarter of 360.
  animator->Play("spin", 0.5f);
  world.Step(0.75);
  EXPECT_FLOAT_EQ(ball->Rotation().z, 90);
}

TEST_F(TemplatesTest, ALoopRestsAfterItsRoundWhileThePlayerDoesNothing) {
  Write("board/Wheel", R"-({
    "world": true,
    "clips": { "turn": { "loop": true, "rests": 2, "ease": "Linear", "angle": { "0": 0, "1.5": 45 } } }, "play": "turn"
  })-");
  SceneObject& wheel = *Templates::Make("Wheel");
  const auto angleAfter = [&](int steps) {
    for (int i = 0; i < steps; ++i) world.Step(0.25);
    return wheel.Rotation().z;
  };
  // After 2.5 seconds the second round is at 1.0 of 1.5, or 30. Another 0.5 ends it at 45, where
  // the wheel stays through the next 5 seconds. A tap starts it anew, and 0.5 seconds give 15.
  EXPECT_FLOAT_EQ(angleAfter(10), 30);
  EXPECT_FLOAT_EQ(angleAfter(2), 45);
  EXPECT_FLOAT_EQ(angleAfter(20), 45);
  Input::Current().Tap({});
  EXPECT_FLOAT_EQ(angleAfter(2), 15);
}

TEST_F(TemplatesTest, AFlagHoldsItsClip) {
  Write("board/Water", R"-({
    "world": true,
    "clips": { "still": { "alpha": 0.5 }, "waves": { "when": "move", "loop": true, "alpha": 1, "x": { "0": 0, "1": 8 } } },
    "play": "still"
  })-");
  SceneObject& water = *Templates::Make("Water");
  const Ref<Animator> animator = water.Get<Animator>();
  EXPECT_EQ(water.alpha, 0.5f);
  animator->SetFlag("move", true);
  world.Step(0.5);
  animator->SetFlag("move", true);  // goes on where it is
  EXPECT_FLOAT_EQ(animator->NormalizedTime(), 0.5f);
  EXPECT_EQ(water.alpha, 1);
  // Clearing the flag brings back the clip named by play at once, without a step.
  animator->SetFlag("move", false);
  EXPECT_EQ(animator->Current(), "still");
  EXPECT_EQ(water.alpha, 0.5f);
}

TEST_F(TemplatesTest, AMistakeNamesItsPlaceAndWhatWasMeant) {
  // Pairs of a faulty template and a part of the message. Entries such as "title": null keep a
  // second fault from joining in, as exactly one is expected.
  const std::vector<std::pair<std::string, std::string>> cases{
      {R"-({ "is": "Panl" })-", "there is no template 'Panl'. Did you mean 'Panel'?"},
      {R"-({ "heigth": 3 })-", "there is no property 'heigth'. Did you mean 'height'?"},
      {R"-({ "class": { "Question": { "sped": 3, "title": null, "answers": null } } })-",
       "Question has no field 'sped'. Did you mean 'speed'?"},
      {R"-({ "class": "Question", "Titel": { "text": "a" } })-",
       "Question::title finds no object 'Title'. Did you mean 'Titel'?"},
      {R"-({ "is": "Panel", "Answers": { "height": 1, "A": { "click": "OnClickOkay" } } })-",
       "has a method 'OnClickOkay'. Did you mean 'OnClickOk'?"},
      {R"-({ "sprite": "btn_blu" })-", "there is no sprite 'btn_blu'"},
      {R"-({ "size": 3 })-", "'size' needs a list of numbers"},
      {R"-({ "size": [3, 4], })-", ""},
      {R"-({ "class": { "Question": { "rules": "chess", "title": null, "answers": null } } })-",
       "there is no TextAsset 'chess'"},
      {R"-({ "class": { "PairQuestion": { "hints": [null], "title": null, "answers": null } } })-",
       "needs 2 and has 1"},
  };
  for (std::size_t i = 0; i < cases.size(); ++i) Write("screens/Wrong" + std::to_string(i), "\n" + cases[i].first);
  for (std::size_t i = 0; i < cases.size(); ++i) {
    const std::vector<std::string> faults = Templates::Check("Wrong" + std::to_string(i));
    ASSERT_EQ(faults.size(), 1u) << i;
    EXPECT_THAT(faults[0], HasSubstr(cases[i].second));
    EXPECT_THAT(faults[0], HasSubstr("Wrong" + std::to_string(i) + ".json:2:"));
  }
  EXPECT_FALSE(Templates::Make("Wrong0"));
  // Names ignore folders, so the same one in two of them is a fault.
  Write("kit/Twin", "{}");
  Write("board/Twin", "{}");
  EXPECT_THAT(Templates::Check("Twin"), ElementsAre(HasSubstr("has the same name")));
}

TEST_F(TemplatesTest, AFolderHoldsTheScenes) {
  Write("scenes/Garden",
        R"-({ "Gate": { "world": true, "class": { "Question": { "title": null, "answers": null } } } })-");
  Templates::AddScenes();
  world.LoadScene("Garden");
  world.Step(0.1);
  world.Step(0.1);
  // An object at the top of a scene's file has no parent: the file itself makes none.
  const Ref<SceneObject> gate = world.Find("Gate");
  ASSERT_TRUE(gate);
  EXPECT_FALSE(gate->Parent());
  EXPECT_EQ(gate->Get<Question>()->heard.front(), "created");
}

}  // namespace
