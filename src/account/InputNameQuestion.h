#pragma once

#include <string>

#include "engine/core/Coroutine.h"

enum class USER_JOIN_STATUS : int { SUCCESS, FAIL };
template <>
struct engine::FailureOf<USER_JOIN_STATUS> {
  static USER_JOIN_STATUS Value() { return USER_JOIN_STATUS::FAIL; }
};

// Asks for the name that other players see, and tells whether there is one now.
struct InputNameQuestion {
  using Answer = USER_JOIN_STATUS;
  const char* screen = "InputNamePopup";
  std::string mode = "Create";  // to join a team; "Race" to join one, "Change" for another name
  bool hasCloseButton = true;
};
