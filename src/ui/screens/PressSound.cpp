/*
 * Counts the presses that stand in one another and plays one click when the outermost ends, unless
 * Omit was called meanwhile.
 */
#include "ui/screens/PressSound.h"

#include "foundation/Host.h"
#include "foundation/ZDSoundHelper.h"

namespace {
struct Press {
  int depth = 0;
  bool isOmitted = false;
};
Press& Now() { return World::Current().Own<Press>(); }
}  // namespace

PressSound::PressSound() {
  if (Now().depth++ == 0) Now().isOmitted = false;
}

PressSound::~PressSound() {
  if (--Now().depth == 0 && !Now().isOmitted) ZDSoundHelper::Play("button_click");
}

void PressSound::Omit() { Now().isOmitted = true; }
