/*
 * Turns a button's state into two animations, a fade of the whole object and a drop of its words,
 * and starts each only when its own flag flips, so repeated calls with one state start nothing.
 */
#include "ui/screens/ButtonGraphics.h"

using engine::Control;
using engine::ControlState;

void ButtonGraphics::Show(Control& button, ControlState state, bool atOnce) {
  const float seconds = atOnce ? 0 : 0.1f;
  if (const bool isPale = state == ControlState::Disabled; isPale != isPale_) {
    isPale_ = isPale;
    FadeTo(&button.Object(), isPale ? 0.5f : 1, seconds).Unscaled();
  }
  if (const bool isSunk = state == ControlState::Pressed; isSunk != isSunk_) Sink(button, isSunk_ = isSunk, seconds);
}

void ButtonGraphics::Sink(Control& button, bool isDeep, float seconds) {
  // Gathered at the first press, while the shadows still fall as at rest; read in mid-motion, a
  // half-sunk drop would be taken for the resting one.
  if (words_.empty())
    for (const Ref<engine::Text>& text : button.Object().GetBelow<engine::Text>(true))
      if (text->style.drop > 0) words_.emplace_back(text, text->style.drop);
  for (const auto& [text, drop] : words_)
    if (text)
      engine::CountTo(text, text->style.drop, isDeep ? 0 : drop, seconds, [text = text](float now) {
        text->style.drop = now;
      }).Unscaled();
}
