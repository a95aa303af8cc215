#pragma once

#include <optional>
#include <string>
#include <vector>

#include "foundation/Host.h"
#include "foundation/PlayerPrefs.h"

namespace analytics {

// How long after the installation a counter has something to tell.
enum class ActionEventType : int {
  INST,   // for 24 hours
  DAILY,  // always; it begins anew each day
  D7,     // until the seventh midnight after the one before
  D10,    // the tenth
  LT      // always
};

// What a counter tells of when one rise passes several thresholds.
enum class ThresholdReach : int { Each, Highest, OnlyExact };

// One row of the table of counters.
struct ActionEventRule {
  std::string key;
  // Another counter: once that reaches a boundary, this one goes from 0 to 1, and tells so.
  std::string watches = {};
  // Rising. Without any, each rise is told of by the key alone.
  std::vector<int> thresholds = {};
  ActionEventType type = ActionEventType::LT;
  // The event log and the cloud hear of each rise too.
  bool tellsChange = true;
  ThresholdReach reach = ThresholdReach::Each;
};

// A number that only rises, kept for as long as the game is installed. It tells of each threshold once.
class ActionEvent {
 public:
  explicit ActionEvent(ActionEventRule rule);

  const ActionEventRule& Rule() const { return rule_; }
  int Value() const { return value_.Get(); }
  void SetValue(int value);
  // Thresholds that were told of stay so.
  void Reset() { value_.Set(0); }
  // Before anything is told of the rise.
  Event<int> OnChangeValue;

  // From now on this one hears of each rise of the counter that it watches.
  void Watch(ActionEvent& related);
  // The boundary as it is set from afar; without one it is the lowest threshold of the other counter.
  std::optional<int> cv30BoundaryValue;

 private:
  bool IsTimeout() const;
  void CheckAndSend();
  void SendThreshold(int threshold);

  ActionEventRule rule_;
  IntPlayerPrefs value_;
  IntPlayerPrefs sendValue_;  // the last threshold that was told of
};

}  // namespace analytics
