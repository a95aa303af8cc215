/*
 * Clicks the first button with exactly this label; if none has it, records a fatal failure that
 * ends Press but not the calling test.
 */
#pragma once

#include <gtest/gtest.h>

#include "debug/TweakboardElements.h"
#include "engine/draw/Text.h"

// Presses the developers' button that says so.
inline void Press(const std::string& text) {
  for (const Ref<TweakboardButton>& button : World::Current().FindAll<TweakboardButton>())
    for (const Ref<engine::Text>& label : button->Object().GetBelow<engine::Text>())
      if (label->GetText() == text) return button->TakeClick();
  FAIL() << "there is no button " << text;
}
