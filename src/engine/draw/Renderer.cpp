#include "engine/draw/Renderer.h"

#include <SDL.h>
#include <SDL_image.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Letters.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Scenery.h"
#include "engine/draw/TextLayout.h"

namespace engine {

namespace {

constexpr int letterPageSize = 1024;

// A page of letters at the sizes at which they were shown. When it is full it begins anew.
class LetterPage {
 public:
  struct Entry {
    Box part;  // shares of the page
    Vec2 place, size;
  };

  explicit LetterPage(SDL_Renderer* renderer)
      : texture_(SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, letterPageSize,
                                   letterPageSize)) {
    SDL_SetTextureBlendMode(texture_, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(texture_, SDL_ScaleModeLinear);
  }
  ~LetterPage() { SDL_DestroyTexture(texture_); }

  SDL_Texture* Texture() const { return texture_; }
  // Whether letters were thrown away since the last question: what was drawn with them must be drawn again.
  bool WasCleared() { return std::exchange(cleared_, false); }

  const Entry& Find(char32_t letter, int font, int pixels, float stroke) {
    const auto key = std::tuple(letter, font, pixels, static_cast<int>(std::lround(stroke * 4)));
    if (const auto known = entries_.find(key); known != entries_.end()) return known->second;
    const Letters::Picture picture = Letters::Draw(letter, pixels, stroke, font);
    const SDL_Rect spot = Room(picture.width, picture.height);
    std::vector<std::uint32_t> white(picture.coverage.size());
    std::transform(picture.coverage.begin(), picture.coverage.end(), white.begin(),
                   [](std::uint8_t coverage) { return SDL_SwapLE32(0xFFFFFFu | std::uint32_t{coverage} << 24); });
    if (!white.empty()) SDL_UpdateTexture(texture_, &spot, white.data(), picture.width * 4);
    constexpr float page = letterPageSize;
    const auto share = [](int pixel) { return static_cast<float>(pixel) / page; };
    return entries_[key] = {{share(spot.x), share(spot.y), share(spot.w), share(spot.h)},
                            picture.place,
                            {static_cast<float>(spot.w), static_cast<float>(spot.h)}};
  }

 private:
  SDL_Rect Room(int width, int height) {
    constexpr int gap = 2;
    if (x_ + width + gap > letterPageSize) x_ = 0, y_ += row_, row_ = 0;
    if (y_ + height + gap > letterPageSize) {
      entries_.clear();
      x_ = y_ = row_ = 0;
      cleared_ = true;
      const std::vector<std::uint32_t> empty(letterPageSize * letterPageSize, 0xFFFFFF);
      SDL_UpdateTexture(texture_, nullptr, empty.data(), letterPageSize * 4);
    }
    const SDL_Rect spot{x_ + 1, y_ + 1, std::min(width, letterPageSize - 2), std::min(height, letterPageSize - 2)};
    x_ += width + gap;
    row_ = std::max(row_, height + gap);
    return spot;
  }

  SDL_Texture* texture_;
  std::map<std::tuple<char32_t, int, int, int>, Entry> entries_;
  int x_ = 0, y_ = 0, row_ = 0;
  bool cleared_ = false;
};

Uint8 Byte(float share) { return static_cast<Uint8>(std::clamp(share, 0.0f, 1.0f) * 255 + 0.5f); }
SDL_Color ToColor(const Color& color) { return {Byte(color.r), Byte(color.g), Byte(color.b), Byte(color.a)}; }

}  // namespace

class Renderer::State final : public Painter {
 public:
  explicit State(SDL_Window* window)
      : renderer_(MakeRenderer(window)), letters_(std::make_unique<LetterPage>(renderer_)) {
    pages_.resize(Sprites::Pages().size());
  }

  ~State() {
    for (SDL_Texture* page : pages_)
      if (page) SDL_DestroyTexture(page);
    letters_.reset();
    SDL_DestroyRenderer(renderer_);
  }

  void DrawFrame() {
    Scenery& scenery = Scenery::Current();
    do {  // a second time only when the page of letters ran full on the way
      vertices_.clear();
      indices_.clear();
      runs_.clear();
      for (const Scenery::Item& item : scenery.Collect()) {
        item_ = &item;
        Color tint = item.graphic->color;
        tint.a *= item.alpha;
        if (tint.a > 0.002f) item.graphic->Paint(*this, tint);
      }
    } while (letters_->WasCleared());
    Submit(scenery);
  }

  SDL_Renderer* Get() const { return renderer_; }
  Figures figures;

  // ---- what graphics draw ----

  using Painter::Draw;

  void Draw(const Sprite& sprite, Box part, Box place, Color color, bool glows) override {
    const Box& on = sprite.place;
    const float left = on.x + part.x * on.width, right = left + part.width * on.width;
    const float top = on.y + part.y * on.height, low = top + part.height * on.height;
    Quad(Page(sprite.page), glows, {left, top}, {right, low}, place, color);
  }

