#include "engine/draw/Renderer.h"

#include <SDL.h>
#include <png.h>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <span>
#include <stdexcept>

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Scenery.h"
#include "engine/draw/TextLayout.h"
#include "engine/draw/Textures.h"

namespace engine {

namespace {

Uint8 Byte(float share) { return static_cast<Uint8>(std::clamp(share, 0.0f, 1.0f) * 255 + 0.5f); }
SDL_Color ToColor(const Color& color) { return {Byte(color.r), Byte(color.g), Byte(color.b), Byte(color.a)}; }

}  // namespace

class Renderer::State final : public Painter {
 public:
  explicit State(SDL_Window* window) : renderer_(MakeRenderer(window)), textures_(Get()) {}

  void DrawFrame() {
    screen_ = Device::Current().facts.screenSize;
    textures_.BeginFrame();
    Scenery& scenery = Scenery::Current();
    const std::vector<Scenery::Item>& items = scenery.Collect();
    crops_ = &scenery.Crops();
    PaintAll(items);
    while (textures_.StartAnew()) PaintAll(items);
    Submit();
  }

  SDL_Renderer* Get() const { return renderer_.get(); }
  Figures figures;

  // ---- what graphics draw ----

  void Draw(const Sprite& sprite, Box part, Box place, Color color, bool glows) override {
    const Placement& to = item_->toScreen;
    DrawPart(sprite, part, to.Apply({place.x, place.y, 0}).XY(), to.right * place.width, to.up * place.height, color,
             glows);
  }

  void Draw(const Sprite& sprite, Vec2 middle, Vec2 right, Vec2 up, Color color, bool glows) override {
    const Placement& to = item_->toScreen;
    const auto turned = [&](Vec2 v) { return to.right * v.x + to.up * v.y; };
    const Vec2 across = turned(right), along = turned(up);
    DrawPart(sprite, {0, 0, 1, 1}, to.Apply({middle.x, middle.y, 0}).XY() - across - along, across * 2, along * 2,
             color, glows);
  }

  void Draw(const Sprite* sprite, std::span<const Vertex> vertices, std::span<const std::uint32_t> triangles,
            Color tint, bool glows) override {
    if (triangles.size() < 3) return;
    const Textures::Spot& spot =
        sprite ? textures_.Find(*sprite, DensityOf(*sprite, vertices, triangles)) : textures_.White();
    if (!spot.texture) return;
    const Run& run = Into(spot, glows, 0);
    const int first = static_cast<int>(vertices_.size()) - run.firstVertex;
    const Box on =
        sprite ? spot.part : Box{spot.part.x + spot.part.width / 2, spot.part.y + spot.part.height / 2, 0, 0};
    for (const Vertex& vertex : vertices) {
      const Vec3 place = item_->toScreen.Apply({vertex.place.x, vertex.place.y, 0});
      vertices_.push_back({{place.x, screen_.y - place.y},
                           ToColor(vertex.color * tint),
                           {on.x + vertex.texture.x * on.width, on.y + vertex.texture.y * on.height}});
    }
    for (const std::uint32_t corner : triangles) indices_.push_back(first + static_cast<int>(corner));
  }

