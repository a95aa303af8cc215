/*
 * Fills a cell with the look, title and opening level of an event.
 */
#include "lobby/EventToCome.h"

#include <fmt/format.h>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "events/LiveEvent.h"

void EventToCome::Show(const LiveEvent& event) {
  const LiveEvent::Sign sign = event.GetSign();
  const LiveEvent::Opening opening = event.Opens();
  // A sign without a drawing of its own falls back on the sprite named like the sign.
  drawing->SetSprite(sign.drawing.empty() ? event.names.sign : sign.drawing);
  front->SetSprite(sign.front);
  title->SetText(opening.title);
  level->SetText(fmt::format("Level {}", opening.level));
}