  void Draw(const Sprite* sprite, std::span<const Vertex> vertices, std::span<const std::uint32_t> triangles,
            bool glows) override {
    Run& run = Into(sprite ? Page(sprite->page) : nullptr, glows);
    const int first = static_cast<int>(vertices_.size()) - run.firstVertex;
    for (const Vertex& vertex : vertices) {
      Vec2 texture;
      if (sprite)
        texture = {sprite->place.x + vertex.texture.x * sprite->place.width,
                   sprite->place.y + vertex.texture.y * sprite->place.height};
      vertices_.push_back({OnScreen(vertex.place), ToColor(vertex.color), {texture.x, texture.y}});
    }
    for (const std::uint32_t corner : triangles) indices_.push_back(first + static_cast<int>(corner));
  }

  void Draw(const Text& text, Box place, float unit, Color tint) override {
    const TextLayout layout = TextLayout::Of(text.GetText(), text, place.width / unit, place.height / unit);
    if (place.width <= 0) place = {-layout.room.x * unit / 2, -layout.room.y * unit / 2, 0, 0};
    const float pixelsPerUnit = item_->toScreen.up.Length() * unit;
    const int pixels = static_cast<int>(std::lround(layout.size * pixelsPerUnit));
    if (pixels < 1) return;
    const TextStyle& style = text.style;
    const float shrunk = layout.size / style.size, stroke = style.stroke * shrunk * pixelsPerUnit;
    const auto fade = [&](Color color) { return Color{color.r, color.g, color.b, color.a * tint.a}; };
    const auto layer = [&](float strokePixels, float drop, const Color* color) {
      for (const PlacedLetter& letter : layout.letters) {
        if (letter.sprite || letter.letter <= U' ') continue;
        const Color plain = letter.color ? *letter.color : style.color * Color{tint.r, tint.g, tint.b, 1};
        const Vec2 pen{place.x + letter.pen.x * unit, place.y + (letter.pen.y - drop) * unit};
        const auto& entry = letters_->Find(letter.letter, style.font, pixels, strokePixels);
        Letter(entry, pen, unit / pixelsPerUnit, color ? *color : fade(plain));
      }
    };
    const Color outline = fade(style.outline);
    if (style.drop > 0) layer(stroke, style.drop * shrunk, &outline);
    if (stroke > 0) layer(stroke, 0, &outline);
    layer(0, 0, nullptr);
    for (const PlacedLetter& letter : layout.letters)
      if (letter.sprite) {
        const float height = layout.size * unit, width = height * letter.sprite->size.x / letter.sprite->size.y;
        Draw(*letter.sprite, {0, 0, 1, 1},
             {place.x + letter.pen.x * unit, place.y + letter.pen.y * unit - height * 0.15f, width, height}, fade({}),
             false);
      }
  }

 private:
  // Triangles in one call: same texture, same way to mix, same crop.
  struct Run {
    SDL_Texture* texture;
    bool glows;
    int crop;
    int firstVertex, firstIndex;
  };

  static SDL_Renderer* MakeRenderer(SDL_Window* window) {
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
    if (!renderer) renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE);
    if (!renderer) throw std::runtime_error(std::string("nothing can be drawn here: ") + SDL_GetError());
    return renderer;
  }

