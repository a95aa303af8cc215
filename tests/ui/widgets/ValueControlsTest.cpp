/*
 * Plays a finger and a keyboard on a slider and a choice made from templates. Each touch helper
 * reports one event and then steps the world by a frame, so that the controls have reacted before
 * anything is checked. The listeners collect what the controls announce, which shows both wrong
 * values and needless calls. Places are worked out from the objects' own rects and turned into
 * screen points, as touches need them.
 */
#include <gmock/gmock.h>

#include "engine/controls/ScrollView.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Templates.h"
#include "tests/ui/widgets/KitScreen.h"
#include "ui/widgets/Choice.h"
#include "ui/widgets/ChoiceList.h"
#include "ui/widgets/Slider.h"

using testing::ElementsAre;

namespace {

class ValueControls : public KitScreen {
 protected:
  // Puts the template on the canvas and lets one frame pass before anyone touches it.
  Ref<SceneObject> Show(const char* piece) {
    const Ref<SceneObject> shown = engine::Templates::Make(piece, &canvas);
    world.Step(0.02);
    return shown;
  }
  void Press(Vec2 place) {
    Input().TouchDown(place);
    world.Step(0.02);
  }
  void Drag(Vec2 place) {
    Input().TouchMove(place);
    world.Step(0.02);
  }
  void Release(Vec2 place) {
    Input().TouchUp(place);
    world.Step(0.02);
  }
  void Tap(Vec2 place) {
    Press(place);
    Release(place);
  }
  static engine::Input& Input() { return engine::Input::Current(); }
};

TEST_F(ValueControls, ASliderFollowsTheFingerAlongItsLine) {
  const Ref<SceneObject> list = Show("Scroll");
  const Ref<SceneObject> content = list->Find("Content");
  const Ref<Slider> slider = engine::Templates::Make("Slider", content)->Get<Slider>();
  // This tall neighbour gives the list something to scroll, which the last part needs.
  engine::Templates::Make("Slider", content)->GetRect().SetHeight(3000);
  slider->wholeNumbers = true;
  slider->SetBounds(10, 20);
  std::vector<float> heard, ended;
  slider->changed.Add([&](float value) { heard.push_back(value); });
  slider->ended.Add([&](float value) { ended.push_back(value); });
  // Code may set a value beyond the bounds: 99 becomes 20, and nobody is told.
  slider->SetValue(99);
  EXPECT_EQ(slider->Value(), 20);
  EXPECT_TRUE(heard.empty());
  // Both sliders were made after the frame in Show, so they get one before placeOf measures.
  world.Step(0.02);

  // The bounds are 10 and 20, so 13.2 lies at 0.32 of the line's width, and 40 far beyond its end.
  const auto placeOf = [&](float value) {
    const engine::Box line = slider->Object().Find("Way")->GetRect().Area();
    return engine::Canvas::ToScreen(*slider->Object().Find("Way"), {line.x + line.width * (value - 10) / 10, 0});
  };
  Tap(placeOf(13.2f));
  EXPECT_THAT(heard, ElementsAre(13));
  EXPECT_THAT(ended, ElementsAre(13));

  // Pressing at 13 changes nothing, 15.1 rounds to the 15 already heard, and 40 stops at 20. The
  // end is told once, at the release.
  Press(placeOf(13));
  Drag(placeOf(15));
  Drag(placeOf(15.1f));
  EXPECT_TRUE(slider->IsHeld());
  Drag(placeOf(40));
  Release(placeOf(40));
  EXPECT_THAT(heard, ElementsAre(13, 15, 20));
  EXPECT_THAT(ended, ElementsAre(13, 20));

  // A press at 12 must not set the value yet: the finger then goes 2 sideways and 50 down, which
  // belongs to the list.
  const Vec2 from = placeOf(12);
  Press(from);
  Drag(from + Vec2{2, 50});
  Drag(from + Vec2{2, 80});
  EXPECT_GT(content->GetRect().AnchoredPosition().y, 20);  // the list moves, the number stays
  Release(from + Vec2{2, 80});
  EXPECT_EQ(slider->Value(), 20);
}

TEST_F(ValueControls, AChoiceOpensItsNames) {
  const Ref<SceneObject> field = Show("Choice");
  const Ref<Choice> choice = field->Get<Choice>();
  std::vector<std::string> names;
  for (int i = 0; i < 40; ++i) names.push_back("Name " + std::to_string(i));
  choice->SetOptions(names);
  choice->Select(30);
  std::vector<int> heard;
  choice->changed.Add([&](int index) { heard.push_back(index); });
  const auto open = [&] {
    Tap(engine::Canvas::ToScreen(*field, {}));
    return canvas.Find("ChoiceList");
  };
  // The content has one child ahead of the names, so name 31 is child 32.
  const auto line = [&](const Ref<SceneObject>& list, int index) {
    return engine::Canvas::ToScreen(*list->Find("Panel/Names/Content")->Children()[static_cast<std::size_t>(index + 1)],
                                    {});
  };

  Ref<SceneObject> list = open();
  ASSERT_TRUE(list);
  Tap(line(list, 31));  // the chosen one and its neighbours are in view
  EXPECT_FALSE(choice->IsOpen());
  EXPECT_THAT(heard, ElementsAre(31));
  EXPECT_EQ(field->Find("Label")->Get<engine::Text>()->GetText(), "Name 31");

  list = open();
  Tap(line(list, 31));  // the same again is no change
  open();
  Tap({5, 5});
  EXPECT_FALSE(choice->IsOpen());
  open();
  Input().PressKey(engine::Key::X);
  world.Step(0.02);
  EXPECT_FALSE(Input().WentDown(engine::Key::X));  // no command meanwhile
  // Back closes the list without a choice, so the last check still finds a single 31.
  Input().PressKey(engine::Key::Back);
  world.Step(0.02);
  world.Step(0.02);
  EXPECT_FALSE(choice->IsOpen());
  EXPECT_THAT(heard, ElementsAre(31));
}

}  // namespace
