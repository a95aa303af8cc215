#include "play/popups/LoseList.h"

#include <array>

#include "puzzle/level/Root.h"
#include "session/Director.h"
#include "ui/widgets/AnimationHelpers.h"

const char* StreakClip(int carrotLevel) {
  static constexpr std::array clips{"bronze_idle", "silver_idle", "gold_idle"};
  return clips.at(static_cast<std::size_t>(carrotLevel - 1));
}

void LoseList::Show() {
  const Data::GameDataRecord& game = Root::Data().gamedata.record();
  const bool isStreakAtStake = game.carrotLevel > 0 && (Director::Instance().IsChampionsLeague || game.isLastLevelPlay);
  winningStreakIcon->Object().SetActive(isStreakAtStake);
  if (isStreakAtStake) winningStreakIcon->Play(StreakClip(game.carrotLevel));
}
