/*
 * Plays keyboard, clipboard and finger to a single TextInput and checks its text and the events it
 * raises. Letters and strokes are queued in the shared Input, and the field takes them up in the
 * next stepped frame if it is being edited. The fixture gathers the changed and ended events in
 * one string, which Frame() empties before it steps, so each comparison covers one frame only.
 */
#include "engine/controls/TextInput.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "engine/draw/TextLayout.h"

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
    // In the middle of a screen 720 wide, 400 units reach from pixel 160 to 560. The taps and the
    // caret checks count on these edges.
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
  // Events raised here are lost, since the second Frame() clears those of the first. A test that
  // wants them calls input.Tap and Frame() itself.
  void Tap(Vec2 place) {
    input.Tap(place);
    Frame();
    Frame();
  }
  // The field must be in editing already, or the letters go nowhere. A limit of 0 sets no bound.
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
  // Letters typed while no field is edited are dropped, not saved up: they do not appear after the
  // tap.
  input.Type("nobody listens");
  EXPECT_EQ(Frame(), "");
  Tap({360, 640});
  EXPECT_TRUE(field->IsEditing() && input.IsTyping());
  input.Type("ål");
  input.Type("e");
  EXPECT_EQ(Frame(), "ål;åle;");
  // Strokes and letters keep their common order within a frame: the caret goes before the e, the l
  // is deleted, and the s lands in its place.
  input.PressKey(Key::Left);
  input.PressKey(Key::Backspace);
  input.Type("s");
  EXPECT_EQ(Frame(), "åe;åse;");
  // A syllable still being composed shows at the caret in the label but raises no event. The typed
  // one then replaces it.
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
  // The Back key that ended the editing is used up, so the game does not see it go up as well.
  EXPECT_FALSE(input.IsTyping() || input.WentUp(Key::Back));
  field->EndEditing();
  EXPECT_EQ(Frame(), "");
}

TEST_F(TextInputTest, OnlyWhatSuitsAndFitsGoesIn) {
  field->BeginEditing();
  // The line break is left out; a, the face and b make 1 + 2 + 1 = 4, so c and d find no room.
  EXPECT_EQ(TypeInto(TextKind::Any, 4, "a\n😀bcd"), "a😀b");  // the face counts twice
  // A minus counts only at the front, and a decimal number takes only its first point.
  EXPECT_EQ(TypeInto(TextKind::Integer, 0, "-1x2.5-"), "-125");
  EXPECT_EQ(TypeInto(TextKind::Decimal, 0, "1.2.5"), "1.25");
  field->EndEditing();
  Tap({360, 640});
  input.Type("7");
  EXPECT_EQ(Frame(), "7;") << "a tap on a number selects it";
}

// Pressed with Control, Shift or both.
static void Press(Key key, std::vector<Key> held = {}) {
  Input& input = Input::Current();
  // All of this is queued before a frame runs. The stroke keeps the modifiers of its moment,
  // though they are up again by then.
  for (const Key one : held) input.KeyDown(one);
  input.PressKey(key);
  for (const Key one : held) input.KeyUp(one);
}

TEST_F(TextInputTest, GoesByLettersAndWordsAsTheyAreSeen) {
  // Three faces and two joiners count 3 × 2 + 2 = 8. With the e and its accent, joined into one
  // letter, that fills the limit of 9.
  constexpr const char* family = "\U0001F468\u200D\U0001F469\u200D\U0001F467";
  field->BeginEditing();
  EXPECT_EQ(TypeInto(TextKind::Any, 9, ("e\u0301" + std::string(family) + family).c_str()),
            "\u00E9" + std::string(family));  // the second family has no room, and is not cut
  // The first takes the whole family, the second the accented e.
  Press(Key::Backspace);
  Press(Key::Backspace);
  Frame();
  EXPECT_EQ(field->GetText(), "");

  TypeInto(TextKind::Any, 0, "Good morning all");
  // The caret goes before "all", then the selection takes in "morning " with its space, which is
  // cut.
  Press(Key::Left, {Key::LeftControl});
  Press(Key::Left, {Key::LeftControl, Key::LeftShift});
  Press(Key::X, {Key::LeftControl});
  Frame();
  EXPECT_EQ(field->GetText(), "Good all");
  Press(Key::V, {Key::LeftControl});
  Press(Key::A, {Key::RightControl});
  Press(Key::C, {Key::RightControl});
  // Drops the selection and leaves the caret at its end, so the paste adds to the text instead of
  // replacing it.
  Press(Key::Right);
  Press(Key::V, {Key::LeftControl});
  Frame();
  EXPECT_EQ(field->GetText(), "Good morning allGood morning all");
}

