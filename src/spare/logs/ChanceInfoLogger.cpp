/*
 * Measures how long an offer was in sight and how long the chosen thing took, and logs both in one
 * record. The constructor starts the first time, ChanceClassification ends it and starts the
 * second, and EndProcessWith fills the record according to the choice. A state of CHANCE means
 * that nothing has been chosen yet.
 */
#include "spare/logs/ChanceInfoLogger.h"

#include <utility>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Text.h"
#include "foundation/Host.h"
#include "gamelog/LogRecords.h"
#include "gamelog/MercanStage.h"

namespace CommonLog {

// Looking at an offer counts while the game is there; what was chosen may cover it, as a video does.
static double TimeInGame() { return static_cast<double>(World::Current().clock.Unscaled()) * 1e-6; }
static double Time() { return World::Current().clock.Real(); }
static std::string SecondsText(double seconds) { return engine::NumberText(seconds, "0.00"); }

ChanceInfoLogger::ChanceInfoLogger(std::string where, How how, bool isRepeat)
    : where_(std::move(where)), how_(how), isRepeat_(isRepeat), shownAt_(TimeInGame()) {}

void ChanceInfoLogger::ChanceClassification(Classification classification, const std::string& detailLocation) {
  if (isDone_) return;
  // Only the first choice fixes this time; a later one replaces the kind and place and starts the
  // holding time anew.
  if (state_ == Classification::CHANCE) chanceTime_ = SecondsText(TimeInGame() - shownAt_);
  state_ = classification;
  detailLocation_ = detailLocation;
  chosenAt_ = Time();
}

void ChanceInfoLogger::EndProcessWith(const std::string& userCondition) {
  // Marked as done before the return below, so a repeated offer without a choice is closed as
  // well.
  if (std::exchange(isDone_, true)) return;
  const bool isChosen = state_ != Classification::CHANCE;
  if (!isChosen && isRepeat_) return;

  ChanceRecord record{.classification = LowerName(state_), .status = "fail", .customContent = CustomContent};
  record.stageName = MercanStage::StageName();
  if (state_ != Classification::INTERSTITIAL) {
    record.how = LowerName(how_);
    record.where = where_;
    record.detailLocation = detailLocation_;
    record.chanceTime = isChosen ? chanceTime_ : SecondsText(TimeInGame() - shownAt_);
  }
  if (isChosen) {
    // The status stays "fail" for every other text, and also when nothing was chosen.
    if (userCondition == "success") record.status = userCondition;
    record.holdingTime = SecondsText(Time() - chosenAt_);
  }
  if (state_ == Classification::IAP || state_ == Classification::INTERSTITIAL) record.userCondition = userCondition;
  AnalyticsHelper::LogEvent(record);
}

}  // namespace CommonLog
