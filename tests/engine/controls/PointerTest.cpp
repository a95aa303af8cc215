/*
 * Sends touches through whole frames and checks which object hears them: blocks with colliders in
 * the world, flat graphics on a canvas, and the buttons, lists and toggles built on these. The
 * fixture matches screen, camera and canvas so that places can be reckoned in pixels by hand. A
 * touch goes into Input, stepping the world passes it on, and a test then reads what an Ear wrote
 * down or what the listener of a control counted.
 */
#include "engine/controls/Pointer.h"

#include <gtest/gtest.h>

#include "engine/controls/Button.h"
#include "engine/controls/Collider.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"

using namespace engine;

namespace {

class Sheet : public Graphic {
 public:
  Sheet() { takesHits = true; }
};

// Notes all that a touch tells it.
class Ear : public Component,
            public IPointerDown,
            public IPointerUp,
            public IPointerEnter,
            public IPointerExit,
            public IPointerClick {
 public:
  std::string heard;
  void OnPointerDown(const PointerEvent&) override { heard += "down "; }
  void OnPointerUp(const PointerEvent&) override { heard += "up "; }
  void OnPointerEnter(const PointerEvent&) override { heard += "enter "; }
  void OnPointerExit(const PointerEvent&) override { heard += "exit "; }
  void OnPointerClick(const PointerEvent&) override { heard += "click "; }
};

// A screen of 1000 × 1000 pixels, at which the camera looks so that one unit of the world is 100 pixels.
class PointerTest : public testing::Test {
 protected:
  PointerTest() {
    Device::Current().facts.screenSize = {1000, 1000};
    Pointer::Current();
    // Half the height of the view in units: 10 units on 1000 pixels give the 100 pixels for each
    // unit.
    world.Make("camera").Add<Camera>().size = 5;
    Canvas& sheet = canvas.Add<Canvas>();
    // As large as the screen, so one canvas unit is one pixel and the place {0, 0} on the canvas
    // is pixel (500, 500). Pixels count upwards in y.
    sheet.reference = {1000, 1000};
    sheet.Fit();
  }
  SceneObject& Flat(const char* name, SceneObject& parent, Vec2 place, Vec2 size) {
    SceneObject& object = world.Make(name, &parent);
    object.MakeRect().SetSize(size);
    object.GetRect().SetAnchoredPosition(place);
    object.Add<Sheet>();
    return object;
  }
  Ear& Block(const char* name, Vec3 place) {
    SceneObject& object = world.Make(name);
    object.SetPosition(place);
    object.Add<Collider>();
    return object.Add<Ear>();
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) world.Step(0.1);
  }
  void Tap(Vec2 place) {
    input.Tap(place);
    // A tap begins in one frame and ends in the next.
    Frames(2);
  }
  // Begin, each move and the lift get a frame of their own, so that Input folds none of them
  // together. With 5 steps from 600 to 680 the finger goes 16 pixels a frame, and 7 frames pass in
  // all.
  void Drag(Vec2 from, Vec2 to, int steps = 5) {
    input.TouchDown(from);
    for (int i = 1; i <= steps; ++i) {
      Frames(1);
      input.TouchMove(from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps)));
    }
    Frames(1);
    input.TouchUp(to);
    Frames(1);
  }

  World world;
  Input& input = Input::Current();
  SceneObject& canvas = world.Make("canvas");
};

TEST_F(PointerTest, OnlyTheNearerOfTwoIsPressed) {
  Ear& nearer = Block("nearer", {0, 0, 0.00002f});
  Ear& farther = Block("farther", {0.5f, 0, 0.00003f});
  // Pixel 530 is 0.3 units right of the middle, where both blocks lie; 580 meets only the farther
  // one and 700 neither. The depths differ by just 0.00001, and the order must hold even then.
  Tap({530, 500});
  EXPECT_EQ(nearer.heard, "enter down up click exit ");
  EXPECT_EQ(farther.heard, "");
  Tap({580, 500});
  EXPECT_EQ(farther.heard, "enter down up click exit ");
  Tap({700, 500});
  EXPECT_EQ(farther.heard, "enter down up click exit ");
}

