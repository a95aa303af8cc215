/*
 * Edits a plain Garden through a Form and checks that values, limits and lists go both ways. The
 * form reads the garden through one function and hands back a changed copy through another, which
 * counts the edits. Tests find lines by their labels and act on the controls inside, stepping the
 * world where the form has to notice a change made behind its back.
 */
#include "ui/widgets/Form.h"

#include <gmock/gmock.h>

#include "engine/controls/ScrollView.h"
#include "engine/controls/TextInput.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Classes.h"
#include "engine/ui/Templates.h"
#include "tests/ui/widgets/KitScreen.h"
#include "ui/widgets/TabOrder.h"

using testing::ElementsAre;

namespace {

enum class Kind { Seed, Tree };
// Gives NamesOf the names, Seed for 0 and Tree for 1; the structs below are described so that the
// form can go through their members.
BOOST_DESCRIBE_ENUM(Kind, Seed, Tree)

struct Plant {
  int kind = 0, height = 7;
  std::vector<int> rings;
};
BOOST_DESCRIBE_STRUCT(Plant, (), (kind, height, rings))

struct Garden {
  std::string name = "Willow";
  int lamps = 12;
  float shade = 2;
  bool isOpen = false;
  std::vector<Plant> plants;
};
BOOST_DESCRIBE_STRUCT(Garden, (), (name, lamps, shade, isOpen, plants))

class FormTest : public KitScreen {
 protected:
  FormTest() {
    form = engine::Templates::Make("Form", &canvas)->Get<Form>();
    // Options are keyed by the path of a member, and a path such as "plants.height" holds for each
    // entry of the list. The condition there gets the plant as Json and shows the height for
    // trees, kind 1.
    form->Show<Garden>(
        [this]() -> const Garden& { return garden; }, [this](Garden changed) { garden = std::move(changed), ++edits; },
        {{"lamps", {.bounds = {0, 20}}},
         {"plants", {.entry = "Plant {}", .isOpen = true}},
         {"plants.kind", {.names = NamesOf<Kind>()}},
         {"plants.height", {.when = [](const engine::Json& plant) { return plant.At("kind").AsInteger() == 1; }}}});
  }
  // By its words; the second where several say the same.
  Ref<SceneObject> Line(const std::string& label, int number = 0) {
    // Hidden lines don't count, and number goes down just on a matching label, so Line("kind", 2)
    // is the third visible "kind". The result is empty if there is no such line.
    for (SceneObject* line : form->Object().Children())
      if (line->IsActive() && line->Find("Label")->Get<engine::Text>()->GetText() == label && number-- == 0)
        return line;
    return {};
  }
  std::string Shown(const std::string& label) {
    return Line(label)->Find("Field")->Get<engine::TextInput>()->GetText();
  }
  void Write(const std::string& label, const std::string& text) {
    // Goes through a whole edit, since the value is taken over when editing ends and not when the
    // text is set.
    const Ref<engine::TextInput> field = Line(label)->Find("Field")->Get<engine::TextInput>();
    field->BeginEditing();
    field->SetText(text);
    world.Step(0.02);
    field->EndEditing();
  }