  void Draw(const Text& text, Box place, float unit, Color tint) override {
    const TextLayout& layout = text.LayoutFor(place.width / unit, place.height / unit);
    if (place.width <= 0) place = {-layout.room.x * unit / 2, -layout.room.y * unit / 2, 0, 0};
    const Placement& to = item_->toScreen;
    Hand hand{.origin = to.Apply({place.x, place.y, 0}).XY(), .right = to.right * unit, .up = to.up * unit};
    const float exact = layout.size * hand.up.Length();
    if (exact < 1) return;
    const bool rests = Rests(text, exact);
    hand.font = text.style.font;
    hand.pixels = static_cast<int>(rests ? std::lround(exact) : std::lround(NextStep(exact)));
    hand.unitsInPixel = layout.size / static_cast<float>(hand.pixels);
    hand.poses = text.poses;
    hand.isUpright = rests && hand.poses.empty() && hand.right.y == 0 && hand.up.x == 0 &&
                     std::abs(hand.right.x - hand.up.y) < 1e-4f;

    const TextStyle& style = text.style;
    const float shrunk = layout.size / style.size, stroke = style.stroke * shrunk / hand.unitsInPixel;
    const SDL_Color outline = ToColor({style.outline.r, style.outline.g, style.outline.b, style.outline.a * tint.a});
    if (style.drop > 0) Write(layout, hand, stroke, style.drop * shrunk, [&](const auto&) { return outline; });
    if (stroke > 0) Write(layout, hand, stroke, 0, [&](const auto&) { return outline; });
    const SDL_Color plain = ToColor(style.color * tint);
    Write(layout, hand, 0, 0, [&](const PlacedLetter& letter) {
      return letter.color ? ToColor({letter.color->r, letter.color->g, letter.color->b, tint.a}) : plain;
    });
    for (const PlacedLetter& letter : layout.letters) {
      if (!letter.sprite) continue;
      const float height = layout.size * unit, width = height * letter.sprite->size.x / letter.sprite->size.y;
      const Vec2 corner{place.x + letter.pen.x * unit, place.y + letter.pen.y * unit - height * pictureDepth};
      Draw(*letter.sprite, {0, 0, 1, 1}, {corner.x, corner.y, width, height}, {1, 1, 1, tint.a}, false);
    }
  }

 private:
  // How far a picture among letters reaches below their line.
  static constexpr float pictureDepth = 0.15f;

  // Triangles in one call: same texture, same way to mix, same crop.
  struct Run {
    SDL_Texture* texture;
    SDL_BlendMode mode;
    int crop;
    int firstVertex, firstIndex;
  };
  // How a text's letters come to the screen.
  struct Hand {
    Vec2 origin;     // of the text's box, in pixels
    Vec2 right, up;  // one of the text's units, in pixels
    int font = 0, pixels = 0;
    float unitsInPixel = 0;  // of the letters' pictures
    bool isUpright = false;  // and at rest: letters then stand on whole pixels, or they would blur
    std::span<const LetterPose> poses = {};
  };
  struct ShownText {
    std::uint32_t id = 0;
    float pixels = 0;
  };
  struct Destroy {
    void operator()(SDL_Renderer* renderer) const { SDL_DestroyRenderer(renderer); }
  };
  using Machine = std::unique_ptr<SDL_Renderer, Destroy>;

