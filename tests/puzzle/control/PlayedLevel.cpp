/*
 * Lets a test play a level and look back at what happened. The constructor hooks into the puzzle
 * events and writes each as a short text into one list, which Count and IsOver then search. The
 * Begin variants end in the one that empties the list, loads and settles, and from there a test
 * alternates taps with Settle or Play, which step the inherited world frame by frame.
 */
#include "tests/puzzle/control/PlayedLevel.h"

#include <fmt/format.h>

#include "engine/data/Files.h"
#include "puzzle/control/TapRating.h"
#include "puzzle/level/LevelGameDataLoader.h"
#include "puzzle/level/LevelText.h"

PlayedLevel::PlayedLevel() {
  PuzzleCtrlEventHandler& events = PuzzleCtrlEventHandler::Current();
  // The listeners hold `this`, so the object has to stay where it was built. They take this helper
  // by copy, because it ends with the constructor.
  const auto note = [this](const std::string& event, auto value) { heard.push_back(event + std::to_string(value)); };
  // "won" comes before the bonus and "clear" after it. IsOver waits for "clear", so Settle runs
  // through the bonus.
  events.onPuzzlePrevClear.Add(ctrl, std::function([this](const ScoreInfo&) { heard.push_back("won"); }));
  events.onPuzzleClear.Add(ctrl, std::function([this](const ScoreInfo& info, int) {
                             score = info;
                             heard.push_back("clear");
                           }));
  events.onPuzzleFail.Add(ctrl, std::function([note](GameOver reason) { note("fail ", static_cast<int>(reason)); }));
  events.onRemainCount.Add(ctrl, std::function([note](int count, bool) { note("moves ", count); }));
  events.onUseItem.Add(ctrl, std::function([note](UseItem item, bool) { note("item ", static_cast<int>(item)); }));
  events.onPlaceBooster.Add(ctrl, std::function([note](std::size_t slot) { note("placed ", slot); }));
  events.onTouchCount.Add(ctrl, std::function([note](int count) { note("spent ", count); }));
  events.onCrashBlocker.Add(ctrl, std::function([note](BlockBlocker kind) { note("hit ", static_cast<int>(kind)); }));
  events.onPlayWinningStreak.Add(ctrl, std::function([this](const std::string& grade) { heard.push_back(grade); }));
}

int PlayedLevel::Count(const std::string& event) const { return static_cast<int>(std::ranges::count(heard, event)); }

void PlayedLevel::Begin(const std::string& text, const BoosterSlots& boosters, bool freeBooster, int streak) {
  // The member is searched with its quotes, so "easyRate" does not pass for "rate". Each default
  // ends in a comma and stands before the text: a lone "board" gets all four in front of it.
  const auto orElse = [&text](const char* member, const char* value) {
    return text.find(member) == std::string::npos ? fmt::format("{}: {}, ", member, value) : "";
  };
  Begin(ReadLevelText("{" + orElse("\"goals\"", "{ \"ORANGE\": 99 }") + orElse("\"touchLimit\"", "9") +
                      orElse("\"rate\"", "[1, 1, 1, 1, 1, 0]") + orElse("\"easyRate\"", "[1, 1, 1, 0, 0, 0]") + text +
                      "}"),
        boosters, freeBooster, streak);
}

void PlayedLevel::Begin(const Data::LevelGameData& data, const BoosterSlots& boosters, bool freeBooster, int streak) {
  // Emptied before loading, since loading may already report something a test wants to count.
  heard.clear();
  Load(data, boosters, freeBooster, streak);
  Settle();
}

void PlayedLevel::BeginStage(int stage, const BoosterSlots& boosters, bool freeBooster, int streak) {
  Begin(Data::LevelGameDataLoader::LoadLevelGameData(stage).value(), boosters, freeBooster, streak);
}

void PlayedLevel::Play(float seconds) {
  // The small allowance keeps rounding in the summed frame times from adding a frame.
  for (const double end = world.clock.GameSeconds() + seconds - 1e-6; world.clock.GameSeconds() < end;) StepFrame();
}

bool PlayedLevel::Settle() {
  // One frame goes first, as the board may still look at rest right after a tap.
  StepFrame();
  for (int i = 0; i < 60 * 60; ++i) {
    if (IsOver() || (!ctrl->IsTouchBlocker() && ctrl->IsStable())) return true;
    StepFrame();
  }
  return false;
}

bool PlayedLevel::TapBest() {
  // Care 1 takes the best tap.
  const auto cell = ChooseTap(*ctrl, {}, 1, chance_);
  return cell && ctrl->MLTouch(*cell);
}

std::string PlayedLevel::Picture() const {
  std::string picture;
  // Row 0 is the bottom one, so the highest is written first.
  for (int y = level.height - 1; y >= 0; --y) {
    for (int x = 0; x < level.width; ++x) {
      const Ref<BlockHandler> block = At(x, y);
      // An empty cell has to be caught before the block is read. The strings below serve as
      // tables: colour 1 gives B, colour 6 gives O, and item types from 5 up share the +.
      if (!block)
        picture += '_';
      else if (block->info.Is(BlockType::NORMAL))
        picture += "?BRPYGO"[block->info.blockColor];
      else if (block->info.Is(BlockType::ITEM))
        picture += "?|-*@+++++"[std::min(block->info.detailType, 9)];
      else
        picture += '#';
    }
    picture += '\n';
  }
  return picture;
}