TEST_F(TextInputTest, ADoubleTapSelectsAWordAndADragWhatItPasses) {
  field->SetText("Good morning all");
  field->label->align = TextAlign::Left;
  Tap({300, 640});
  // Half a second apart, so the first tap does not count as half of the double tap that follows.
  for (int i = 0; i < 5; ++i) Frame();
  Tap({300, 640});
  Tap({300, 640});
  // The line break must not come along with the paste.
  Device::Current().SetClipboard("evening\n");
  Press(Key::V, {Key::LeftControl});
  Frame();
  EXPECT_EQ(field->GetText(), "Good evening all");

  input.TouchDown({300, 640});
  Frame();
  input.TouchMove({600, 640});
  Frame();
  input.TouchUp({600, 640});
  Frame();
  Press(Key::Delete);
  Frame();
  EXPECT_TRUE(std::string("Good evening all").starts_with(field->GetText()));
  // "Good evening" has 12 letters, so the deletion has to begin within the second word or before
  // it.
  EXPECT_LT(field->GetText().size(), 12u);
}

TEST_F(TextInputTest, ASyllableGoesAlongOnce) {
  field->entered.Add([this](std::string) { events += "entered " + field->TakeText() + ";"; });
  field->BeginEditing();
  input.Type("안");
  input.Compose("녕");
  Frame();
  // The text taken includes the syllable still in the making. When the system delivers it
  // afterwards, it must not enter the emptied field again.
  EXPECT_EQ(field->TakeText(), "안녕");
  input.Compose("");
  input.Type("녕");  // the system ends it, too
  Frame();
  EXPECT_EQ(field->GetText(), "");

  input.Compose("안");
  Frame();
  const int keyboard = input.TypingNumber();
  field->EndEditing();
  // EndEditing puts the open syllable into the text and raises both events at once, without a
  // frame.
  EXPECT_EQ(events, "안;ended 안;");
  Frame();
  EXPECT_TRUE(input.TypingNumber() != 0 && input.TypingNumber() != keyboard) << "it must deliver the syllable first";
  for (int i = 0; i < 10; ++i) Frame();
  EXPECT_EQ(input.TypingNumber(), 0);
  field->SetText("");
  field->BeginEditing();

  input.Compose("한");
  Frame();
  input.Type("한");
  input.PressKey(Key::Return);  // was meant for the syllable
  EXPECT_EQ(Frame(), "한;");
  input.PressKey(Key::Return);
  // TakeText empties the field first, which raises changed with an empty text. That is the lone
  // semicolon before "entered".
  EXPECT_EQ(Frame(), ";entered 한;");
  EXPECT_TRUE(field->IsEditing());
}

TEST_F(TextInputTest, LettersKeepTheirSizeAndTheCaretStaysInSight) {
  field->refused.Add([this](std::string letters) { events += "refused " + letters + ";"; });
  field->label->lines = 1;
  field->label->align = TextAlign::Left;
  field->SetEnabled(false);
  field->SetEnabled(true);
  field->BeginEditing();
  TypeInto(TextKind::Any, 90, std::string(90, 'w').c_str());
  const Rect& label = field->label->Object().GetRect();
  // The letters are not shrunk to fit. The label slides to the left instead, until the caret
  // stands at the right edge of the field.
  EXPECT_EQ(field->label->LayoutFor(400, 80).size, 32);
  EXPECT_LT(label.AnchoredPosition().x, -1000);
  EXPECT_NEAR(input.caret.x, 560, 5);
  Press(Key::Home);
  input.Type("!");
  // All 90 places are taken, so the letter is refused and changed stays silent.
  EXPECT_EQ(Frame(), "refused !;");
  EXPECT_NEAR(label.AnchoredPosition().x, 0, 5);
  EXPECT_NEAR(input.caret.x, 160, 5);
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
  // Switching the object off ends the typing at once, with no frame in between.
  EXPECT_FALSE(input.IsTyping());
}

}  // namespace