  // Without a depth buffer a processor that draws skips what an opaque background covers.
  static Machine MakeRenderer(SDL_Window* window) {
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    Machine renderer(SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED));
    if (!renderer) renderer.reset(SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE));
    if (!renderer) throw std::runtime_error(std::string("nothing can be drawn here: ") + SDL_GetError());
    return renderer;
  }

  void PaintAll(const std::vector<Scenery::Item>& items) {
    vertices_.clear();
    indices_.clear();
    runs_.clear();
    for (const Scenery::Item& item : items) {
      item_ = &item;
      Color tint = item.graphic->color;
      tint.a *= item.alpha;
      if (tint.a > 0.002f) item.graphic->Paint(*this, tint);
    }
  }

  // From the lower left corner, in pixels.
  void DrawPart(const Sprite& sprite, const Box& part, Vec2 corner, Vec2 right, Vec2 up, Color color, bool glows) {
    if (!IsSeen(corner, right, up)) return;
    const float across = std::abs(part.width) * static_cast<float>(sprite.width) / std::max(right.Length(), 0.1f);
    const float along = part.height * static_cast<float>(sprite.height) / std::max(up.Length(), 0.1f);
    // A middle piece that is stretched or squeezed tells by its other direction how small the drawing is shown.
    const auto isMiddle = [](float from, float length) {
      return std::min(from, from + length) > 0 && std::max(from, from + length) < 1;
    };
    const float density = isMiddle(part.x, part.width)    ? along
                          : isMiddle(part.y, part.height) ? across
                                                          : std::min(across, along);
    const Textures::Spot& spot = textures_.Find(sprite, density);
    if (spot.texture) AddQuad(Into(spot, glows, color.a), Within(spot, part), corner, right, up, ToColor(color));
  }

  // Whether a parallelogram touches the screen, or what is left of it here.
  bool IsSeen(Vec2 corner, Vec2 right, Vec2 up) const {
    const Box room =
        item_->crop < 0 ? Box{0, 0, screen_.x, screen_.y} : (*crops_)[static_cast<std::size_t>(item_->crop)];
    const float left = corner.x + std::min(right.x, 0.0f) + std::min(up.x, 0.0f);
    const float low = corner.y + std::min(right.y, 0.0f) + std::min(up.y, 0.0f);
    return left < room.x + room.width && left + std::abs(right.x) + std::abs(up.x) > room.x &&
           low < room.y + room.height && low + std::abs(right.y) + std::abs(up.y) > room.y;
  }

  // The first triangle tells how many of the drawing's pixels come to one of the screen's. It may show no more of the
  // drawing than a line across. Bent shapes show steps earlier than upright ones, so they count as somewhat smaller.
  float DensityOf(const Sprite& sprite, std::span<const Vertex> vertices,
                  std::span<const std::uint32_t> triangles) const {
    const Placement& to = item_->toScreen;
    const Vertex& a = vertices[triangles[0]];
    const auto along = [&](const Vertex& b) {
      const Vec2 drawn =
          (b.texture - a.texture) * Vec2{static_cast<float>(sprite.width), static_cast<float>(sprite.height)};
      const Vec2 way = b.place - a.place;
      return drawn.Length() / std::max((to.right * way.x + to.up * way.y).Length(), 0.1f);
    };
    constexpr float bent = 1.35f;
    return bent * std::max(along(vertices[triangles[1]]), along(vertices[triangles[2]]));
  }

  static Box Within(const Textures::Spot& spot, const Box& part) {
    const Box& on = spot.part;
    return {on.x + part.x * on.width, on.y + part.y * on.height, part.width * on.width, part.height * on.height};
  }

  const Run& Into(const Textures::Spot& spot, bool glows, float alpha) {
    const SDL_BlendMode mode = glows                         ? SDL_BLENDMODE_ADD
                               : spot.isOpaque && alpha >= 1 ? SDL_BLENDMODE_NONE
                                                             : SDL_BLENDMODE_BLEND;
    if (runs_.empty() || runs_.back().texture != spot.texture || runs_.back().mode != mode ||
        runs_.back().crop != item_->crop)
      runs_.push_back(
          {spot.texture, mode, item_->crop, static_cast<int>(vertices_.size()), static_cast<int>(indices_.size())});
    return runs_.back();
  }

  // Cuts an upright picture at the screen's edges. Where a processor draws, a single one that reaches beyond them makes
  // the whole call cost twice as much.
  void CutAtScreen(Box& texture, Vec2& corner, Vec2& right, Vec2& up) const {
    if (right.y != 0 || up.x != 0) return;
    const auto cut = [](float& from, float& length, float end, float& texture, float& textureLength) {
      const float first = std::clamp(from, 0.0f, end), last = std::clamp(from + length, 0.0f, end);
      if (length == 0 || (first == from && last == from + length)) return;
      const float perPixel = textureLength / length;
      texture += (first - from) * perPixel;
      textureLength = (last - first) * perPixel;
      from = first;
      length = last - first;
    };
    cut(corner.x, right.x, screen_.x, texture.x, texture.width);
    float bottom = texture.y + texture.height, upwards = -texture.height;
    cut(corner.y, up.y, screen_.y, bottom, upwards);
    texture.y = bottom + upwards;
    texture.height = -upwards;
  }

  // From the lower left corner, in pixels of the screen. SDL refuses a whole call when a texture coordinate leaves the
  // texture, by rounding as well.
  void AddQuad(const Run& run, Box texture, Vec2 corner, Vec2 right, Vec2 up, SDL_Color color) {
    CutAtScreen(texture, corner, right, up);
    const int first = static_cast<int>(vertices_.size()) - run.firstVertex;
    const auto within = [](float share) { return std::clamp(share, 0.0f, 1.0f); };
    const float left = within(texture.x), top = within(texture.y);
    const float end = within(texture.x + texture.width), bottom = within(texture.y + texture.height);
    const auto add = [&](Vec2 place, float u, float v) {
      vertices_.push_back({{place.x, screen_.y - place.y}, color, {u, v}});
    };
    add(corner + up, left, top);
    add(corner + up + right, end, top);
    add(corner + right, end, bottom);
    add(corner, left, bottom);
    for (const int index : {0, 1, 2, 0, 2, 3}) indices_.push_back(first + index);
  }

  // ---- letters ----

  // Whether a text has the size that it had in the last frame, or is new.
  bool Rests(const Text& text, float pixels) {
    if (shownTexts_.size() <= text.Slot()) shownTexts_.resize(text.Slot() + 64);
    const ShownText before = std::exchange(shownTexts_[text.Slot()], {text.Id(), pixels});
    return before.id != text.Id() || before.pixels == pixels;
  }

  // While a text grows or shrinks, letters of the next step serve, made smaller: a set of letters for each frame would
  // cost more than anybody sees.
  static float NextStep(float pixels) {
    constexpr float step = 1.25f;
    return std::pow(step, std::ceil(std::log(pixels) / std::log(step)));
  }

  template <class ColorOf>
  void Write(const TextLayout& layout, const Hand& hand, float stroke, float drop, ColorOf colorOf) {
    const float pixel = hand.isUpright ? 1 : hand.unitsInPixel;
    const Vec2 straightRight = hand.isUpright ? Vec2{1, 0} : hand.right * pixel,
               straightUp = hand.isUpright ? Vec2{0, 1} : hand.up * pixel;
    const auto whole = [](Vec2 place) { return Vec2{std::round(place.x), std::round(place.y)}; };
    const Vec2 origin = hand.isUpright ? whole(hand.origin) - whole(hand.up * drop) : hand.origin - hand.up * drop;
    for (const PlacedLetter& letter : layout.letters) {
      if (letter.sprite || letter.letter <= U' ') continue;
      const Textures::LetterSpot& spot = textures_.Find(letter.letter, hand.font, hand.pixels, stroke);
      if (!spot.texture) continue;
      const auto number = static_cast<std::size_t>(&letter - layout.letters.data());
      const LetterPose pose = number < hand.poses.size() ? hand.poses[number] : LetterPose{};
      const Vec2 place = letter.pen + pose.shift;
      Vec2 pen = hand.right * place.x + hand.up * place.y, right = straightRight, up = straightUp;
      if (hand.isUpright) pen = whole(pen);
      if (pose.turn != 0) {
        const float angle = pose.turn * std::numbers::pi_v<float> / 180, sine = std::sin(angle),
                    cosine = std::cos(angle);
        right = straightRight * cosine + straightUp * sine;
        up = straightUp * cosine - straightRight * sine;
      }
      const Vec2 corner = origin + pen + right * spot.place.x + up * spot.place.y;
      const Vec2 across = right * spot.size.x, along = up * spot.size.y;
      if (IsSeen(corner, across, along))
        AddQuad(Into(spot, false, 0), spot.part, corner, across, along, colorOf(letter));
    }
  }

  // ---- to the machine ----

  void SetCrop(int crop) {
    if (crop < 0) {
      SDL_RenderSetClipRect(Get(), nullptr);
      return;
    }
    const Box& box = (*crops_)[static_cast<std::size_t>(crop)];
    const auto whole = [](float value) { return static_cast<int>(std::lround(value)); };
    const SDL_Rect rect{whole(box.x), whole(screen_.y - box.y - box.height), std::max(whole(box.width), 1),
                        std::max(whole(box.height), 1)};
    SDL_RenderSetClipRect(Get(), &rect);
  }

  void Submit() {
    const Ref<Camera> camera = Camera::Main();
    const SDL_Color background = ToColor(camera ? camera->background : Color{0, 0, 0, 1});
    SDL_SetRenderDrawColor(Get(), background.r, background.g, background.b, 255);
    SDL_RenderClear(Get());
    int crop = -1;
    for (std::size_t i = 0; i < runs_.size(); ++i) {
      const Run& run = runs_[i];
      if (run.crop != crop) SetCrop(crop = run.crop);
      const bool isLast = i + 1 == runs_.size();
      const int vertexEnd = isLast ? static_cast<int>(vertices_.size()) : runs_[i + 1].firstVertex;
      const int indexEnd = isLast ? static_cast<int>(indices_.size()) : runs_[i + 1].firstIndex;
      SDL_SetTextureBlendMode(run.texture, run.mode);
      SDL_RenderGeometry(Get(), run.texture, &vertices_[static_cast<std::size_t>(run.firstVertex)],
                         vertexEnd - run.firstVertex, &indices_[static_cast<std::size_t>(run.firstIndex)],
                         indexEnd - run.firstIndex);
    }
    if (crop >= 0) SetCrop(-1);
    figures = {static_cast<int>(runs_.size()), static_cast<int>(indices_.size() / 3)};
  }

  Machine renderer_;
  Textures textures_;
  std::vector<ShownText> shownTexts_;  // by the texts' slots

  // of the frame that is being drawn
  Vec2 screen_;
  const std::vector<Box>* crops_ = nullptr;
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

