/*
 * Whenever the world's touches run, it compares whether a field is in use with whether the sheet
 * exists, and makes or destroys the sheet if they differ.
 */
#include "engine/app/KeyboardSheet.h"

#include "engine/app/PaperCard.h"
#include "engine/controls/Input.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/draw/Canvas.h"

namespace engine {

static constexpr float height = 500;

KeyboardSheet::KeyboardSheet() {
  World::Current().touches.Add([this] { BeginFrame(); });
}

void KeyboardSheet::BeginFrame() {
  const bool isTyping = Input::Current().IsTyping();
  if (isTyping == bool(sheet_)) return;
  float& covered = Device::Current().facts.keyboardHeight;
  covered = 0;
  if (!isTyping) return World::Current().Destroy(*sheet_);
  sheet_ = &PaperCard::MakeStrip("Keyboard", 3, "Here stands a phone's keyboard.", height);
  // The height is in the canvas's units, the device's fact in pixels.
  covered = height * sheet_->Get<Canvas>()->UnitPixels();
}

}  // namespace engine