TEST_F(PointerTest, ACanvasCanLookThroughColliders) {
  SceneObject& panel = Flat("panel", canvas, {0, 0}, {400, 400});
  Ear& below = panel.Add<Ear>();
  Ear& block = Block("block", {0, 0, -1});
  Tap({500, 500});
  EXPECT_EQ(below.heard, "");
  // The block stands in front of the panel and took the first tap. From here on the canvas is
  // asked without regard to colliders, so the panel hears the tap and the block nothing.
  canvas.Get<Canvas>()->ignoresColliders = true;
  block.heard.clear();
  Tap({500, 500});
  EXPECT_EQ(block.heard, "");
  EXPECT_EQ(below.heard, "enter down up click exit ");
  // A canvas that takes no hits lets the finger through to the block, although ignoresColliders is
  // still set.
  canvas.Get<Canvas>()->takesHits = false;
  Tap({500, 500});
  EXPECT_EQ(block.heard, "enter down up click exit ");
}

TEST_F(PointerTest, AButtonClicksOnlyWhereItWasPressed) {
  SceneObject& object = Flat("button", canvas, {0, 0}, {200, 100});
  Flat("label", object, {0, 0}, {50, 50});  // part of the button for a finger
  Button& button = object.Add<Button>();
  int clicks = 0;
  button.click.Add([&] { ++clicks; });
  Tap({500, 500});
  EXPECT_EQ(clicks, 1);

  input.TouchDown({450, 500});
  Frames(1);
  EXPECT_EQ(button.State(), ControlState::Pressed);
  // The button reaches from 400 to 600, so the finger has left it while still down. That alone
  // ends the pressed state, and the lift out there makes no click.
  input.TouchMove({800, 500});
  Frames(1);
  EXPECT_EQ(button.State(), ControlState::Normal);
  input.TouchUp({800, 500});
  Frames(1);
  EXPECT_EQ(clicks, 1);

  button.SetInteractable(false);
  Tap({500, 500});
  EXPECT_EQ(clicks, 1);
}

TEST_F(PointerTest, APressWhoseEndIsLostLeavesNoButtonDead) {
  Ear& first = Flat("first", canvas, {-200, 0}, {100, 100}).Add<Ear>();
  Ear& second = Flat("second", canvas, {200, 0}, {100, 100}).Add<Ear>();
  input.TouchDown({300, 500});
  Frames(1);
  // The first touch is never lifted, and this tap begins under the same id. The old press has to
  // be closed with an up and an exit but no click, and the new one must run its full course.
  Tap({700, 500});
  EXPECT_EQ(first.heard, "enter down up exit ");
  EXPECT_EQ(second.heard, "enter down up click exit ");
}

// Writes a word at each stage of a frame into a string that belongs to the test, so that the order
// of the stages can be read from it.
class Diary : public Component {
 public:
  explicit Diary(std::string& notes) : notes(notes) {}
  std::string& notes;
  void Tick() override { notes += "tick "; }
  void LateTick() override { notes += "late "; }
  Routine CoWait() {
    co_await Seconds(0.1f);
    notes += "wait ";
  }
  Routine CoEndOfFrame() {
    co_await EndOfFrame();
    notes += "end ";
  }
};

// Writes only when it is destroyed, which shows whether that happens inside the click or at the
// end of the frame.
class Mortal : public Component {
 public:
  explicit Mortal(std::string& notes) : notes(notes) {}
  std::string& notes;
  void Destroyed() override { notes += "destroyed"; }
};

TEST_F(PointerTest, AClickIsTheFirstThingOfItsFrame) {
  std::string notes;
  Diary& diary = world.Make("diary").Add<Diary>(notes);
  Mortal& mortal = world.Make("mortal").Add<Mortal>(notes);
  Flat("button", canvas, {0, 0}, {200, 100}).Add<Button>().click.Add([&] {
    notes += "click ";
    world.Destroy(mortal);
  });
  input.Tap({500, 500});
  Frames(1);
  // The first frame takes only the press. Its notes are dropped, so the string holds just the
  // frame in which the finger lifts and the click comes.
  notes.clear();
  diary.CoWait();
  FadeTo(&diary.Object(), 0, 0.1f).OnComplete([&] { notes += "tween "; });
  diary.CoEndOfFrame();
  Frames(1);
  EXPECT_EQ(notes, "click tick tween wait late end destroyed");
}

