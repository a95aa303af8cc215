/*
 * Loads atlas pages from raw RGBA files into SDL textures on demand and keeps their memory near a
 * budget. BeginFrame comes before the frame's Find calls: it picks the reduced size and counts the
 * frame. Find stamps a page with that count, loads it if need be, and MakeRoom then destroys those
 * unused for longest. A change of reduction drops all textures, so what Find returns must not be
 * kept past the next BeginFrame.
 */
#include "engine/draw/PageTextures.h"

#include <SDL.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <cstdint>

#include "engine/core/Log.h"
#include "engine/draw/Sprite.h"

namespace engine {

// The build draws for this many pixels a unit.
static constexpr float drawnPixels = 1.6f;
// A page that is somewhat too small is still sharp.
static constexpr float enough = 0.9f;
static constexpr std::size_t most = 160 << 20;  // bytes

void PageTextures::BeginFrame(float unitPixels) {
  int halvings = 0;
  // At 0.8 pixels a unit the bound is 0.72: 0.8 passes and 0.4 does not, so pages are halved once.
  // At 1 the bound is 0.9 and they stay whole.
  for (float pixels = drawnPixels / 2; halvings < 2 && pixels >= unitPixels * enough; pixels /= 2) ++halvings;
  if (halvings != halvings_) Forget();
  halvings_ = halvings;
  ++frame_;
}

void PageTextures::Forget() {
  for (const Entry& entry : entries_)
    if (entry.texture) SDL_DestroyTexture(entry.texture);
  entries_.clear();
  bytes_ = 0;
}

SDL_Texture* PageTextures::Find(int page) {
  if (entries_.empty()) entries_.resize(Sprites::Pages().size());
  Entry& entry = entries_.at(static_cast<std::size_t>(page));
  // Stamped before MakeRoom runs, or the page just loaded could be the one it destroys.
  entry.shown = frame_;
  if (!entry.texture) {
    entry.texture = Load(page, entry.bytes);
    bytes_ += entry.bytes;
    MakeRoom();
  }
  return entry.texture;
}

// What was not shown for longest goes first, and nothing that this frame shows.
void PageTextures::MakeRoom() {
  while (bytes_ > most) {
    // Entries without a texture sort last.
    const auto isBetter = [](const Entry& a, const Entry& b) { return a.texture && (!b.texture || a.shown < b.shown); };
    Entry& oldest = *std::min_element(entries_.begin(), entries_.end(), isBetter);
    // When this frame's pages alone exceed the budget, it stays exceeded.
    if (!oldest.texture || oldest.shown == frame_) return;
    SDL_DestroyTexture(oldest.texture);
    bytes_ -= oldest.bytes;
    oldest = {};
  }
}

// Each pixel the middle of four.
static std::vector<std::uint8_t> Halve(const std::uint8_t* pixels, int width, int height) {
  // An odd last column or row is dropped: 5 pixels become 2.
  const int halfWidth = width / 2, halfHeight = height / 2;
  std::vector<std::uint8_t> half(static_cast<std::size_t>(halfWidth * halfHeight * 4));
  for (int y = 0; y < halfHeight; ++y) {
    const std::uint8_t *upper = pixels + std::ptrdiff_t{2} * y * width * 4, *lower = upper + std::ptrdiff_t{4} * width;
    std::uint8_t* to = half.data() + std::ptrdiff_t{4} * y * halfWidth;
    for (int x = 0; x < halfWidth; ++x, upper += 8, lower += 8, to += 4)
      for (int part = 0; part < 4; ++part)
        to[part] = static_cast<std::uint8_t>((upper[part] + upper[part + 4] + lower[part] + lower[part + 4] + 2) / 4);
  }
  return half;
}

SDL_Texture* PageTextures::Load(int number, std::size_t& bytes) {
  const Sprites::Page& page = Sprites::Pages()[static_cast<std::size_t>(number)];
  int width = page.width, height = page.height;
  const std::size_t whole = static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4;
  const int file = open(page.file.c_str(), O_RDONLY);
  // Reading a mapping beyond the file's end would raise a signal, so a file of another length is
  // not mapped.
  const bool isWhole = file >= 0 && lseek(file, 0, SEEK_END) == static_cast<off_t>(whole);
  void* mapped = isWhole ? mmap(nullptr, whole, PROT_READ, MAP_PRIVATE | MAP_POPULATE, file, 0) : MAP_FAILED;
  if (file >= 0) close(file);
  std::vector<std::uint8_t> own;
  const auto* pixels = static_cast<const std::uint8_t*>(mapped);
  if (mapped == MAP_FAILED) {
    Log::Error(page.file + ": the page of drawings is missing or damaged");
    own.resize(whole);
    pixels = own.data();
  }
  for (int i = 0; i < halvings_ && width > 1 && height > 1; ++i, width /= 2, height /= 2) {
    // From the second round on, pixels points into own, and Halve fills a new vector before own is
    // replaced.
    own = Halve(pixels, width, height);
    pixels = own.data();
  }
  SDL_Texture* texture = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
  SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
  SDL_UpdateTexture(texture, nullptr, pixels, width * 4);
  if (mapped != MAP_FAILED) munmap(mapped, whole);
  bytes = static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4;
  return texture;
}

}  // namespace engine
