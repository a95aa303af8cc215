/*
 * Writes small string tables into a temporary folder, opens it for the resources and asks Locale
 * for texts in the language the device reports. Say does this in a world of its own for one
 * question; the second test keeps one world and also loads a table by name.
 */
#include "spare/records/Locale.h"

#include <gmock/gmock.h>

#include "engine/core/World.h"
#include "engine/data/Resources.h"
#include "engine/device/Device.h"
#include "tests/engine/data/TemporaryFolder.h"

namespace {

struct LocaleTest : testing::Test {
  LocaleTest() {
    folder.Write("platformCommonText.csv",
                 "Locale,hello,bye\nEN,Hello,Bye\nNO,Hei,\"Ha det,\\nbra\"\n\nDE,Hallo,Ade\n");
    folder.Write("StringTable.csv", "Locale,rose,lily\nEN,Rose,Lily\nSE,Ros");
    engine::Resources::Open(folder.Path());
  }
  // This runs before the member folder is destroyed, so the resources never point at a deleted
  // folder.
  ~LocaleTest() override { engine::Resources::Open("assets"); }

  std::string Say(const std::string& language, const std::string& key) {
    engine::World world;
    engine::Device::Current().facts.language = language;
    return Locale::GetString(key);
  }
  TemporaryFolder folder;
};

TEST_F(LocaleTest, SpeaksTheDevicesLanguage) {
  EXPECT_EQ(Say("nb", "bye"), "Ha det,\nbra");
  // No line is meant for Finnish, so English serves; an unknown key comes back as its own text.
  EXPECT_EQ(Say("fi", "hello"), "Hello");
  EXPECT_EQ(Say("fi", "tulip"), "tulip");
  EXPECT_EQ(Say("de", "hello"), "Hei") << "an empty line ends a table, and its last line serves";
  EXPECT_EQ(Say("sv", "rose"), "Ros");
  EXPECT_EQ(Say("sv", "lily"), "lily") << "the line is too short";
}

TEST_F(LocaleTest, OneTextInFiveLanguages) {
  engine::World world;
  engine::Device::Current().facts.language = "da";
  EXPECT_EQ(Locale::Name(), "DK");
  LocaleString garden;
  garden.SetAll("Garden");
  // Set comes after SetAll and changes DK alone, so DE still reads "Garden".
  garden.Set(LocaleType::DK, "Have");
  EXPECT_EQ(garden.ToString(), "Have");
  EXPECT_EQ(garden.DE, "Garden");
  folder.Write("more.csv", "Locale,moon\nDK,Måne\n");
  // The table was written after the fixture opened the folder, so it is opened again before
  // loading.
  engine::Resources::Open(folder.Path());
  EXPECT_TRUE(Locale::LoadStringTable("more"));
  EXPECT_EQ(Locale::GetString("moon"), "Måne");
  EXPECT_FALSE(Locale::LoadStringTable("none"));
}

}  // namespace
