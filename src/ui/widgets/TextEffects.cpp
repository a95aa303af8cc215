/*
 * Three effects on a text. ArchText and WaveText leave the words alone and write a pose for each
 * laid-out letter, the arch when the words change and the wave at every tick. TextSplitter instead
 * builds a row of objects with one letter each and hides the original.
 */
#include "ui/widgets/TextEffects.h"

#include <cmath>
#include <numbers>

#include "engine/data/Reading.h"
#include "engine/draw/TextLayout.h"
#include "engine/ui/LayoutBox.h"
#include "foundation/Guard.h"

using engine::LetterPose;
using engine::PlacedLetter;

static const engine::TextLayout& LayoutOf(const engine::Text& text) {
  const Vec2 size = text.Object().HasRect() ? text.Object().GetRect().Size() : Vec2{};
  return text.LayoutFor(size.x, size.y);
}

// Turns counterclockwise where y points up: (1, 0) by 90 degrees becomes (0, 1).
static Vec2 Turned(Vec2 way, float degrees) {
  const float angle = degrees * std::numbers::pi_v<float> / 180, sine = std::sin(angle), cosine = std::cos(angle);
  return {way.x * cosine - way.y * sine, way.x * sine + way.y * cosine};
}

// ---- ArchText ----

void ArchText::LateTick() {
  const Ref<engine::Text> text = Object().Get<engine::Text>();
  if (!text || text->GetText() == arranged_) return;
  arranged_ = text->GetText();
  ArrangeText(*text);
}

// Each letter turns round a point between itself and the middle of the line.
void ArchText::ArrangeText(engine::Text& text) {
  const engine::TextLayout& layout = LayoutOf(text);
  const std::vector<PlacedLetter>& letters = layout.letters;
  text.poses.clear();
  // One letter would make steps zero, and the division below needs it above that.
  if (letters.size() < 2) return;
  const float first = letters.front().pen.x, steps = static_cast<float>(letters.size() - 1);
  const float wide = (letters.back().pen.x - first) / steps;
  // Five letters 20 apart from 0 take up 100, and this gives 50, half a step past the middle of
  // the pens.
  const Vec2 middle{first + wide * (steps + 1) / 2, letters.front().pen.y + layout.size / 3};
  for (std::size_t i = 0; i < letters.size(); ++i) {
    const Vec2 pen = letters[i].pen, pivot = (middle + Vec2{pen.x + wide / 2, middle.y}) / 2;
    // Falls evenly from maxAngle to its negative: with 20 and five letters, 20, 10, 0, -10, -20.
    const float angle = maxAngle * (1 - 2 * static_cast<float>(i) / steps);
    // The shift carries the pen to where a turn round the pivot would bring it.
    text.poses.push_back({.shift = pivot + Turned(pen - pivot, angle) - pen, .turn = angle});
  }
}

// ---- WaveText ----

void WaveText::LateTick() {
  const Ref<engine::Text> text = Object().Get<engine::Text>();
  if (!text) return;
  seconds_ += World::Current().clock.Delta();
  const std::vector<PlacedLetter>& letters = LayoutOf(*text).letters;
  // Starting from empty poses puts letters back to rest once their hop is over.
  text->poses.assign(letters.size(), {});
  std::vector<std::size_t> hopping;
  // Spaces are left out, so the wave does not pause at them.
  for (std::size_t i = 0; i < letters.size(); ++i)
    if (letters[i].letter != U' ' && static_cast<int>(i) >= startIndex && static_cast<int>(i) <= endIndex)
      hopping.push_back(i);
  // Five letters at 0.1 with a bounceInterval of 0.5 repeat every second.
  const float pass = static_cast<float>(hopping.size()) * charInterval + bounceInterval;
  const float now = std::fmod(std::max(seconds_ - startDelay, 0.f), pass);
  for (std::size_t i = 0; i < hopping.size(); ++i) {
    // Letter i starts after i + 1 intervals and rises and falls along half a sine, which takes pi
    // / bounceSpeed seconds.
    const float phase = (now - static_cast<float>(i + 1) * charInterval) * bounceSpeed;
    if (phase > 0 && phase < std::numbers::pi_v<float>)
      text->poses[hopping[i]].shift.y = bounceHeight * std::sin(phase);
  }
}

// ---- TextSplitter ----

Ref<SceneObject> TextSplitter::Split() try {
  SceneObject& original = originalText->Object();
  SceneObject& root = World::Current().Make("SplitRoot");
  root.SetParent(original.Parent(), SceneObject::Keep::Local);
  root.MakeRect();
  root.Add<engine::LayoutBox>().rules.flow = engine::Flow::Row;
  const std::string& words = originalText->GetText();
  for (std::size_t from = 0, size; from < words.size(); from += size) {
    // Steps by whole letters, so the bytes of one UTF-8 character stay together.
    size = engine::NextLetter(words, from) - from;
    const std::string character = words.substr(from, size);
    SceneObject& object = World::Current().Make("Char_" + character, &root);
    object.MakeRect();
    object.Add<engine::LayoutBox>();
    auto& text = object.Add<engine::Text>();
    text.style = originalText->style;
    text.SetText(character);
  }
  engine::Layout::Run(root);
  root.SetWorldPosition(original.WorldPosition());
  root.SetSiblingIndex(original.SiblingIndex());
  // Hidden last, so an exception on the way leaves the original visible.
  original.SetActive(false);
  return &root;
}
FAILS_WITH({})