void Renderer::Open(SDL_Window* window) {
  state_ = std::make_unique<State>(window);
  keepsPicture_ = false;
}

void Renderer::OpenUnseen(Vec2 pixels) {
  SDL_setenv("SDL_VIDEODRIVER", "offscreen", 0);
  if (SDL_Init(SDL_INIT_VIDEO)) throw std::runtime_error(std::string("nothing can be drawn here: ") + SDL_GetError());
  Close();
  unseen_ = SDL_CreateWindow("", 0, 0, static_cast<int>(pixels.x), static_cast<int>(pixels.y), SDL_WINDOW_HIDDEN);
  Device::Current().facts.screenSize = pixels;
  Open(unseen_);
}

void Renderer::Close() {
  state_.reset();
  if (unseen_) SDL_DestroyWindow(std::exchange(unseen_, nullptr));
}

void Renderer::Draw(bool present) {
  if (!state_ || (present && keepsPicture_)) return;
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

Picture Renderer::Take() {
  if (!state_) throw std::logic_error("nothing was drawn");
  Draw(false);
  Picture picture;
  SDL_GetRendererOutputSize(state_->Get(), &picture.width, &picture.height);
  picture.colors.resize(static_cast<std::size_t>(picture.width) * static_cast<std::size_t>(picture.height));
  SDL_RenderReadPixels(state_->Get(), nullptr, SDL_PIXELFORMAT_BGRA32, picture.colors.data(), picture.width * 4);
  return picture;
}

void Picture::Save(const std::string& file) const {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = static_cast<png_uint_32>(width);
  image.height = static_cast<png_uint_32>(height);
  image.format = PNG_FORMAT_BGRA;
  if (!png_image_write_to_file(&image, file.c_str(), 0, colors.data(), 0, nullptr))
    throw std::runtime_error(file + ": the picture cannot be written: " + image.message);
}

}  // namespace engine
