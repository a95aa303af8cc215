#include "engine/controls/TextInput.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"

using namespace engine;

namespace {

class Field : public Graphic {
 public:
  Field() { takesHits = true; }
};

class TextInputTest : public testing::Test {
 protected:
  TextInputTest() {
    Device::Current().facts.screenSize = {720, 1280};
    Pointer::Current();
    world.Make("camera").Add<Camera>();
    SceneObject& canvas = world.Make("canvas");
    canvas.Add<Canvas>();
    SceneObject& object = world.Make("field", &canvas);
    object.MakeRect().SetSize({400, 80});
    object.Add<Field>();
    SceneObject& label = world.Make("label", &object);
    label.MakeRect().SetSize({400, 80});
    field = &object.Add<TextInput>();
    field->label = &label.Add<Text>();
    field->changed.Add([this](std::string text) { events += text + ";"; });
    field->ended.Add([this](std::string text) { events += "ended " + text + ";"; });
  }
  std::string Frame() {
    events.clear();
    world.Step(0.1);
    return events;
  }
  void Tap(Vec2 place) {
    input.Tap(place);
    Frame();
    Frame();
  }
  std::string TypeInto(TextKind kind, int limit, const char* letters) {
    field->kind = kind;
    field->limit = limit;
    field->SetText("");
    input.Type(letters);
    Frame();
    return field->GetText();
  }

  World world;
  Input& input = Input::Current();
  Ref<TextInput> field;
  std::string events;
};

TEST_F(TextInputTest, APlayerWrites) {
  input.Type("nobody listens");
  EXPECT_EQ(Frame(), "");
  Tap({360, 640});
  EXPECT_TRUE(field->IsEditing() && input.IsTyping());
  input.Type("ål");
  input.Type("e");
  EXPECT_EQ(Frame(), "ål;åle;");
  input.PressKey(Key::Left);
  input.PressKey(Key::Backspace);
  input.Type("s");
  EXPECT_EQ(Frame(), "åe;åse;");
  input.Compose("하");
  EXPECT_EQ(Frame(), "");
  EXPECT_EQ(field->label->GetText(), "ås하e");
  input.Type("한");
  EXPECT_EQ(Frame(), "ås한e;");
  field->SetText("12345");  // the caret stays behind the third
  input.Type("-");
  EXPECT_EQ(Frame(), "123-45;");

  input.PressKey(Key::Back);
  EXPECT_EQ(Frame(), "ended 123-45;");
  EXPECT_FALSE(input.IsTyping() || input.WentUp(Key::Back));
  field->EndEditing();
  EXPECT_EQ(Frame(), "");
}

TEST_F(TextInputTest, OnlyWhatSuitsAndFitsGoesIn) {
  field->BeginEditing();
  EXPECT_EQ(TypeInto(TextKind::Any, 4, "a\n😀bcd"), "a😀b");  // the face counts twice
  EXPECT_EQ(TypeInto(TextKind::Integer, 0, "-1x2.5-"), "-125");
  EXPECT_EQ(TypeInto(TextKind::Decimal, 0, "1.2.5"), "1.25");
}

TEST_F(TextInputTest, APressElsewhereEndsTheEditing) {
  Tap({360, 640});
  Tap({360, 650});
  EXPECT_TRUE(field->IsEditing());
  input.Tap({10, 10});
  EXPECT_EQ(Frame(), "ended ;");
  Frame();
  field->BeginEditing();
  field->Object().SetActive(false);
  EXPECT_FALSE(input.IsTyping());
}

}  // namespace
