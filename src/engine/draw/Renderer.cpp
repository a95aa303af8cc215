#include "engine/draw/Renderer.h"

#include <SDL.h>
#include <png.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <numbers>
#include <span>
#include <stdexcept>
#include <string_view>

#include "engine/device/Device.h"
#include "engine/device/Heap.h"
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

  // Tells whether there is something new to show. While a player thinks there mostly is not, and the machine rests.
  bool DrawFrame(bool isToBeShown) {
    screen_ = Device::Current().facts.screenSize;
    margin_ = Margin();
    const Ref<Camera> camera = Camera::Main();
    frame_.background = ToColor(camera ? camera->background : Color{0, 0, 0, 1});
    textures_.BeginFrame();
    Scenery& scenery = Scenery::Current();
    const std::vector<Scenery::Item>& items = scenery.Collect();
    frame_.crops = scenery.Crops();
    PaintAll(items);
    while (textures_.StartAnew()) PaintAll(items);
    frame_.picturesMade = textures_.PicturesMade();
    if (isToBeShown && isShown_ && LookSame(frame_, shown_)) return false;
    const SDL_Rect area = isToBeShown ? AreaToDraw() : Screen();
    Submit(area);
    if (HasLostRest(area)) Submit(Screen());
    if (!isToBeShown) {
      changes_.fill(Screen());
      return false;
    }
    std::swap(frame_, shown_);
    return isShown_ = true;
  }
  void ForgetShown() { isShown_ = false; }
  bool Prepare(const Sprite& sprite) { return textures_.Prepare(sprite); }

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
    const float alpha = tint.a * std::ranges::min(vertices, {}, [](const Vertex& one) { return one.color.a; }).color.a;
    const Run& run = Into(spot, glows, alpha);
    const int first = static_cast<int>(frame_.vertices.size()) - run.firstVertex;
    const Box on =
        sprite ? spot.part : Box{spot.part.x + spot.part.width / 2, spot.part.y + spot.part.height / 2, 0, 0};
    for (const Vertex& vertex : vertices) {
      const Vec3 place = item_->toScreen.Apply({vertex.place.x, vertex.place.y, 0});
      frame_.vertices.push_back({ToMachine(place.XY()),
                                 ToColor(vertex.color * tint),
                                 {on.x + vertex.texture.x * on.width, on.y + vertex.texture.y * on.height}});
    }
    for (const std::uint32_t corner : triangles) frame_.indices.push_back(first + static_cast<int>(corner));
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
  // All that decides what a frame looks like.
  struct Frame {
    SDL_Color background{};
    std::vector<Box> crops;
    std::vector<SDL_Vertex> vertices;
    std::vector<int> indices;
    std::vector<Run> runs;
    std::size_t picturesMade = 0;  // a new one may stand where a run found another before

    int VertexEnd(std::size_t run) const {
      return run + 1 < runs.size() ? runs[run + 1].firstVertex : static_cast<int>(vertices.size());
    }
    int IndexEnd(std::size_t run) const {
      return run + 1 < runs.size() ? runs[run + 1].firstIndex : static_cast<int>(indices.size());
    }
    std::array<SDL_Vertex, 3> Triangle(const Run& run, int firstIndex) const {
      const auto corner = [&](int which) {
        return vertices[static_cast<std::size_t>(run.firstVertex +
                                                 indices[static_cast<std::size_t>(firstIndex + which)])];
      };
      return {corner(0), corner(1), corner(2)};
    }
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

  template <class T>
  static std::string_view Bytes(const std::vector<T>& list) {
    return {reinterpret_cast<const char*>(list.data()), list.size() * sizeof(T)};
  }
  // The same things, though perhaps in other places and colours.
  static bool ShowSame(const Frame& a, const Frame& b) {
    return a.picturesMade == b.picturesMade && std::memcmp(&a.background, &b.background, sizeof a.background) == 0 &&
           Bytes(a.runs) == Bytes(b.runs) && Bytes(a.crops) == Bytes(b.crops) && a.indices.size() == b.indices.size();
  }
  static bool LookSame(const Frame& a, const Frame& b) {
    return ShowSame(a, b) && Bytes(a.vertices) == Bytes(b.vertices) && Bytes(a.indices) == Bytes(b.indices);
  }

  void PaintAll(const std::vector<Scenery::Item>& items) {
    frame_.vertices.clear();
    frame_.indices.clear();
    frame_.runs.clear();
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
        item_->crop < 0 ? Box{0, 0, screen_.x, screen_.y} : frame_.crops[static_cast<std::size_t>(item_->crop)];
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
    if (frame_.runs.empty() || frame_.runs.back().texture != spot.texture || frame_.runs.back().mode != mode ||
        frame_.runs.back().crop != item_->crop)
      frame_.runs.push_back({spot.texture, mode, item_->crop, static_cast<int>(frame_.vertices.size()),
                             static_cast<int>(frame_.indices.size())});
    return frame_.runs.back();
  }

  // From the lower left corner, in pixels of the screen. SDL refuses a whole call when a texture coordinate leaves the
  // texture, by rounding as well.
  void AddQuad(const Run& run, Box texture, Vec2 corner, Vec2 right, Vec2 up, SDL_Color color) {
    const int first = static_cast<int>(frame_.vertices.size()) - run.firstVertex;
    const auto within = [](float share) { return std::clamp(share, 0.0f, 1.0f); };
    const float left = within(texture.x), top = within(texture.y);
    const float end = within(texture.x + texture.width), bottom = within(texture.y + texture.height);
    const auto add = [&](Vec2 place, float u, float v) {
      frame_.vertices.push_back({ToMachine(place), color, {u, v}});
    };
    add(corner + up, left, top);
    add(corner + up + right, end, top);
    add(corner + right, end, bottom);
    add(corner, left, bottom);
    for (const int index : {0, 1, 2, 0, 2, 3}) frame_.indices.push_back(first + index);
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

  // Where a processor draws, one triangle that leaves the area in which it may draw makes the whole call cost twice as
  // much. So the area goes on round the screen, as far as the machine allows.
  float Margin() const {
    constexpr float enough = 4000;
    return std::clamp(std::floor((longestArea_ - std::max(screen_.x, screen_.y)) / 2), 0.0f, enough);
  }
  SDL_FPoint ToMachine(Vec2 place) const { return {place.x + margin_, screen_.y - place.y + margin_}; }

  // The screen within the area in which the machine may draw.
  SDL_Rect Screen() const {
    const int margin = static_cast<int>(margin_);
    return {margin, margin, static_cast<int>(screen_.x), static_cast<int>(screen_.y)};
  }

  // A processor draws no more than what has changed, such as a hand that points while all else rests. What it draws
  // over is one of the window's last pictures, not always the very last.
  SDL_Rect AreaToDraw() {
    if (!isProcessor_) return Screen();
    std::ranges::rotate(changes_, changes_.begin() + 1);
    changes_.back() = isShown_ && ShowSame(frame_, shown_) ? Changed() : Screen();
    SDL_Rect area{};
    for (const SDL_Rect& change : changes_) SDL_UnionRect(&area, &change, &area);
    return area;
  }

  // A window that was resized since the frame began has a new picture, which would be black round the area. The driver
  // takes the window's size when it begins to draw: whoever listens before that misses some.
  bool HasLostRest(const SDL_Rect& area) {
    const SDL_Rect screen = Screen();
    if (SDL_RectEquals(&area, &screen)) return false;
    SDL_RenderFlush(Get());
    SDL_PumpEvents();
    return SDL_HasEvent(SDL_WINDOWEVENT);
  }

  // Round all triangles that differ from those that the window shows.
  SDL_Rect Changed() const {
    const SDL_FPoint end{screen_.x + 2 * margin_, screen_.y + 2 * margin_};
    SDL_FPoint low = end, high{};
    for (std::size_t i = 0; i < frame_.runs.size(); ++i)
      for (int index = frame_.runs[i].firstIndex; index < frame_.IndexEnd(i); index += 3) {
        const auto now = frame_.Triangle(frame_.runs[i], index), before = shown_.Triangle(frame_.runs[i], index);
        if (std::memcmp(&now, &before, sizeof now) == 0) continue;
        for (const auto& triangle : {now, before})
          for (const auto& [place, color, texture] : triangle) {
            low = {std::clamp(place.x, 0.0f, low.x), std::clamp(place.y, 0.0f, low.y)};
            high = {std::clamp(place.x, high.x, end.x), std::clamp(place.y, high.y, end.y)};
          }
      }
    const int left = static_cast<int>(low.x) - 1, top = static_cast<int>(low.y) - 1;
    const SDL_Rect all{left, top, static_cast<int>(high.x) + 2 - left, static_cast<int>(high.y) + 2 - top};
    const SDL_Rect screen = Screen();
    SDL_Rect changed{};
    SDL_IntersectRect(&all, &screen, &changed);
    return changed;
  }

  // False when nothing of the area is left.
  bool SetCrop(int crop, const SDL_Rect& area) {
    SDL_Rect rect = area;
    if (crop >= 0) {
      const Box& box = frame_.crops[static_cast<std::size_t>(crop)];
      const auto whole = [](float value) { return static_cast<int>(std::lround(value)); };
      const SDL_FPoint corner = ToMachine({box.x, box.y + box.height});
      const SDL_Rect cropped{whole(corner.x), whole(corner.y), whole(box.width), whole(box.height)};
      if (!SDL_IntersectRect(&cropped, &area, &rect)) return false;
    }
    SDL_RenderSetClipRect(Get(), &rect);
    return true;
  }

  void Submit(const SDL_Rect& area) {
    const SDL_Color& background = frame_.background;
    SDL_SetRenderDrawColor(Get(), background.r, background.g, background.b, 255);
    const SDL_Rect screen = Screen(), around{-screen.x, -screen.y, screen.w + 2 * screen.x, screen.h + 2 * screen.y};
    const bool isWhole = SDL_RectEquals(&area, &screen);
    if (isWhole) SDL_RenderClear(Get());
    SDL_RenderSetViewport(Get(), &around);
    if (!isWhole) SDL_RenderFillRect(Get(), &area);
    int crop = -1;
    bool isSeen = SetCrop(crop, area);
    for (std::size_t i = 0; i < frame_.runs.size(); ++i) {
      const Run& run = frame_.runs[i];
      if (run.crop != crop) isSeen = SetCrop(crop = run.crop, area);
      if (!isSeen) continue;
      SDL_SetTextureBlendMode(run.texture, run.mode);
      SDL_RenderGeometry(Get(), run.texture, &frame_.vertices[static_cast<std::size_t>(run.firstVertex)],
                         frame_.VertexEnd(i) - run.firstVertex,
                         &frame_.indices[static_cast<std::size_t>(run.firstIndex)],
                         frame_.IndexEnd(i) - run.firstIndex);
    }
    SDL_RenderSetClipRect(Get(), nullptr);
    SDL_RenderSetViewport(Get(), nullptr);
    figures = {static_cast<int>(frame_.runs.size()), static_cast<int>(frame_.indices.size() / 3)};
  }

  Machine renderer_;
  float longestArea_ = static_cast<float>(LongestArea(Get()));
  Textures textures_;
  std::vector<ShownText> shownTexts_;  // by the texts' slots
  Frame shown_;                        // by the window
  bool isShown_ = false;               // unless it has lost it
  const bool isProcessor_ = IsProcessor(Get());
  std::array<SDL_Rect, 4> changes_{};  // what differed in each of its last pictures from the one before

  // of the frame that is being drawn
  Vec2 screen_;
  float margin_ = 0;  // of the area round it
  const Scenery::Item* item_ = nullptr;
  Frame frame_;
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
  if (!state_->DrawFrame(present)) return;
  SDL_Window* const window = SDL_RenderGetWindow(state_->Get());
  if (window != unseen_ && SDL_GetWindowFlags(window) & SDL_WINDOW_HIDDEN) {
    Finish();  // or it would stand there empty until the machine has drawn
    SDL_ShowWindow(window);
  }
  SDL_RenderPresent(state_->Get());
  if (picturesShown_ == 0 && IsProcessor(state_->Get())) Heap::FetchRoomForPictures();
  // A display waits for its pictures. Where there is none they would pile up, some megabytes each.
  constexpr int mostWaiting = 4;
  if (++picturesShown_ % mostWaiting == 0 && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") Finish();
}

void Renderer::DrawAnew() {
  if (state_) state_->ForgetShown();
}

bool Renderer::Prepare(const Sprite& sprite) { return state_ && state_->Prepare(sprite); }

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
