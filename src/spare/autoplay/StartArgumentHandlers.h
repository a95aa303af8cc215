#pragma once

#include "autoplay/counted/EnvironmentArgumentHelper.h"

// Two ways in which a program may be started: as a level editor, and for a player that learns. What happens then, a
// game says by deriving from them.

class LevelEditorEnvironmentArgumentHandler : public IEnvironmentArgumentHandler {
 public:
  bool IsValidArgument(const EnvironmentArguments& arguments) const override { return arguments.Has("LevelEditor"); }
};

class MLAgentEnvironmentArgumentHandler : public IEnvironmentArgumentHandler {
 public:
  bool IsValidArgument(const EnvironmentArguments& arguments) const override { return arguments.Has("MLAgent"); }
};