  // A page comes from the disk when it is first shown.
  SDL_Texture* Page(int number) {
    SDL_Texture*& texture = pages_.at(static_cast<std::size_t>(number));
    if (texture) return texture;
    const Sprites::Page& page = Sprites::Pages()[static_cast<std::size_t>(number)];
    texture = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, page.width, page.height);
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    const std::size_t size = static_cast<std::size_t>(page.width) * static_cast<std::size_t>(page.height) * 4;
    const int file = open(page.file.c_str(), O_RDONLY);
    void* pixels = file < 0 ? MAP_FAILED : mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
    if (file >= 0) close(file);
    if (pixels == MAP_FAILED) {
      Log::Error(page.file + ": the page of drawings cannot be read");
      return texture;
    }
    SDL_UpdateTexture(texture, nullptr, pixels, page.width * 4);
    munmap(pixels, size);
    return texture;
  }

  SDL_FPoint OnScreen(Vec2 place) const {
    const Vec3 point = item_->toScreen.Apply({place.x, place.y, 0});
    return {point.x, Device::Current().facts.screenSize.y - point.y};
  }

  Run& Into(SDL_Texture* texture, bool glows) {
    if (runs_.empty() || runs_.back().texture != texture || runs_.back().glows != glows ||
        runs_.back().crop != item_->crop)
      runs_.push_back(
          {texture, glows, item_->crop, static_cast<int>(vertices_.size()), static_cast<int>(indices_.size())});
    return runs_.back();
  }

  void Quad(SDL_Texture* texture, bool glows, Vec2 from, Vec2 to, Box place, Color color) {
    Run& run = Into(texture, glows);
    const int first = static_cast<int>(vertices_.size()) - run.firstVertex;
    const SDL_Color tint = ToColor(color);
    const float right = place.x + place.width, top = place.y + place.height;
    vertices_.push_back({OnScreen({place.x, top}), tint, {from.x, from.y}});
    vertices_.push_back({OnScreen({right, top}), tint, {to.x, from.y}});
    vertices_.push_back({OnScreen({right, place.y}), tint, {to.x, to.y}});
    vertices_.push_back({OnScreen({place.x, place.y}), tint, {from.x, to.y}});
    for (const int corner : {0, 1, 2, 0, 2, 3}) indices_.push_back(first + corner);
  }

  // Letters that stand upright begin on whole pixels, or they blur.
  void Letter(const LetterPage::Entry& entry, Vec2 pen, float pixel, Color color) {
    if (entry.size.x <= 0) return;
    const Placement& toScreen = item_->toScreen;
    if (toScreen.right.y == 0 && toScreen.right.x > 0 && toScreen.up.y > 0) {
      const Vec3 place = toScreen.Apply({pen.x, pen.y, 0});
      pen = toScreen.Undo({std::round(place.x), std::round(place.y), place.z}).XY();
    }
    const Box box{pen.x + entry.place.x * pixel, pen.y + entry.place.y * pixel, entry.size.x * pixel,
                  entry.size.y * pixel};
    const Box& part = entry.part;
    Quad(letters_->Texture(), false, {part.x, part.y}, {part.x + part.width, part.y + part.height}, box, color);
  }

  void Submit(const Scenery& scenery) {
    const Ref<Camera> camera = Camera::Main();
    const SDL_Color background = ToColor(camera ? camera->background : Color{0, 0, 0, 1});
    SDL_SetRenderDrawColor(renderer_, background.r, background.g, background.b, 255);
    SDL_RenderClear(renderer_);
    const float height = Device::Current().facts.screenSize.y;
    int crop = -1;
    for (std::size_t i = 0; i < runs_.size(); ++i) {
      const Run& run = runs_[i];
      if (run.crop != crop) {
        crop = run.crop;
        if (crop < 0) {
          SDL_RenderSetClipRect(renderer_, nullptr);
        } else {
          const Box& box = scenery.Crops()[static_cast<std::size_t>(crop)];
          const auto whole = [](float value) { return static_cast<int>(std::lround(value)); };
          const SDL_Rect rect{whole(box.x), whole(height - box.y - box.height), std::max(whole(box.width), 1),
                              std::max(whole(box.height), 1)};
          SDL_RenderSetClipRect(renderer_, &rect);
        }
      }
      const bool isLast = i + 1 == runs_.size();
      const int vertexEnd = isLast ? static_cast<int>(vertices_.size()) : runs_[i + 1].firstVertex;
      const int indexEnd = isLast ? static_cast<int>(indices_.size()) : runs_[i + 1].firstIndex;
      const SDL_BlendMode mode = run.glows ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
      run.texture ? SDL_SetTextureBlendMode(run.texture, mode) : SDL_SetRenderDrawBlendMode(renderer_, mode);
      SDL_RenderGeometry(renderer_, run.texture, &vertices_[static_cast<std::size_t>(run.firstVertex)],
                         vertexEnd - run.firstVertex, &indices_[static_cast<std::size_t>(run.firstIndex)],
                         indexEnd - run.firstIndex);
    }
    if (crop >= 0) SDL_RenderSetClipRect(renderer_, nullptr);
    figures = {static_cast<int>(runs_.size()), static_cast<int>(indices_.size() / 3)};
  }

  SDL_Renderer* renderer_;
  std::unique_ptr<LetterPage> letters_;
  std::vector<SDL_Texture*> pages_;
  const Scenery::Item* item_ = nullptr;
  std::vector<SDL_Vertex> vertices_;
  std::vector<int> indices_;
  std::vector<Run> runs_;
};

Renderer::Renderer() = default;
Renderer::~Renderer() = default;

Renderer& Renderer::Current() {
  static Renderer& renderer = *new Renderer;
  return renderer;
}

void Renderer::Open(SDL_Window* window) { state_ = std::make_unique<State>(window); }
void Renderer::Close() { state_.reset(); }

void Renderer::Draw(bool present) {
  if (!state_) return;
  state_->DrawFrame();
  if (present) SDL_RenderPresent(state_->Get());
}

void Renderer::Finish() {
  if (!state_) return;
  const SDL_Rect pixel{0, 0, 1, 1};
  std::uint32_t color = 0;
  SDL_RenderReadPixels(state_->Get(), &pixel, SDL_PIXELFORMAT_RGBA32, &color, sizeof color);
}

Renderer::Figures Renderer::LastFrame() const { return state_ ? state_->figures : Figures{}; }

void Renderer::Save(const std::string& file) {
  if (!state_) throw std::logic_error("nothing was drawn");
  Draw(false);
  SDL_Renderer* renderer = state_->Get();
  int width = 0, height = 0;
  SDL_GetRendererOutputSize(renderer, &width, &height);
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32);
  SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_RGBA32, surface->pixels, surface->pitch);
  const int failed = IMG_SavePNG(surface, file.c_str());
  SDL_FreeSurface(surface);
  if (failed) throw std::runtime_error(file + ": the picture cannot be written");
}

}  // namespace engine