TEST_F(PointerTest, ADragMovesTheListAndClicksNothing) {
  SceneObject& list = Flat("list", canvas, {0, 0}, {400, 400});
  SceneObject& content = Flat("content", list, {0, 0}, {400, 1200});
  // Hung by its upper edge, the content has the distance scrolled as its y: 0 at the top, 1200 -
  // 400 = 800 at the bottom.
  content.GetRect().SetPivot({0.5f, 1});
  content.GetRect().SetAnchors({0.5f, 1}, {0.5f, 1});
  content.GetRect().SetAnchoredPosition({0, 0});
  ScrollView& view = list.Add<ScrollView>();
  view.content = &content;
  int moves = 0, clicks = 0;
  view.moved.Add([&](Vec2) { ++moves; });
  // The list ends at pixel 700, so the middle of the content is at 700 - 600 = 100 and the row
  // lies around 600, where the tap and the drag begin.
  Flat("row", content, {0, 500}, {400, 100}).Add<Button>().click.Add([&] { ++clicks; });
  Frames(1);
  EXPECT_FLOAT_EQ(view.NormalizedPosition().y, 1);
  moves = 0;

  Tap({500, 600});
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(moves, 0);

  Drag({500, 600}, {500, 680});
  // The drag begins on the row's button, but once the list moves the lift must not count as a
  // click.
  EXPECT_EQ(clicks, 1);
  const float pulled = content.GetRect().AnchoredPosition().y;
  EXPECT_GT(pulled, 50);
  EXPECT_GT(moves, 0);
  Frames(3);
  EXPECT_GT(content.GetRect().AnchoredPosition().y, pulled);  // it glides on
  Frames(100);
  // Ten seconds later the glide has stopped at exactly zero, not merely close to it.
  EXPECT_EQ(view.Velocity(), (Vec2{}));

  // The normalized y counts from the bottom: 1 shows the top of the content, 0 its end.
  view.SetNormalizedPosition({0, 0});
  EXPECT_FLOAT_EQ(content.GetRect().AnchoredPosition().y, 800);
  Drag({500, 400}, {500, 900});  // past its end
  Frames(1);
  EXPECT_GT(content.GetRect().AnchoredPosition().y, 801);
  Frames(50);
  EXPECT_NEAR(content.GetRect().AnchoredPosition().y, 800, 0.1);  // and back

  // Waits 20 frames after turning the wheel, so that the list is at rest when its place is read.
  const auto turn = [&](float steps) {
    input.TouchMove({500, 500});
    input.TurnWheel({0, steps});
    Frames(20);
    return content.GetRect().AnchoredPosition().y;
  };
  EXPECT_NEAR(turn(-1), 800, 0.1);
  // Two steps take it from 800 to 560, so one is worth 120. The turns by -1 and 99 would pass the
  // ends and stop there.
  EXPECT_NEAR(turn(2), 560, 0.1);
  EXPECT_NEAR(turn(99), 0, 0.1);
}

TEST_F(PointerTest, OneOfAGroupIsOn) {
  ToggleGroup& group = world.Make("group").Add<ToggleGroup>();
  std::string changes;
  Toggle* toggles[2];
  for (int i = 0; i < 2; ++i) {
    toggles[i] = &Flat("toggle", canvas, {i * 200.0f, 0}, {100, 100}).Add<Toggle>();
    toggles[i]->SetGroup(&group);
    toggles[i]->changed.Add([&changes, i](bool on) { changes += std::to_string(i) + (on ? "on " : "off "); });
  }
  Tap({500, 500});
  Tap({500, 500});  // stays on
  Tap({700, 500});
  // The toggle that gives way reports before the one that takes over, and the second tap on the
  // first toggle reports nothing.
  EXPECT_EQ(changes, "0on 0off 1on ");
  EXPECT_EQ(group.Selected(), Ref<Toggle>(toggles[1]));
  // Setting a toggle to what it already is raises no event: the next change in the string is the
  // off of the tap below.
  toggles[1]->SetOn(true);
  group.allowsNone = true;
  Tap({700, 500});
  EXPECT_EQ(changes, "0on 0off 1on 1off ");
  EXPECT_FALSE(group.Selected());
}

}  // namespace
