/*
 * Follows words from a template's JSON to the text on the screen. A text that starts with @ is a
 * key into the table of the current language, and a later change of language reaches objects that
 * are already made. Templates::Check finds unknown keys without making anything.
 */
#include <gmock/gmock.h>

#include "config/LocalizationHelper.h"
#include "engine/draw/Text.h"
#include "tests/TemplateFolder.h"
#include "ui/widgets/Widgets.h"

TEST(Words, OfATemplateFollowTheLanguage) {
  TemplateFolder templates;
  templates.Write("kit/look", R"({ "texts": { "body": {} } })");
  templates.Write("kit/Sign", R"({ "parameters": { "text": "" }, "Label": { "text": "$text" } })");
  // The key passes through Sign's parameter into its Label. In me@home the @ is not at the start,
  // so the text stays as it is.
  templates.Write("Good", R"({ "Way": { "is": "Sign", "text": "@Next" }, "Mail": { "text": "me@home" } })");
  templates.Write("Bad", "{\n  \"Way\": { \"text\": \"@Nxet\" }\n}");
  World world;
  RegisterWidgets();
  LocalizationHelper::Initialize();
  LocalizationHelper::ChangeLanguage(Language::German);

  const Ref<SceneObject> made = engine::Templates::Make("Good");
  const auto textOf = [&](const char* path) { return made->Find(path)->Get<engine::Text>()->GetText(); };
  EXPECT_EQ(textOf("Way/Label"), "Weiter");
  EXPECT_EQ(textOf("Mail"), "me@home");
  LocalizationHelper::ChangeLanguage(Language::Korean);
  EXPECT_EQ(textOf("Way/Label"), "다음");

  using testing::EndsWith;
  EXPECT_THAT(engine::Templates::Check("Bad"),
              testing::ElementsAre(EndsWith("Bad.json:2: there are no words for '@Nxet'. Did you mean 'Next'?")));
}
