#include "engine/draw/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/draw/Letters.h"
#include "engine/draw/Painter.h"
#include "engine/draw/TextLayout.h"

namespace engine {

static constexpr float smallest = 0.3f, shrinkStep = 0.94f;

namespace {

struct Sign {
  char32_t letter = 0;
  const Sprite* sprite = nullptr;
  int color = -1;  // index of one set by markup
};

Color ReadColor(std::string_view text) {
  std::uint32_t rgb = 0xFFFFFF;
  if (text.starts_with('#')) std::from_chars(text.data() + 1, text.data() + text.size(), rgb, 16);
  return Color::Hex(rgb);
}

std::vector<Sign> ReadSigns(std::string_view text, bool hasMarkup, std::vector<Color>& colors) {
  std::vector<Sign> signs;
  int color = -1;
  const auto addPlain = [&](std::string_view plain) {
    for (const char32_t letter : Decode(plain)) signs.push_back({.letter = letter, .color = color});
  };
  while (hasMarkup) {
    const std::size_t open = text.find('<'), close = text.find('>', open);
    if (open == std::string_view::npos || close == std::string_view::npos) break;
    const std::string_view tag = text.substr(open + 1, close - open - 1);
    addPlain(text.substr(0, open));
    if (tag.starts_with("color=")) {
      color = static_cast<int>(colors.size());
      colors.push_back(ReadColor(tag.substr(6)));
    } else if (tag == "/color") {
      color = -1;
    } else if (tag.starts_with("sprite=")) {
      signs.push_back({.sprite = Sprites::Find(tag.substr(7))});
    } else {
      addPlain(text.substr(open, close - open + 1));
    }
    text.remove_prefix(close + 1);
  }
  addPlain(text);
  return signs;
}

float WidthOf(const Sign& sign, int font) {
  if (sign.sprite) return sign.sprite->size.x / sign.sprite->size.y;
  return sign.letter ? Letters::Advance(sign.letter, font) : 0;
}

struct Line {
  std::size_t from, to;
  float width = 0;  // in shares of the size
};

// Breaks at line breaks, and at the last blank that fits. A word that is too long for a line is broken within.
std::vector<Line> Break(const std::vector<Sign>& signs, float room, int font) {
  std::vector<Line> lines;
  Line line{0, 0};
  std::size_t blank = std::string::npos;
  float widthAtBlank = 0;
  for (std::size_t i = 0; i < signs.size(); ++i) {
    const char32_t letter = signs[i].letter;
    if (letter == U'\n') {
      line.to = i;
      lines.push_back(line);
      line = {i + 1, i + 1};
      blank = std::string::npos;
      continue;
    }
    const float before = line.width;
    if (i > line.from) line.width += Letters::Kerning(signs[i - 1].letter, letter, font);
    line.width += WidthOf(signs[i], font);
    if (letter == U' ') {
      blank = i;
      widthAtBlank = before;
      continue;
    }
    if (room <= 0 || line.width <= room || i == line.from) continue;
    if (blank != std::string::npos) {
      lines.push_back({line.from, blank, widthAtBlank});
      i = blank;
    } else {
      lines.push_back({line.from, i, before});
      --i;
    }
    line = {i + 1, i + 1};
    blank = std::string::npos;
  }
  line.to = signs.size();
  lines.push_back(line);
  return lines;
}

}  // namespace

TextLayout TextLayout::Of(std::string_view text, const Text& how, float width, float height) {
  TextLayout layout;
  if (text.empty()) return layout;
  const std::vector<Sign> signs = ReadSigns(text, how.hasMarkup, layout.colors_);
  const float border = how.style.stroke;
  const int font = how.style.font;
  const float roomX = width > 0 ? std::max(width - 2 * border, 1.0f) : 0;
  std::vector<Line> lines;
  float size = how.style.size, widest = 0;
  for (;; size *= shrinkStep) {
    lines = Break(signs, how.wraps ? roomX / size : 0, font);
    widest = 0;
    for (const Line& line : lines) widest = std::max(widest, line.width);
    const bool isTooWide = roomX > 0 && widest * size > roomX + 0.01f;
    const bool isTooHigh =
        height > 0 && static_cast<float>(lines.size()) * Letters::LineHeight(font) * size > height + 0.5f;
    const bool areTooMany = how.lines > 0 && static_cast<int>(lines.size()) > how.lines;
    // A word that was broken shrinks instead, as far as it can.
    const bool isBroken = std::any_of(lines.begin(), lines.end() - 1, [&](const Line& line) {
      return line.to < signs.size() && signs[line.to].letter != U' ' && signs[line.to].letter != U'\n';
    });
    if ((!isTooWide && !isTooHigh && !areTooMany && !isBroken) || size * shrinkStep < how.style.size * smallest) break;
  }

  const float lineHeight = Letters::LineHeight(font) * size;
  layout.size = size;
  layout.lines = static_cast<int>(lines.size());
  layout.room = {widest * size + 2 * border, lineHeight * static_cast<float>(lines.size())};
  const float boxWidth = width > 0 ? width : layout.room.x, boxHeight = height > 0 ? height : layout.room.y;
  const float spare = boxHeight - layout.room.y;
  float top = boxHeight - (how.place == TextPlace::Top ? 0 : how.place == TextPlace::Bottom ? spare : spare / 2);
  for (const Line& line : lines) {
    const float free = boxWidth - line.width * size;
    float x = how.align == TextAlign::Left ? border : how.align == TextAlign::Right ? free - border : free / 2;
    for (std::size_t i = line.from; i < line.to; ++i) {
      const Sign& sign = signs[i];
      if (i > line.from) x += Letters::Kerning(signs[i - 1].letter, sign.letter, font) * size;
      layout.letters.push_back(
          {.letter = sign.letter, .sprite = sign.sprite, .pen = {x, top - Letters::Ascent(font) * size}});
      if (sign.color >= 0) layout.letters.back().color = &layout.colors_[static_cast<std::size_t>(sign.color)];
      x += WidthOf(sign, font) * size;
    }
    top -= lineHeight;
  }
  return layout;
}

void Text::SetText(std::string text) {
  if (text == text_) return;
  text_ = std::move(text);
  Rect::NoteChange();
}

Vec2 Text::PreferredSize(float width) const {
  if (text_.empty()) return {};
  const Vec2 room = TextLayout::Of(text_, *this, wraps ? width : 0, 0).room;
  return {std::ceil(room.x), std::ceil(room.y)};
}

int Text::LineCount() const {
  return TextLayout::Of(text_, *this, Object().HasRect() ? Object().GetRect().Size().x : 0, 0).lines;
}

bool Text::CanShow(std::string_view text) {
  const std::u32string letters = Decode(text);
  return std::all_of(letters.begin(), letters.end(),
                     [](char32_t letter) { return letter <= U' ' || Letters::Has(letter); });
}

void Text::Paint(Painter& painter, const Color& tint) {
  if (text_.empty()) return;
  if (Object().HasRect()) return painter.Draw(*this, Object().GetRect().Area(), 1, tint);
  painter.Draw(*this, {}, 1 / drawnUnitsInWorldUnit, tint);
}

}  // namespace engine
