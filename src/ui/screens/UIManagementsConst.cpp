/*
 * Turns a fixed length of finger travel into pixels by the density of the current device.
 */
#include "ui/screens/UIManagementsConst.h"

#include "engine/device/Device.h"

int UIManagementsConst::DragThreshold() {
  constexpr float centimetres = 0.25f, perInch = 2.54f;
  // A density of 160 gives 40 / 2.54 = 15.7, cut to 15.
  return static_cast<int>(centimetres * engine::Device::Current().facts.density / perInch);
}
