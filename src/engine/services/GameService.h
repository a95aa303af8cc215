/*
 * Declares the interface by which the game signs in, reports and shows achievements, and hands
 * over play events in batches.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

struct GameEvent {
  std::string name;
  // A list, not a map: the order is kept, and nothing here stops a name from coming twice.
  std::vector<std::pair<std::string, std::variant<std::int64_t, double, bool, std::string>>> properties;
};

// The device's own place for achievements and play statistics.
class GameService {
 public:
  virtual ~GameService() = default;
  virtual void SignIn(std::function<void(bool ok)> onAnswer) = 0;
  virtual bool IsSignedIn() const = 0;
  virtual void ReportProgress(const std::string& achievement, double percent,
                              std::function<void(bool ok)> onAnswer) = 0;
  virtual void ShowAchievements(std::function<void(bool ok)> onClosed) = 0;
  virtual void Record(const std::vector<GameEvent>& events) = 0;
};

}  // namespace engine
