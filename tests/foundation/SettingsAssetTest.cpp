/*
 * Loads settings and texts from a temporary resource folder and checks what missing, damaged and
 * changed files lead to. Files are written first and the folder is then opened again, so that
 * Resources takes notice of them. Settings are also saved and laid over an existing object, and a
 * text is loaded by callback over several steps.
 */
#include "foundation/SettingsAsset.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/data/Codecs.h"
#include "foundation/ResourcesWrapper.h"

namespace {

struct Tuning : BidirectionalScriptableBase<Tuning> {
  static constexpr std::string_view assetPath = "Tuning";
  int speed = 1, size = 2;
  // Not among the described members, so it is neither saved nor loaded; it only counts the
  // initializations.
  int reads = 0;
  void OnInitialize() { ++reads; }
  BOOST_DESCRIBE_CLASS(Tuning, (), (speed, size), (), ())
};

class SettingsAssetTest : public testing::Test {
 protected:
  SettingsAssetTest() {
    std::filesystem::create_directories(folder);
    engine::Resources::Open(folder);
  }
  ~SettingsAssetTest() override {
    // Resources goes back to the usual folder before the temporary one is removed, so it does not
    // point at a folder that is gone.
    engine::Resources::Open("assets");
    std::filesystem::remove_all(folder);
  }
  World world;
  const std::string folder = std::filesystem::temp_directory_path() / engine::NewGuid();
};

TEST_F(SettingsAssetTest, IsReadOnceAndSavedOverItsAsset) {
  // The failed access must not stick: once the file exists and the folder is opened again,
  // Instance succeeds.
  EXPECT_THROW(Tuning::Instance(), MissingObject);
  engine::Files::Write(folder + "/Tuning.asset", "// How fast.\n{ \"is\": \"Tuning\", \"speed\": 5 }");
  engine::Resources::Open(folder);
  Tuning& tuning = Tuning::Instance();
  EXPECT_EQ(Tuning::Instance().reads, 1);
  EXPECT_EQ(tuning.speed, 5);
  tuning.size = 7;
  EXPECT_TRUE(tuning.Save());
  // Saving keeps the comment and the "is" entry of the asset and adds size, which the file did not
  // have.
  EXPECT_EQ(engine::Files::Read(Tuning::ExternalPath()),
            "// How fast.\n{\n  \"is\": \"Tuning\",\n  \"speed\": 5,\n  \"size\": 7\n}\n");

  Tuning other;
  EXPECT_TRUE(Tuning::LoadAndOverwrite(Tuning::ExternalPath(), other));
  EXPECT_EQ(other.size, 7);
  // Names only speed, so other keeps the size of 7 from the load before.
  engine::Files::Write(Tuning::ExternalPath(), R"({ "speed": 9 })");
  EXPECT_TRUE(Tuning::LoadAndOverwrite(Tuning::ExternalPath(), other));
  EXPECT_EQ(other.size, 7);
  EXPECT_EQ(other.speed, 9);
  EXPECT_FALSE(Tuning::LoadAndOverwrite("missing", other));
}

TEST_F(SettingsAssetTest, ATextMayBeMissingOrDamaged) {
  const JsonTextAssetLoader<std::vector<int>> loader("numbers", {7});
  std::vector<int> numbers;
  EXPECT_FALSE(loader.TryLoad(numbers));
  // A failed load still fills the list with the default given to the loader.
  EXPECT_EQ(numbers, std::vector{7});
  engine::Files::Write(folder + "/numbers.json", "[1, 2");
  engine::Resources::Open(folder);
  EXPECT_FALSE(loader.TryLoad(numbers));
  engine::Files::Write(folder + "/numbers.json", "[1, 2]");
  engine::Resources::Open(folder);
  EXPECT_TRUE(loader.TryLoad(numbers));
  EXPECT_EQ(numbers, (std::vector{1, 2}));
}

TEST_F(SettingsAssetTest, LoadingByCallbackTellsItsProgress) {
  engine::Files::Write(folder + "/words.txt", "hello");
  engine::Resources::Open(folder);
  std::string events;
  const auto load = [&] {
    return ResourcesWrapper::LoadAsync<engine::TextAsset>(
        "words", [&](const engine::Asset<engine::TextAsset>& words) { events += words->text; },
        [&](float progress) { events += progress < 1 ? '0' : '1'; });
  };
  EXPECT_TRUE(load());
  for (int i = 0; i < 4; ++i) world.Step(0.1);
  // Two progress calls below 1, one at 1, and then the text. The second load finds the text in
  // memory, so it returns false and adds only "hello", without any progress.
  EXPECT_EQ(events, "001hello");
  EXPECT_FALSE(load());  // in memory: at once
  EXPECT_EQ(events, "001hellohello");
}

}  // namespace
