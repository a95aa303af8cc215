// What is told of an attempt to those who count how levels are played.

#include <fmt/format.h>

#include <limits>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/EnumName.h"
#include "engine/data/Text.h"
#include "gamelog/LogHelper.h"
#include "gamelog/LogRecords.h"
#include "play/Attempt.h"
#include "player/Root.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/level/BoardNames.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

namespace {

constexpr int anyLevel = std::numeric_limits<int>::max();

// Goals hold their kinds as plain numbers, so the caller names the enum to read them with.
template <class Kind>
std::string NameOf(int kind) {
  return engine::NameOf(static_cast<Kind>(kind));
}

// Empty for a goal without a name.
std::string KindName(const MissionInfo& goal) {
  // Has to be asked before the switch: the type of a layer goal is a LayerType and would be
  // misread as a BlockType.
  if (goal.missionType == MissionType::LAYER) return NameOf<LayerType>(goal.type);
  switch (BlockType(goal.type)) {
    case BlockType::NORMAL: return NameOf<BlockColor>(goal.blockColor);
    case BlockType::ITEM: return NameOf<BlockItem>(goal.detailType);
    case BlockType::SINKER: return NameOf<BlockSinker>(goal.detailType);
    case BlockType::BLOCKER: return NameOf<BlockBlocker>(goal.detailType);
    default: return {};
  }
}

// The whole percents of a part; none of nothing.
int Percent(int part, int whole) {
  // Divided as floats, since whole numbers would give 0 for any part below the whole. The cast
  // cuts off the fraction: 2 of 3 is 66.
  return whole == 0 ? 0 : static_cast<int>(static_cast<float>(part) / static_cast<float>(whole) * 100);
}

}  // namespace

void Attempt::QelvoStart() {
  AnalyticsHelper::StartStageEvent(QelvoLogEvent::Log(Root::Data().currentLevel), anyLevel);
}

void Attempt::QelvoEndWon(const ScoreInfo& scoreInfo, int touchCount) {
  const Data::LevelData& level = level_->Level();
  const std::string name = QelvoLogEvent::Log(level);
  AnalyticsHelper::EndStageEvent(true, scoreInfo.star, 0, anyLevel);
  AnalyticsHelper::LogEvent("CurrentCoin", name, Wallet::GetItemCount(Item::Coins));
  // Fewer touches give a higher value: 10 of 20 is 101 - 50 = 51, and using the whole limit gives
  // 1. Wins within the limit therefore stay above zero, where losses never come.
  AnalyticsHelper::LogEvent("LevelQuality", name, 1, 101 - Percent(touchCount, level.touchLimit),
                            fmt::format("GainMove:{}|UseMove:{}|Retry:{}", level.touchLimit, touchCount, retryCount));
  WriteClearInfoCustomLog(GameOver::CLEAR, scoreInfo);
}

void Attempt::QelvoEndLost(GameOver why) {
  const Data::LevelData& level = level_->Level();
  const std::string name = QelvoLogEvent::Log(level);
  Data::Tutorial& tutorial = Root::Data().tutorialdata;
  // Lose has already taken the life, so losing the last one reads as 0 here. Clearing the flag
  // keeps the event from being sent again.
  if (Wallet::GetItemCount(Item::Lives) == 0 && tutorial.record().isFirstHeartZero) {
    AnalyticsHelper::LogEvent("HeartZero", name);
    tutorial.Change()->isFirstHeartZero = false;
  }
  std::string text = fmt::format("FailType:{}|Retry:{}", engine::NameOf(why), retryCount);
  int required = 0, remaining = 0;
  for (const auto& [goal, left] : level_->Goals().list) {
    // A goal without a name is missing from the text but still counts in the two sums.
    if (const std::string kind = KindName(goal); !kind.empty()) text += fmt::format("|{}:{}", kind, left);
    required += goal.missionCount;
    remaining += left;
  }
  // A loss runs from -101 with nothing done to -1 with everything done: 5 of 20 gives 25 - 101 =
  // -76. NOTOUCHBLOCK sends no such event, but the stage is still ended and the clear record
  // written below.
  if (why != GameOver::NOTOUCHBLOCK)
    AnalyticsHelper::LogEvent("LevelQuality", name, why == GameOver::EXITGAME ? -1 : 0,
                              Percent(required - remaining, required) - 101, text);
  AnalyticsHelper::EndStageEvent(false, -1, 0, anyLevel);
  // The empty score is never read, because stars and score are taken from it only for a win.
  WriteClearInfoCustomLog(why, {});
}

void Attempt::WriteClearInfoCustomLog(GameOver how, const ScoreInfo& scoreInfo) const {
  const Data::LevelData& level = level_->Level();
  const Data::LevelRecord& record = Root::Data().CurrentEntry().record();
  const bool isWon = how == GameOver::CLEAR;

  // Each named goal becomes kind, required count and missing count, with a slash between goals, as
  // in "kind_10_4/kind_8_0".
  std::string missions;
  for (const auto& [goal, missing] : level_->Goals().list)
    if (const std::string kind = KindName(goal); !kind.empty())
      missions += fmt::format("{}{}_{}_{}", missions.empty() ? "" : "/", kind, goal.missionCount, missing);

  // A video brings three moves, any other continue five.
  const int gained = 5 * retryCount - (isRewardContinue ? 2 : 0);
  // With a limit of 20 and two continues, one of them by video, gained is 10 - 2 = 8; after 25
  // touches 3 moves are left.
  const int left = level.touchLimit + gained - level_->totalTouchCount;
  // A win is measured by the moves left and a loss by the work left. The record gets 1 less this:
  // 3 of 20 moves left gives 0.85. The lower bound of 1 keeps a limit of 0 from dividing by zero.
  const float ratio = isWon ? static_cast<float>(left) / static_cast<float>(std::max(level.touchLimit, 1)) : PartLeft();

  // Finish and Lose come here before they raise OnAttemptEnded, so the star and fail counts are
  // read before any listener of that event can change the record.
  LogHelper::CustomClearInfoLog(
      {.clearNumber = isWon                       ? "1"
                      : how == GameOver::EXITGAME ? "-1"
                                                  : "0",
       .stars = fmt::format("{}_{}", record.starCount, isWon ? scoreInfo.star : 0),
       .narrowness = engine::NumberText(1 - ratio),
       .moves = fmt::format("{}_{}_{}_{}", level.touchLimit, gained, level_->totalTouchCount, left),
       .missions = missions,
       .continueCount = std::to_string(retryCount),
       .failure = isWon                         ? ""
                  : how == GameOver::TOUCHLIMIT ? "use_all_moves"
                                                : "etc",
       .score = isWon ? std::to_string(scoreInfo.score) : "",
       .difficulty = record.failCount < level.dynamicRate ? "Normal" : "Easy"});
}
