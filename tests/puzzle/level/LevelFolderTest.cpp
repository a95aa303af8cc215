#include "puzzle/level/LevelFolder.h"

#include <gmock/gmock.h>

#include "tests/engine/data/TemporaryFolder.h"

namespace {

constexpr int levels = 6;

// Each file is known by its words.
struct Drawn : TemporaryFolder {
  Drawn() {
    for (int stage = 0; stage < levels; ++stage)
      Write(std::to_string(stage) + ".json", "level " + std::to_string(stage));
    Write("4.draft", "draft 4");
    Write("moves.json", "// Moves.\n{\"1\":35,\"4\":30}\n");
    Write("path.json", "{\"end\":5}\n");
  }
  std::string Whole(const std::string& name) const {
    std::ifstream file(*this / name);
    return {std::istreambuf_iterator<char>(file), {}};
  }
  std::vector<std::string> InOrder(const LevelFolder& folder) const {
    std::vector<std::string> texts;
    for (int stage = 0; stage < folder.Count(); ++stage) {
      const std::string text = folder.Read(stage);
      texts.push_back(text.starts_with("level") ? text : "new");
    }
    return texts;
  }
};

}  // namespace

TEST(LevelFolder, TakesAnotherOrderThoughItIsKilledAfterAnyFile) {
  struct Case {
    std::vector<int> order;
    std::vector<std::string> texts;
    const char* draft;
    const char *moves, *path;
  };
  for (const auto& [order, texts, draft, moves, path] : {
           Case{{0, 1, -1, 2, 3, 4, 5},
                {"level 0", "level 1", "new", "level 2", "level 3", "level 4", "level 5"},
                "5.draft",
                "// Moves.\n{\"1\":35,\"5\":30}\n",
                "{\"end\":6}\n"},
           {{0, 2, 3, 4, 5},
            {"level 0", "level 2", "level 3", "level 4", "level 5"},
            "3.draft",
            "// Moves.\n{\"3\":30}\n",
            "{\"end\":4}\n"},
           {{4, 1, 2, 3, 0, 5},
            {"level 4", "level 1", "level 2", "level 3", "level 0", "level 5"},
            "0.draft",
            "// Moves.\n{\"0\":30,\"1\":35}\n",
            "{\"end\":5}\n"},
       }) {
    bool isDone = false;
    for (int steps = 0; !isDone; ++steps) {
      const Drawn files;
      const LevelFolder killed(files.Path());
      killed.Plan(order);
      for (int i = 0; i < steps && !isDone; ++i) isDone = !killed.GoOn();
      const LevelFolder next(files.Path());
      EXPECT_EQ(files.InOrder(next), texts) << steps;
      EXPECT_EQ(files.Whole(draft), "draft 4");
      EXPECT_EQ(files.Whole("moves.json"), moves);
      EXPECT_EQ(files.Whole("path.json"), path);
    }
  }
}
