/*
 * Turns a text into letters and pictures with their places. ReadSigns takes the markup apart once;
 * then Break cuts the signs into lines, again and again at smaller sizes if the text may shrink,
 * until they fit. Up to that point widths count in shares of the size, so they hold for all sizes
 * tried. Text keeps one layout for drawing and one for measuring, and makes them anew when the
 * text or the rules have changed.
 */
#include "engine/draw/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/draw/Letters.h"
#include "engine/draw/Painter.h"
#include "engine/draw/TextLayout.h"

namespace engine {

// Shares of the wanted size. From 100 it goes to 94, then 88.36, and ends near 30.9, because one
// more step would fall below 30.
static constexpr float smallest = 0.3f, shrinkStep = 0.94f;

namespace {

struct Sign {
  char32_t letter = 0;
  const Sprite* sprite = nullptr;
  std::optional<Color> color;  // set by markup
};

struct NamedColor {
  std::string_view name;
  std::uint32_t rgb;
};
constexpr NamedColor namedColors[]{{"black", 0x000000},  {"blue", 0x2A8AF0}, {"green", 0x45C98C}, {"orange", 0xFC7C1E},
                                   {"purple", 0x7430AA}, {"red", 0xCF2640},  {"white", 0xFFFFFF}, {"yellow", 0xFFDC48}};

// By its name or its parts; nothing for what is neither.
std::optional<Color> ReadColor(std::string_view text) {
  for (const NamedColor& color : namedColors)
    if (color.name == text) return Color::Hex(color.rgb);
  return Color::Read(text);
}

std::vector<std::string>& NumberedPictures() {
  static std::vector<std::string>& names = *new std::vector<std::string>;
  return names;
}

const Sprite* ReadPicture(std::string_view text) {
  std::size_t number = 0;
  // What is a number up to its last character is a place in the list, such as "12"; "12a" is
  // looked up as a name.
  if (std::from_chars(text.data(), text.data() + text.size(), number).ptr != text.data() + text.size())
    return Sprites::Find(text);
  return number < NumberedPictures().size() ? Sprites::Find(NumberedPictures()[number]) : nullptr;
}

std::vector<Sign> ReadSigns(std::string_view text, bool hasMarkup) {
  std::vector<Sign> signs;
  // Holds until the next colour tag. The closing tag goes back to no colour, not to an earlier
  // one: colours do not nest.
  std::optional<Color> color;
  const auto addPlain = [&](std::string_view plain) {
    for (const char32_t letter : Decode(plain)) signs.push_back({.letter = letter, .color = color});
  };
  while (hasMarkup) {
    const std::size_t open = text.find('<'), close = text.find('>', open);
    if (open == std::string_view::npos || close == std::string_view::npos) break;
    const std::string_view tag = text.substr(open + 1, close - open - 1);
    // The text before the tag is added first, while the old colour still holds.
    addPlain(text.substr(0, open));
    if (tag.starts_with("color=")) {
      color = ReadColor(tag.substr(6));
    } else if (tag == "/color") {
      color.reset();
    } else if (tag.starts_with("sprite=")) {
      signs.push_back({.sprite = ReadPicture(tag.substr(7))});
    } else {
      addPlain(text.substr(open, close - open + 1));
    }
    text.remove_prefix(close + 1);
  }
  addPlain(text);
  return signs;
}

// In shares of the size. Outlines grow into the blanks, which make up for it.
float WidthOf(const Sign& sign, const TextRules& rules) {
  if (sign.sprite) return sign.sprite->size.x / sign.sprite->size.y;
  if (!sign.letter) return 0;
  return Letters::Advance(sign.letter, rules.font) + (sign.letter == U' ' ? rules.stroke / rules.size : 0);
}

struct Line {
  std::size_t from, to;
  float width = 0;  // in shares of the size
};

// Chinese and Japanese know no blanks: each of their letters is a word of its own.
bool IsWord(char32_t letter) {
  return (letter >= 0x3001 && letter <= 0x30FF) || (letter >= 0x3400 && letter <= 0x9FFF) ||
         (letter >= 0xFF01 && letter <= 0xFF60);
}

// Whether a line may end between two letters. What opens or closes a phrase stays with it, and a small or lengthening
// sign with its letter.
bool MayPart(char32_t left, char32_t right) {
  static constexpr std::u32string_view
      openers = U" 「『（【〔《〈“‘(",
      followers = U"、。，．！？：；・」』）】〕》〉”’)!?ーぁぃぅぇぉっゃゅょァィゥェォッャュョ々";
  // Two Latin letters already fail the first test, so their word holds together.
  return (IsWord(left) || IsWord(right)) && openers.find(left) == openers.npos &&
         followers.find(right) == followers.npos;
}

bool MayBreakBefore(const std::vector<Sign>& signs, std::size_t i) {
  return signs[i].letter == U' ' || signs[i].letter == U'\n' ||
         (i > 0 && MayPart(signs[i - 1].letter, signs[i].letter));
}

// Breaks at line breaks, and at the last place that fits. A word that is too long for a line is broken within.
std::vector<Line> Break(const std::vector<Sign>& signs, float room, const TextRules& rules) {
  // Room counts in shares of the size, and 0 or less means no limit. Take signs 1 wide without
  // kerning and a room of 5: in "ab cd ef" the e brings the width to 7, so the line ends at the
  // last blank, with a width of 5, and "ef" begins the next.
  std::vector<Line> lines;
  Line line{0, 0};
  std::optional<Line> upToBreak;  // the part of this line that may stand alone
  for (std::size_t i = 0; i < signs.size(); ++i) {
    const char32_t letter = signs[i].letter;
    if (letter == U'\n') {
      line.to = i;
      lines.push_back(line);
      line = {i + 1, i + 1};
      upToBreak.reset();
      continue;
    }
    if (i > line.from && MayBreakBefore(signs, i)) upToBreak = {line.from, i, line.width};
    const float before = line.width;
    if (i > line.from) line.width += Letters::Kerning(signs[i - 1].letter, letter, rules.font);
    line.width += WidthOf(signs[i], rules);
    // A blank may hang over the end. The first sign of a line stays however wide it is; otherwise
    // the loop would break at the same place forever.
    if (letter == U' ' || room <= 0 || line.width <= room || i == line.from) continue;
    lines.push_back(upToBreak.value_or(Line{line.from, i, before}));
    i = lines.back().to;
    // A blank at the break is swallowed. Before another sign the loop steps back, so that it reads
    // this sign again as the first of the new line.
    if (signs[i].letter != U' ') --i;
    line = {i + 1, i + 1};
    upToBreak.reset();
  }
  line.to = signs.size();
  // Added even when it is empty, so there is at least one line. Widest and SplitsWord rely on
  // that.
  lines.push_back(line);
  return lines;
}

bool SplitsWord(const std::vector<Sign>& signs, const std::vector<Line>& lines) {
  return std::any_of(lines.begin(), lines.end() - 1,
                     [&](const Line& line) { return line.to < signs.size() && !MayBreakBefore(signs, line.to); });
}

float Widest(const std::vector<Line>& lines) { return std::ranges::max_element(lines, {}, &Line::width)->width; }

// Makes the lines of a sentence about as long as each other, without another one: no last word stands there alone.
void Balance(std::vector<Line>& lines, const std::vector<Sign>& signs, const TextRules& rules) {
  constexpr std::size_t most = 6;  // longer texts are read, not looked at
  if (lines.size() < 2 || lines.size() > most) return;
  // Halves the range between a room that works and one taken as too narrow. With a widest line of
  // 10 it tries 7.5, then 6.25 if that fits or 8.75 if not. If no try fits, the lines stay as they
  // were.
  for (float enough = Widest(lines), least = enough / 2; enough - least > 0.1f;) {
    const float room = (least + enough) / 2;
    std::vector<Line> tried = Break(signs, room, rules);
    const bool fits = tried.size() == lines.size() && !SplitsWord(signs, tried);
    (fits ? enough : least) = room;
    if (fits) lines = std::move(tried);
  }
}

}  // namespace

TextRules TextRules::Of(const Text& how, float width, float height) {
  const TextStyle& style = how.style;
  // Keep compares these to see whether a layout still holds, so a setting that changes the layout
  // has to be among them.
  return {width,     height,    style.size, style.stroke, style.font,   how.lines,
          how.align, how.place, how.wraps,  how.shrinks,  how.hasMarkup};
}

TextLayout TextLayout::Of(std::string_view text, const Text& how, float width, float height) {
  const TextRules rules = TextRules::Of(how, width, height);
  TextLayout layout{.rules = rules};
  if (text.empty()) return layout;
  const std::vector<Sign> signs = ReadSigns(text, rules.hasMarkup);
  const float border = rules.stroke;
  const int font = rules.font;
  // Since 0 means no limit, a box narrower than its outlines gets 1 instead.
  const float roomX = rules.width > 0 ? std::max(rules.width - 2 * border, 1.0f) : 0;
  const float leading = Letters::LineHeight(font);
  std::vector<Line> lines;
  float size = rules.size;
  for (;; size *= shrinkStep) {
    // As the size falls, more fits into a line: a room of 200 is 5 sizes at 40 and 10 at 20.
    lines = Break(signs, rules.wraps ? roomX / size : 0, rules);
    if (!rules.shrinks) break;
    const bool isTooWide = roomX > 0 && Widest(lines) * size > roomX + 0.01f;
    const bool isTooHigh = rules.height > 0 && static_cast<float>(lines.size()) * leading * size > rules.height + 0.5f;
    const bool areTooMany = rules.lines > 0 && static_cast<int>(lines.size()) > rules.lines;
    // A word that was broken shrinks instead, as far as it can.
    const bool fits = !isTooWide && !isTooHigh && !areTooMany && !SplitsWord(signs, lines);
    // At the smallest size the text is taken even if it does not fit.
    if (fits || size * shrinkStep < rules.size * smallest) break;
  }
  if (rules.shrinks && rules.wraps && roomX > 0) Balance(lines, signs, rules);  // a line being written keeps its place

  const float lineHeight = leading * size;
  layout.size = size;
  layout.lines = static_cast<int>(lines.size());
  layout.room = {Widest(lines) * size + 2 * border, lineHeight * static_cast<float>(lines.size())};
  const float boxWidth = rules.width > 0 ? rules.width : layout.room.x;
  const float boxHeight = rules.height > 0 ? rules.height : layout.room.y;
  const float spare = boxHeight - layout.room.y;
  // Heights grow upwards, and top is the upper edge of the first line. In a box 100 high, 60 of
  // text begins at 100 for the top, at 60 for the bottom and at 80 for the middle.
  float top = boxHeight - (rules.place == TextPlace::Top ? 0 : rules.place == TextPlace::Bottom ? spare : spare / 2);
  for (const Line& line : lines) {
    const float free = boxWidth - line.width * size;
    // With a box 200 wide, a line of 120 and a border of 4, x begins at 4 on the left, at 76 on
    // the right and at 40 in the middle.
    float x = rules.align == TextAlign::Left ? border : rules.align == TextAlign::Right ? free - border : free / 2;
    for (std::size_t i = line.from; i < line.to; ++i) {
      const Sign& sign = signs[i];
      if (i > line.from) x += Letters::Kerning(signs[i - 1].letter, sign.letter, font) * size;
      layout.letters.push_back({sign.letter, sign.sprite, sign.color, {x, top - Letters::Ascent(font) * size}});
      x += WidthOf(sign, rules) * size;
    }
    top -= lineHeight;
  }
  return layout;
}

// Layouts made before keep the pictures they found; a new list does not renew them.
void Text::NumberPictures(std::vector<std::string> names) { NumberedPictures() = std::move(names); }

Text::Text() = default;
Text::~Text() = default;

void Text::SetText(std::string text) {
  if (text == text_) return;
  text_ = std::move(text);
  // Keep compares the rules but not the text, so both layouts have to go here.
  layout_.reset();
  measured_.reset();
  Rect::NoteChange();
}

static const TextLayout& Keep(std::unique_ptr<TextLayout>& kept, const Text& text, float width, float height) {
  if (!kept || kept->rules != TextRules::Of(text, width, height))
    kept = std::make_unique<TextLayout>(TextLayout::Of(text.GetText(), text, width, height));
  return *kept;
}

// Drawing and measuring ask with different limits. With one layout between them, they would keep
// pushing out each other's.
const TextLayout& Text::LayoutFor(float width, float height) const { return Keep(layout_, *this, width, height); }
const TextLayout& Text::Measure(float width) const { return Keep(measured_, *this, width, 0); }

Vec2 Text::PreferredSize(float width) const {
  // Without wrapping the width makes no difference, so 0 lets one layout serve for all widths. The
  // result is rounded up, 61.2 to 62, so that a box of this size is not too narrow for its text.
  const Vec2 room = Measure(wraps ? width : 0).room;
  return {std::ceil(room.x), std::ceil(room.y)};
}

// Counts without regard to the height, so a text that shrinks to fit its height may be drawn with
// fewer lines.
int Text::LineCount() const { return Measure(Object().HasRect() ? Object().GetRect().Size().x : 0).lines; }

bool Text::CanShow(std::string_view text) {
  const std::u32string letters = Decode(text);
  // Blanks and control characters pass without a look at the font. Markup is not taken out, so the
  // letters of tags are checked as well.
  return std::ranges::all_of(letters, [](char32_t letter) { return letter <= U' ' || Letters::Has(letter); });
}

void Text::Paint(Painter& painter, const Color& tint) {
  if (text_.empty()) return;
  if (Object().HasRect()) return painter.Draw(*this, Object().GetRect().Area(), 1, tint);
  painter.Draw(*this, {}, 1 / drawnUnitsInWorldUnit, tint);
}

}  // namespace engine
