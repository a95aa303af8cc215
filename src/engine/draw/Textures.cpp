/*
 * Finds the texture, and the part of it, for the drawings and letters that a frame shows, and
 * makes what is missing at the first request. Small pictures share the pages, where only Clear
 * frees room; large ones get a texture each and leave when too many pixels gather. BeginFrame must
 * come before a frame's finds, since it counts frames and may empty the pages. When a find has run
 * out of pages, StartAnew empties them, and page spots found before it no longer hold.
 */
#include "engine/draw/Textures.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

#include "engine/device/Heap.h"
#include "engine/draw/Letters.h"

namespace engine {

// A driver that draws with the processor clears a new page at once. What the program shows first comes onto a small
// one, to be seen soon; when there is room in memory, a large one takes its place. Small ones join within a frame.
static constexpr int firstPage = 1024, mainPage = 2048, furtherPage = 1024;
static constexpr std::size_t usualPages = 13, usualPixels = std::size_t{4096} * 4096;
// From this length on a drawing is a texture of its own.
static constexpr int large = 640;
// Large drawings that are not on the screen leave when there are more pixels.
static constexpr std::size_t mostAlone = 30'000'000;

Textures::Textures(SDL_Renderer* renderer) : renderer_(renderer) {
  pages_.push_back(std::make_unique<TexturePage>(renderer, firstPage));
}

void Textures::BeginFrame() {
  if (isFirstPage_ && shownPixels_ > 0 && !Heap::IsFetchingRoom()) {
    isFirstPage_ = false;
    Clear();
    pages_.front() = std::make_unique<TexturePage>(renderer_, mainPage);
  }
  // Surplus pages go only when the last frame showed at most two thirds of usualPixels, about
  // 11.18 million; otherwise they might be needed again at once.
  if (pages_.size() > usualPages && shownPixels_ * 3 / 2 <= usualPixels) Clear();
  ++frame_;
  shownPixels_ = 0;
  isAnew_ = false;
  White();
}

void Textures::Clear() {
  drawings_.clear();
  letters_.clear();
  white_ = {};
  pages_.resize(std::min(pages_.size(), usualPages));
  for (const auto& page : pages_) page->Clear();
}

const Textures::Known& Textures::Show(Known& known) {
  // A picture counts once in a frame, however often it is found.
  if (known.shown != frame_) shownPixels_ += known.pixels;
  known.shown = frame_;
  return known;
}

bool Textures::StartAnew() {
  if (!isFull_) return false;
  isFull_ = false;
  // Keeps isFull_ from being set again in this frame: what still does not fit gets further pages
  // instead of another start.
  isAnew_ = true;
  Clear();
  ++frame_;
  shownPixels_ = 0;
  White();
  return true;
}

void Textures::PutOnPage(Known& known, const Pixels& picture, bool edges) {
  known.pixels = static_cast<std::size_t>(picture.width) * static_cast<std::size_t>(picture.height);
  ++picturesMade_;
  const auto putOn = [&](TexturePage& page) {
    const std::optional<Box> part = page.Add(picture, edges);
    if (!part) return false;
    known.texture = page.Get();
    known.part = *part;
    return true;
  };
  if (std::ranges::any_of(pages_, [&](const auto& page) { return putOn(*page); })) return;
  // Once full, the picture stays without a texture, and its entry waits for StartAnew to clear it.
  isFull_ |= pages_.size() >= usualPages && !isAnew_;
  if (!isFull_) putOn(*pages_.emplace_back(std::make_unique<TexturePage>(renderer_, furtherPage)));
}

void Textures::PutAlone(Known& known, const Pixels& picture) {
  known.pixels = static_cast<std::size_t>(picture.width) * static_cast<std::size_t>(picture.height);
  ++picturesMade_;
  // The new picture counts before others leave. Seven of 2048 by 2048 make 29.4 million pixels and
  // stay; an eighth makes 33.6 million, and the one unseen for longest goes. The limit gives way
  // when all were shown in this frame or the last.
  for (alonePixels_ += known.pixels; alonePixels_ > mostAlone;) {
    const auto oldest =
        std::ranges::min_element(alone_, [](const auto& a, const auto& b) { return a.second.shown < b.second.shown; });
    if (oldest->second.shown >= frame_ - 1) break;  // all are on the screen
    alonePixels_ -= oldest->second.pixels;
    alone_.erase(oldest);
  }
  known.own = std::make_unique<Texture>(renderer_, picture.width, picture.height);
  known.own->Write(0, 0, picture);
  known.texture = known.own->Get();
  known.part = {0, 0, 1, 1};
}

// Each pixel the middle of four.
Pixels Textures::Halve(const Pixels& whole, int times) {
  Pixels half = whole;
  for (; times > 0 && half.width > 1 && half.height > 1; --times) {
    const int width = half.width / 2, height = half.height / 2;
    halved_.resize(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
    auto* to = reinterpret_cast<std::uint8_t*>(halved_.data());
    for (int y = 0; y < height; ++y) {
      const std::uint32_t* row = half.colors + std::ptrdiff_t{2} * y * half.width;
      const auto *upper = reinterpret_cast<const std::uint8_t*>(row),
                 *lower = reinterpret_cast<const std::uint8_t*>(row + half.width);
      for (int x = 0; x < width; ++x, upper += 8, lower += 8, to += 4)
        for (int part = 0; part < 4; ++part)
          to[part] = static_cast<std::uint8_t>((upper[part] + upper[part + 4] + lower[part] + lower[part + 4] + 2) / 4);
    }
    // The next round reads from colors_ and writes to halved_, so they must differ. The result
    // points into colors_ and holds only until that is filled again.
    colors_.swap(halved_);
    half = {width, height, colors_.data()};
  }
  return half;
}

const Textures::Spot& Textures::Find(const Sprite& sprite, float density) {
  constexpr int most = 3;
  // A density of 1.9 gives 0 halvings, 2 gives 1, 5 gives 2, and from 8 on it stays at 3.
  const int halvings = density < 2 ? 0 : std::min(static_cast<int>(std::log2(density)), most);
  static_assert(alignof(Sprite) > most, "the key takes the address's lowest bits");
  const std::uint64_t key = reinterpret_cast<std::uintptr_t>(&sprite) | static_cast<std::uint64_t>(halvings);
  // The size after halving decides: 1300 long stands alone whole or halved once (650), but goes on
  // a page when halved twice (325).
  const bool standsAlone = std::max(sprite.width, sprite.height) >> halvings > large;
  const auto [found, isNew] = (standsAlone ? alone_ : drawings_).try_emplace(key);
  Known& known = found->second;
  if (isNew) {
    // A large drawing is marked as shown before PutAlone, which could otherwise pick this very
    // entry to leave. One for a page starts at 0, so that Show still counts its pixels.
    known.shown = standsAlone ? frame_ : 0;
    const std::uint32_t* colors = Sprites::Unpack(sprite, room_);
    // The entry stays without a texture, so later finds do not unpack it again.
    if (!colors) return known;
    const Pixels picture = Halve({sprite.width, sprite.height, colors}, halvings);
    known.isOpaque = standsAlone && sprite.isOpaque;
    standsAlone ? PutAlone(known, picture) : PutOnPage(known, picture, true);
  }
  if (standsAlone) {
    known.shown = frame_;
    return known;
  }
  return Show(known);
}

bool Textures::Prepare(const Sprite& sprite) {
  if (std::max(sprite.width, sprite.height) <= large) return false;
  const std::size_t before = picturesMade_;
  Find(sprite, 1);
  return picturesMade_ != before;
}

const Textures::LetterSpot& Textures::Find(char32_t letter, int font, int pixels, float stroke) {
  const auto quarters = static_cast<std::uint64_t>(std::lround(stroke * 4));
  // The fields must not overlap: pixels and quarters have 16 bits each, the font 8. A stroke of
  // 1.3 becomes 5 quarters and is drawn as 1.25, so that near widths share a picture.
  const std::uint64_t key = std::uint64_t{letter} << 40 | static_cast<std::uint64_t>(font) << 32 |
                            static_cast<std::uint64_t>(pixels) << 16 | quarters;
  const auto [found, isNew] = letters_.try_emplace(key);
  Known& known = found->second;
  if (isNew) {
    const Letters::Picture picture = Letters::Draw(letter, pixels, static_cast<float>(quarters) / 4, font);
    known.place = picture.place;
    known.size = {static_cast<float>(picture.width), static_cast<float>(picture.height)};
    if (picture.coverage.empty()) return known;
    colors_.clear();
    for (const std::uint8_t coverage : picture.coverage)
      colors_.push_back(SDL_SwapLE32(0xFFFFFFu | std::uint32_t{coverage} << 24));
    PutOnPage(known, {picture.width, picture.height, colors_.data()}, false);
  }
  return Show(known);
}

// Stands first on its page. Without OpenGL SDL itself draws, and multiplies a triangle's area by its place on the page:
// further on, the number overflowed for large ones, and it read beyond its memory.
const Textures::Spot& Textures::White() {
  static constexpr std::uint32_t white[]{~0u, ~0u, ~0u, ~0u};
  if (!white_.texture) PutOnPage(white_, {2, 2, white}, true);
  white_.isOpaque = true;
  return white_;
}

}  // namespace engine
