/*
 * Packs framed pictures onto shelves from the top of a square texture downwards and gives back
 * where each picture itself landed, without its frame of one pixel.
 */
#include "engine/draw/TexturePage.h"

#include <algorithm>

namespace engine {

TexturePage::TexturePage(SDL_Renderer* renderer, int size) : texture_(renderer, size, size), size_(size) {}

TexturePage::Shelf* TexturePage::FindShelf(int width, int height) {
  // A shelf may be up to a quarter higher than the framed picture: one 40 high goes on shelves of
  // 40 to 50.
  for (Shelf& shelf : shelves_)
    if (height <= shelf.height && shelf.height <= height + height / 4 && shelf.end + width <= size_) return &shelf;
  const int y = shelves_.empty() ? 0 : shelves_.back().y + shelves_.back().height;
  if (y + height > size_ || width > size_) return nullptr;
  return &shelves_.emplace_back(y, std::min(height + height / 16, size_ - y), 0);
}

std::optional<Box> TexturePage::Add(const Pixels& picture, bool edges) {
  const int width = picture.width + 2, height = picture.height + 2;
  Shelf* shelf = FindShelf(width, height);
  if (!shelf) return {};
  // White without opacity, so that smoothing at the rim blends in no darker colour.
  framed_.assign(static_cast<std::size_t>(width * height), 0xFFFFFF);
  const auto row = [&](int y) { return framed_.data() + static_cast<std::ptrdiff_t>(y) * width; };
  for (int y = 0; y < picture.height; ++y)
    std::copy_n(picture.colors + static_cast<std::ptrdiff_t>(y) * picture.width, picture.width, row(y + 1) + 1);
  if (edges) {
    for (int y = 1; y + 1 < height; ++y) row(y)[0] = row(y)[1], row(y)[width - 1] = row(y)[width - 2];
    std::copy_n(row(1), width, row(0));
    std::copy_n(row(height - 2), width, row(height - 1));
  }
  const int x = shelf->end, y = shelf->y;
  texture_.Write(x, y, {width, height, framed_.data()});
  shelf->end += width;
  const auto share = [this](int pixels) { return static_cast<float>(pixels) / static_cast<float>(size_); };
  // The first picture on a page of 1024 thus begins at 1/1024, not at 0.
  return Box{share(x + 1), share(y + 1), share(picture.width), share(picture.height)};
}

}  // namespace engine
