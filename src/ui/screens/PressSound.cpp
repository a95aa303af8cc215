#include "ui/screens/PressSound.h"

#include "foundation/ZDSoundHelper.h"

PressSound::PressSound() {
  if (depth++ == 0) isOmitted = false;
}

PressSound::~PressSound() {
  if (--depth == 0 && !isOmitted) ZDSoundHelper::Play("button_click");
}
