/*
 * Checks how texts are found by key and language, and how the words on the screen follow a change
 * of language. The fixture writes two tables, a list of materials and a damaged file, then
 * initializes the helper, which the tests and the LocalizationText components share. A chosen
 * language goes into the preferences, where a manager built later finds it.
 */
#include <gmock/gmock.h>

#include "config/LocalizationImage.h"
#include "config/LocalizationText.h"
#include "config/ResourcesCacheHelper.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "tests/engine/data/TemporaryFolder.h"

namespace {

using engine::Preferences;
using engine::Resources;
using engine::Text;

struct LocalizationTest : testing::Test {
  LocalizationTest() {
    Preferences::Open();
    // With no language saved in the preferences, the device's decides, so this must be set before
    // Initialize.
    engine::Device::Current().facts.language = "ko";
    // The Language row names the columns. In this raw string the lily text holds a backslash and
    // an n, not a line break. The pansy row has four values for three columns: its own texts still
    // count, but the tulip row after it is not read.
    folder.Write("Localization/A.json", R"([
      {"key":"Language","values":["English","Korean","Elvish"]},
      {"key":"rose","values":["Rose","장미"]},
      {"key":"lily","values":["Lily\\nwhite[newline]","",""]},
      {"key":"pansy","values":["Pansy","팬지","","too many"]},
      {"key":"tulip","values":["never read"]}])");
    // A second table may bring other languages. Its English rose, "another", does not replace the
    // "Rose" of the first.
    folder.Write("Localization/B.json", R"([{"key":"Language","values":["English","French"]},
      {"key":"rose","values":["another","Rose"]}, {"key":"glow","values":["wide","wide"]}])");
    folder.Write("Localization/Looks.asset", R"({"is":"MaterialCacheScriptable","materials":["wide"]})");
    folder.Write("wide.asset", R"({"is":"TextMaterial","outline":"#FF0000","stroke":4})");
    // This cannot be parsed, yet the tables beside it must still load.
    folder.Write("Localization/Damaged.json", "[{");
    Resources::Open(folder.Path());
    LocalizationHelper::Initialize();
  }
  ~LocalizationTest() override { Resources::Open("assets"); }

  TemporaryFolder folder;
  World world;
};

TEST_F(LocalizationTest, FindsTheTextOfTheLanguage) {
  // The Korean lily is empty, so the English text steps in, with both kinds of line break
  // resolved. An unknown key comes back as its own text, and there too the marker becomes a line
  // break.
  const std::pair<std::string, std::string> texts[] = {
      {"rose", "장미"}, {"lily", "Lily\nwhite\n"}, {"pansy", "팬지"}, {"tulip", "tulip"}, {"a[newline]b", "a\nb"}};
  for (const auto& [key, text] : texts) EXPECT_EQ(LocalizationHelper::GetString(key), text);
  EXPECT_EQ(LocalizationHelper::GetString("tulip", "none"), "none");
  // TryGetString does not fall back: an empty text stays empty, and only an unknown key gives
  // nullopt.
  EXPECT_EQ(LocalizationHelper::TryGetString("lily"), "");
  EXPECT_EQ(LocalizationHelper::TryGetString("tulip"), std::nullopt);

  LocalizationHelper::ChangeLanguage(Language::French);
  EXPECT_EQ(LocalizationHelper::GetString("rose"), "Rose");
  // The table with pansy has no French column, so the English text is used.
  EXPECT_EQ(LocalizationHelper::GetString("pansy"), "Pansy");
  // The choice is stored as a number, and a newly built manager starts with it.
  EXPECT_EQ(Preferences::GetInt("DOZAVOZAR_LOCALIZATION_LANGUAGE"), 14);
  EXPECT_EQ(LoadAllLocalizationManager().GetLanguage(), Language::French);
}

TEST_F(LocalizationTest, WordsFollowTheLanguageWhileTheyAreSwitchedOn) {
  SceneObject& object = world.Make("rose");
  Text& words = object.Add<Text>();
  auto& localized = object.Add<LocalizationText>();
  EXPECT_EQ(words.GetText(), "장미") << "the object's name is the key";
  LocalizationHelper::ChangeLanguage(Language::English);
  EXPECT_EQ(words.GetText(), "Rose");

  // A component that is switched off misses the change and catches up when it is switched on
  // again.
  object.SetActive(false);
  LocalizationHelper::ChangeLanguage(Language::Korean);
  EXPECT_EQ(words.GetText(), "Rose");
  // The glow row has no Korean value, so its English one, "wide", names the material, whose stroke
  // is 4.
  localized.fontMaterialKey = "glow";
  object.SetActive(true);
  EXPECT_EQ(words.GetText(), "장미");
  EXPECT_EQ(words.style.stroke, 4) << "the texts name the look of a language";

  // This key leaves the words alone, so they stay Korean although the language is now English.
  localized.textKey = "__NONE__";
  LocalizationHelper::ChangeLanguage(Language::English);
  EXPECT_EQ(words.GetText(), "장미");

  words.SetText("two\nlines");
  localized.Initialize();
  localized.ReloadAll();
  EXPECT_EQ(words.GetText(), "two\nlines") << "a text is its own key";
}

TEST_F(LocalizationTest, ARefusingManagerKeepsTheChangeForTheNextStart) {
  // With this manager the words on the screen do not change, but the chosen language is still
  // saved.
  LocalizationHelper::SetManager(std::make_unique<LoadOnlyLocalizationManager>());
  SceneObject& object = world.Make("rose");
  Text& words = object.Add<Text>();
  object.Add<LocalizationText>();
  words.SetText("as it was");
  LocalizationHelper::ChangeLanguage(Language::English);
  EXPECT_EQ(words.GetText(), "as it was");
  EXPECT_EQ(LoadAllLocalizationManager().GetLanguage(), Language::English);
}

TEST(Localization, TheGamesOwnTextsAreWhole) {
  World world;
  LocalizationHelper::Initialize();
  for (const Language language : {Language::English, Language::Norwegian, Language::Korean}) {
    LocalizationHelper::ChangeLanguage(language);
    // TryGetString is used because GetString would answer with the key itself and hide a missing
    // row.
    EXPECT_TRUE(LocalizationHelper::TryGetString("Continue")) << NameOf(language);
  }
}

}  // namespace
