/*
 * Packs the pictures of letters into one texture and remembers where each lies. Find gives a known
 * entry or draws the letter, has FindRoom place it on a shelf, and copies it into coverage_. The
 * bounds of what changed grow until Upload sends that part to the texture. Once a letter has found
 * no room, StartsAnew forgets all entries, and the references that Find gave are then no longer
 * valid.
 */
#include "engine/draw/LetterPage.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

#include "engine/draw/Letters.h"

namespace engine {

// Between neighbours, so that none shines through when a letter is stretched.
static constexpr int gap = 2;

LetterPage::LetterPage(SDL_Renderer* renderer)
    : texture_(SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, size, size)),
      coverage_(std::size_t{size} * size) {
  SDL_SetTextureBlendMode(texture_, SDL_BLENDMODE_BLEND);
  SDL_SetTextureScaleMode(texture_, SDL_ScaleModeLinear);
}

LetterPage::~LetterPage() { SDL_DestroyTexture(texture_); }

const LetterPage::Entry& LetterPage::Find(char32_t letter, int font, int pixels, float stroke) {
  const auto quarters = static_cast<std::uint64_t>(std::lround(stroke * 4));
  // The letter begins at bit 40, the font at 32, the pixels at 16, and the stroke in quarters
  // fills the rest. Fonts must stay below 256 and the two others below 65536, or different letters
  // would share a key.
  const std::uint64_t key = std::uint64_t{letter} << 40 | static_cast<std::uint64_t>(font) << 32 |
                            static_cast<std::uint64_t>(pixels) << 16 | quarters;
  const auto [found, isNew] = entries_.try_emplace(key);
  Entry& entry = found->second;
  if (!isNew) return entry;
  const Letters::Picture picture = Letters::Draw(letter, pixels, static_cast<float>(quarters) / 4, font);
  entry = {0, 0, picture.width, picture.height, picture.place};
  // A blank keeps its entry, so it is not drawn again, but takes no room.
  if (picture.coverage.empty()) return entry;
  if (!FindRoom(entry)) {
    isFull_ = true;
    return entry = {};
  }
  for (int row = 0; row < entry.height; ++row)
    std::copy_n(picture.coverage.data() + row * entry.width, entry.width,
                coverage_.data() + (entry.y + row) * size + entry.x);
  // The bounds take in one pixel of the gap on each side, which overwrites what an emptied page
  // left in the texture there.
  left_ = std::min(left_, entry.x - 1);
  top_ = std::min(top_, entry.y - 1);
  right_ = std::max(right_, entry.x + entry.width + 1);
  bottom_ = std::max(bottom_, entry.y + entry.height + 1);
  return entry;
}

bool LetterPage::FindRoom(Entry& entry) {
  const int width = entry.width + gap, height = entry.height + gap;
  const auto fits = [&](const Shelf& shelf) {
    // A shelf may be at most a quarter higher than needed: a height of 40 goes on shelves of 40 to
    // 50. A new one gets an eighth to spare, here 45.
    return height <= shelf.height && shelf.height <= height + height / 4 && shelf.end + width <= size;
  };
  auto shelf = std::find_if(shelves_.begin(), shelves_.end(), fits);
  if (shelf == shelves_.end()) {
    const int y = shelves_.empty() ? 0 : shelves_.back().y + shelves_.back().height;
    if (y + height > size || width > size) return false;
    shelf = shelves_.insert(shelf, {y, std::min(height + height / 8, size - y), 0});
  }
  entry.x = shelf->end + gap / 2;
  entry.y = shelf->y + gap / 2;
  shelf->end += width;
  return true;
}

bool LetterPage::StartsAnew() {
  if (!isFull_) return false;
  isFull_ = false;
  entries_.clear();
  shelves_.clear();
  std::fill(coverage_.begin(), coverage_.end(), 0);
  return true;
}

void LetterPage::Upload() {
  if (right_ <= left_) return;
  const SDL_Rect changed{left_, top_, right_ - left_, bottom_ - top_};
  upload_.clear();
  for (int y = top_; y < bottom_; ++y)
    for (int x = left_; x < right_; ++x)
      upload_.push_back(
          SDL_SwapLE32(0xFFFFFFu | std::uint32_t{coverage_[static_cast<std::size_t>(y * size + x)]} << 24));
  SDL_UpdateTexture(texture_, &changed, upload_.data(), changed.w * 4);
  // Turned inside out, the bounds count as empty, and the next letter sets them through min and
  // max.
  left_ = top_ = size;
  right_ = bottom_ = 0;
}

}  // namespace engine
