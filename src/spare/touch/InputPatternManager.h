#pragma once

#include <functional>
#include <map>
#include <string>

#include "foundation/SingletonBehaviour.h"

// Knows patterns that a finger draws through nine points of the screen. They are numbered as on a keypad: 1, 2, 3
// below, 7, 8, 9 above; "159" goes from the lower left to the upper right.
class InputPatternManager : public SingletonBehaviour<InputPatternManager> {
 public:
  // Called when the finger lifts on the last point. False for no pattern at all, and when somebody else has it.
  static bool RegisterPattern(const std::string& pattern, std::function<void()> callback) {
    return !pattern.empty() && Instance()->map_.try_emplace(pattern, std::move(callback)).second;
  }
  // For whoever registered it.
  static void UnRegisterPattern(const std::string& pattern) { Instance()->map_.erase(pattern); }

  void Init() override;

 private:
  void OnDown(Vec2 place);
  void OnDrag(Vec2 place);
  void OnUp(Vec2 place);

  std::map<std::string, std::function<void()>> map_;
  std::string pattern_;  // that is being drawn
};
