#pragma once

#include <string>
#include <vector>

#include "puzzle/unseen/UnseenLevel.h"
#include "tests/Assets.h"

struct OpenedDrawings {
  OpenedDrawings() { OpenDrawings(); }
};

// One that tests draw, and that notes what happens.
class PlayedLevel : OpenedDrawings, public UnseenLevel {
 public:
  PlayedLevel();

  // What the play screen would have heard: "clear", "fail 0", "moves 12", "item 1", "spent 3", "hit 34" ...
  std::vector<std::string> heard;
  int Count(const std::string& event) const;
  bool IsOver() const { return Count("clear") + Count("fail 0") + Count("fail 2") > 0; }
  ScoreInfo score;

  // Begins a level, drawn as in assets/levels, and runs until the first tap would count. Without goals of its own it
  // wants more than it can have.
  void Begin(const std::string& text, const BoosterSlots& boosters = {}, bool freeBooster = false, int streak = 0);
  void Begin(const Data::LevelGameData& data, const BoosterSlots& boosters = {}, bool freeBooster = false,
             int streak = 0);
  // The game's own, by its index.
  void BeginStage(int stage, const BoosterSlots& boosters = {}, bool freeBooster = false, int streak = 0);

  void Play(float seconds);
  // Until taps are free and nothing moves, or the level is over. False when that takes longer than a minute.
  bool Settle();

  Ref<BlockHandler> At(int x, int y) const { return ctrl->grid->Blocks()[{x, y}]; }
  void Tap(int x, int y) { ctrl->TouchDownBlock(At(x, y)); }
  // The automatic player's choice. False when there is none.
  bool TapBest();
  // The board as it is drawn in levels: colours by their letter, specials as - | * @, others as #, nothing as _.
  std::string Picture() const;

 private:
  engine::Random chance_;
};
