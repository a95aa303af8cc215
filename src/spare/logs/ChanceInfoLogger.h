#pragma once

#include <boost/describe.hpp>
#include <string>

namespace CommonLog {

// Follows one chance to offer the player something, from its first sight to the player's decision, and tells of it
// once.
class ChanceInfoLogger {
 public:
  enum class Classification : int { REWARD, INTERSTITIAL, IAP, CHANCE, USECOIN };
  BOOST_DESCRIBE_NESTED_ENUM(Classification, REWARD, INTERSTITIAL, IAP, CHANCE, USECOIN)
  enum class How : int { NONE, START_EXPOSURE, EVENT_EXPOSURE, LACK_OF_COIN, ICON_TOUCH };
  BOOST_DESCRIBE_NESTED_ENUM(How, NONE, START_EXPOSURE, EVENT_EXPOSURE, LACK_OF_COIN, ICON_TOUCH)

  // One that was shown before is not worth telling of when the player takes nothing.
  ChanceInfoLogger(std::string where, How how, bool isRepeat);
  // The player has chosen this.
  void ChanceClassification(Classification classification, const std::string& detailLocation);
  // "success", or why not.
  void EndProcessWith(const std::string& userCondition);

  std::string CustomContent;

 private:
  std::string where_;
  How how_;
  bool isRepeat_, isDone_ = false;
  Classification state_ = Classification::CHANCE;
  std::string detailLocation_, chanceTime_;
  double shownAt_, chosenAt_ = 0;
};

}  // namespace CommonLog