  Garden garden;
  int edits = 0;
  Ref<Form> form;
};

TEST_F(FormTest, ATypedValueCountsOnceWhenItsFieldIsLeft) {
  const Ref<engine::TextInput> field = Line("lamps")->Find("Field")->Get<engine::TextInput>();
  field->BeginEditing();
  field->SetText("1");  // on the way from 12 to 15
  garden.lamps = 3;     // somebody else changes it
  world.Step(0.02);
  // The form doesn't overwrite a field in use with the garden's new value.
  EXPECT_EQ(field->GetText(), "1");
  field->SetText("15");
  field->EndEditing();
  EXPECT_EQ(garden.lamps, 15);
  EXPECT_EQ(edits, 1);

  Write("lamps", "99999999999999");
  // Far above the bounds of 0 to 20, and cut to 20 rather than refused.
  EXPECT_EQ(garden.lamps, 20);
  Write("lamps", "-");
  Write("lamps", "");
  Write("name", "");
  // One edit for 15 and one for 20. A lone minus and empty texts are dropped, and the fields show
  // the old values again.
  EXPECT_EQ(edits, 2);
  EXPECT_EQ(Shown("lamps"), "20");
  EXPECT_EQ(Shown("name"), "Willow");

  EXPECT_EQ(Shown("shade"), "2.0");
  Write("shade", "1.50");
  EXPECT_EQ(garden.shade, 1.5f);
  EXPECT_EQ(Shown("shade"), "1.5");

  garden.name = "Birch\nTree";
  world.Step(0.02);
  EXPECT_EQ(Shown("name"), "Birch↵Tree");
  // Both the arrow and a typed backslash with n become line breaks, so the name gets two in a row.
  Write("name", "Old↵\\nTree");
  EXPECT_EQ(garden.name, "Old\n\nTree");
  Line("isOpen")->Find("Switch")->Get<engine::Toggle>()->TakeClick();
  EXPECT_TRUE(garden.isOpen);
  // The two for lamps, then shade, name and the switch. Setting garden.name directly doesn't
  // count.
  EXPECT_EQ(edits, 5);
}

TEST_F(FormTest, TabLeadsToTheNextFieldAndShowsIt) {
  const Ref<SceneObject> list = engine::Templates::Make("Scroll", &canvas);
  list->Add<TabOrder>();
  const Ref<engine::ScrollView> view = list->Get<engine::ScrollView>();
  form->Object().SetParent(view->content, SceneObject::Keep::Local);
  garden.plants.resize(12);
  world.Step(0.02);
  world.Step(0.02);
  // Looks the field up anew each time, because lines come and go with the number of plants.
  const auto field = [&](const char* label, int number = 0) {
    return Line(label, number)->Find("Field")->Get<engine::TextInput>();
  };
  const auto tab = [&] {
    engine::Input::Current().PressKey(engine::Key::Tab);
    world.Step(0.02);
    world.Step(0.02);
  };
  field("lamps")->BeginEditing();
  tab();
  EXPECT_TRUE(field("plants")->IsEditing());
  EXPECT_EQ(view->content->GetRect().AnchoredPosition().y, 0);
  // Members with options come first, so the order is lamps, plants, the 12 rings, name, shade.
  // From plants that is 12 + 2 = 14 steps; these plants are seeds and show no height.
  for (int i = 0; i < 14; ++i) tab();
  EXPECT_TRUE(field("shade")->IsEditing());  // the last one
  EXPECT_GT(view->content->GetRect().AnchoredPosition().y, 500);
  tab();
  EXPECT_TRUE(field("lamps")->IsEditing());
  EXPECT_EQ(view->content->GetRect().AnchoredPosition().y, 0);

  tab();
  field("plants")->SetText("0");  // takes away the fields that were next
  tab();
  // Leaving the field applies the 0, which removes all the rings, so the focus lands on name, the
  // next field that is still there.
  EXPECT_TRUE(field("name")->IsEditing());
}

TEST_F(FormTest, ListsGrowByTheirType) {
  Write("plants", "2");
  ASSERT_EQ(garden.plants.size(), 2u);
  // New entries start with the defaults of Plant, not with zeros.
  EXPECT_EQ(garden.plants[1].height, 7);
  EXPECT_FALSE(Line("height"));  // seeds have none
  garden.plants[0] = {.kind = 1, .height = 30};
  garden.plants.push_back({.kind = 1, .height = 50});
  world.Step(0.02);
  // The list is now a tree, a seed and a tree. The first "height" line belongs to plants[0], and
  // the seed in the middle has none.
  Write("height", "31");
  EXPECT_EQ(garden.plants[0].height, 31);

  const Ref<Choice> kind = Line("kind", 2)->Find("Names")->Get<Choice>();
  kind->changed(0);  // a seed again
  // A member whose line goes away by its condition is set back to 0.
  EXPECT_EQ(garden.plants[2].height, 0);

  // Entries are numbered from 1, so this removes plants[1] and the former third plant moves up.
  EXPECT_EQ(engine::Send(*Line("Plant 2"), "OnRemove"), 1);
  ASSERT_EQ(garden.plants.size(), 2u);
  EXPECT_EQ(garden.plants[0].height, 31);
  EXPECT_EQ(garden.plants[1].height, 0);

  engine::Send(*Line("rings"), "OnAdd");
  // The ring just added is labelled by its number, 1.
  Write("1", "5");
  EXPECT_THAT(garden.plants[0].rings, ElementsAre(5));
  engine::Send(*Line("plants"), "OnFold");
  EXPECT_FALSE(Line("Plant 1"));
}

}  // namespace
