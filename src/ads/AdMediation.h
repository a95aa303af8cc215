#pragma once

#include <functional>
#include <string>
#include <vector>

#include "ads/AdConfiguration.h"
#include "engine/services/AdService.h"
#include "foundation/Host.h"

namespace promotion {

// The gate to the ad network. It starts once the player's consent allows requests and the age is known, so that nothing
// is asked for before the network knows whom to spare.
class AdMediation {
 public:
  using LivesLong = void;

  // False while consent is missing; later calls try again.
  bool TryInitialize();
  // At once, or when the network has started. `onRefused` in its place if the player does not allow it.
  void DoWithInitSafety(std::function<void()> action, std::function<void()> onRefused);

  // What a request says of the player.
  static engine::AdRequest Request(engine::AdKind kind, const std::string& unit);

 private:
  Task<> InitializeAsync();
  void Answer();

  enum class State { Idle, Starting, Started } state_ = State::Idle;
  std::vector<std::function<void()>> waiting_;
};

}  // namespace promotion
