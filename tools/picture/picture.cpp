// Draws a template into PNG files, without a display. `./picture` without a name tells how.
#include <SDL.h>
#include <SDL_image.h>
#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <vector>

#include "autoplay/sheets/SheetsRoom.h"
#include "config/LocalizationHelper.h"
#include "debug/DebugRoom.h"
#include "editor/Editor.h"
#include "editor/pages/EditPages.h"
#include "engine/controls/Input.h"
#include "engine/controls/Pointer.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Animator.h"
#include "engine/ui/LayoutBox.h"
#include "engine/ui/Templates.h"
#include "puzzle/views/BoardEffect.h"
#include "spare/screens/SpareClasses.h"
#include "startup/Classes.h"
#include "startup/Game.h"

using namespace engine;

namespace {

// Printed by `main` when it is called without arguments, which then ends with 2, while a failed
// run ends with 1. The defaults it speaks of are filled in by `AddDefaults`.
constexpr const char* help = R"(./picture TEMPLATE [OPTION...]

draws a screen at the three sizes that it must suit, a thing of the board at several moments of its first second, and
prints where the pictures lie. LANG=ko before it shows words as a Korean device does.

  --size 1080x1920         only this size; can be said again
  --over LobbyMain,Dim     on top of these
  --at 0.1,0.3,0.6         at these moments after it was made, side by side
  --play gold_idle         while it plays this clip, or this part of an effect
  --press BtnNext          while a finger comes down on that object, for 0.15 seconds
  --notch                  on a phone with a camera at the top and a bar at the bottom
  --zoom 4                 so many cells of the board across the picture
)";

// What the command line asks for. `sizes` and `moments` stay empty when nothing was said about
// them, which is how `AddDefaults` knows that it must choose. An empty `clip` or `press` means
// none.
struct Wishes {
  std::string name, clip, press;
  std::vector<std::string> below;
  std::vector<Vec2> sizes;
  std::vector<float> moments;
  bool hasNotch = false;
  float zoom = 3.2f;
};

// Keeps empty parts: "a,,b" gives three, "a," gives two and "" gives one empty part, so the result
// is never empty. An empty part under `--at` therefore ends the program, because `std::stof`
// throws on it.
std::vector<std::string> Split(const std::string& list) {
  std::vector<std::string> parts;
  for (std::size_t from = 0; from <= list.size();) {
    const std::size_t comma = std::min(list.find(',', from), list.size());
    parts.push_back(list.substr(from, comma - from));
    from = comma + 1;
  }
  return parts;
}

// Goes through the words once, and options may stand before or after the name. `--size` and `--at`
// add to what was said before, while the other options that take a value replace it.
Wishes Read(const std::vector<std::string>& words) {
  Wishes wishes;
  for (std::size_t i = 0; i < words.size(); ++i) {
    const std::string& word = words[i];
    // Moves `i` on to the value, so that the loop's own step then passes over it. `word` still
    // refers to the option itself, which the message needs.
    const auto next = [&] {
      if (i + 1 == words.size()) throw std::invalid_argument(word + " needs a value");
      return words[++i];
    };
    if (word == "--size") {
      Vec2 size;
      if (std::sscanf(next().c_str(), "%fx%f", &size.x, &size.y) != 2)
        throw std::invalid_argument("a size looks like 1080x1920");
      wishes.sizes.push_back(size);
    } else if (word == "--over") {
      wishes.below = Split(next());
    } else if (word == "--at") {
      for (const std::string& moment : Split(next())) wishes.moments.push_back(std::stof(moment));
    } else if (word == "--play") {
      wishes.clip = next();
    } else if (word == "--press") {
      wishes.press = next();
    } else if (word == "--notch") {
      wishes.hasNotch = true;
    } else if (word == "--zoom") {
      // A second name lands here too, since only one template can be drawn; more of them go under
      // `--over`.
      wishes.zoom = std::stof(next());
    } else if (word.starts_with("-") || !wishes.name.empty()) {
      throw std::invalid_argument("there is no option " + word);
    } else {
      wishes.name = word;
    }
  }
  if (wishes.name.empty()) throw std::invalid_argument("which template?");
  return wishes;
}

// Checks the template before making it, and the first fault found ends the run with its text.
// `parent` may be null, as it is for the template that `Draw` shows.
Ref<SceneObject> Make(const std::string& name, SceneObject* parent) {
  for (const std::string& fault : Templates::Check(name)) throw std::runtime_error(fault);
  return Templates::Make(name, parent);
}

// Searches depth first and returns the first match, so of two objects with one name the earlier
// branch wins. `object` itself is not compared, only what lies beneath it. Empty if there is none.
Ref<SceneObject> Below(const SceneObject& object, const std::string& name) {
  for (SceneObject* child : object.Children()) {
    if (child->name == name) return child;
    if (const Ref<SceneObject> found = Below(*child, name)) return found;
  }
  return {};
}

// Makes the template once in a world of its own, only to learn whether it has a rect: with one it
// counts as a screen, without one as a thing of the board. That world is gone before `Draw` makes
// its own. Since the template is made even if nothing is left to choose, a faulty name fails here,
// before any window opens.
void AddDefaults(Wishes& wishes) {
  World world;
  const bool isScreen = Make(wishes.name, &world.Make("cupboard", nullptr, false))->HasRect();
  if (wishes.sizes.empty())
    wishes.sizes =
        isScreen ? std::vector<Vec2>{{1080, 1920}, {1080, 2400}, {1536, 2048}} : std::vector<Vec2>{{360, 360}};
  // A screen gets one picture at each of three sizes. A thing of the board gets six moments of 360
  // pixels each, which become one strip 2160 pixels wide.
  if (wishes.moments.empty())
    wishes.moments = isScreen ? std::vector{1.5f} : std::vector{0.03f, 0.1f, 0.2f, 0.35f, 0.6f, 1.0f};
}

// An effect goes first: if the object has a `BoardEffect`, the clip is handed to that and an
// `Animator` beside it is not asked. Only for an animator is the name checked here.
void Play(SceneObject& shown, const std::string& clip) {
  if (const Ref<BoardEffect> effect = shown.Get<BoardEffect>()) return effect->Begin(clip);
  const Ref<Animator> animator = shown.Get<Animator>();
  if (!animator || !animator->Has(clip)) throw std::runtime_error("there is no clip '" + clip + "'");
  animator->Play(clip);
}

// A picture of each moment, in the order of time.
std::vector<SDL_Surface*> Draw(const Wishes& wishes, Vec2 size, const std::string& file) {
  SDL_Window* window =
      SDL_CreateWindow("", 0, 0, static_cast<int>(size.x), static_cast<int>(size.y), SDL_WINDOW_OPENGL);
  if (!window) throw std::runtime_error(SDL_GetError());
  Renderer::Current().Open(window);
  std::vector<SDL_Surface*> pictures;
  {
    // This block ends the world, and with it the objects, before the renderer closes and the
    // window goes.
    World world;
    DeviceFacts& facts = Device::Current().facts;
    facts.company = Game().company;
    facts.screenSize = facts.displaySize = size;
    // At a height of 1920 `notch` is 76.8: the safe area begins at 38.4 and is 1804.8 high, which
    // leaves 76.8 at its other end. Without `--notch` it is the whole screen.
    const float notch = wishes.hasNotch ? size.y * 0.04f : 0;
    facts.safeArea = {0, notch / 2, size.x, size.y - notch * 1.5f};
    Layout::Begin();
    LocalizationHelper::Initialize();
    Camera& camera = world.Make("Camera").Add<Camera>();
    camera.background = Color::Hex(0x2A2152);
    // The camera's size is half the height it sees, so the wished width is halved and divided by
    // the aspect. At 1080x1920 the aspect is 0.5625, and 3.2 cells across give 1.6 / 0.5625 =
    // 2.84.
    camera.size = wishes.zoom / 2 / camera.Aspect();
    SceneObject& canvas = world.Make("MainCanvas");
    canvas.Add<Canvas>();
    for (const std::string& name : wishes.below) Make(name, &canvas);
    Ref<SceneObject> shown = Make(wishes.name, nullptr);
    // Only something with a rect and no canvas of its own needs this one. A thing of the board
    // stays in the world, where the camera sees it. The templates of `--over` were put on the
    // canvas before, so this one comes after them.
    if (shown->HasRect() && !shown->Get<Canvas>()) shown->SetParent(&canvas, SceneObject::Keep::Local);
    // A step without time: the world has been through one before a clip begins or a finger is
    // placed, and the moments still count from zero.
    world.Step(0);
    if (!wishes.clip.empty()) Play(*shown, wishes.clip);
    Vec2 finger;
    if (!wishes.press.empty()) {
      const Ref<SceneObject> pressed = Below(*shown, wishes.press);
      if (!pressed) throw std::runtime_error("there is no object '" + wishes.press + "'");
      finger = Canvas::ToScreen(*pressed, {});
      Pointer::Current();
      Input::Current().TouchDown(finger);
    }
    // Counts on through all moments and is not set back, so each moment goes on from the one
    // before. 0.03 seconds is 1.8 frames and so takes two steps. A moment earlier than its
    // predecessor takes no step and shows the same state again, so they must be given in rising
    // order.
    int frame = 0;
    for (const float moment : wishes.moments) {
      for (; static_cast<float>(frame) < moment * 60; ++frame) {
        // Nine steps of 1/60 second are the 0.15 seconds of the press. Moments up to then show the
        // object held down, later ones show it let go.
        if (frame == 9 && !wishes.press.empty()) Input::Current().TouchUp(finger);
        world.Step(1 / 60.0);
      }
      // Every moment goes through the same file and is read back at once, before the next
      // overwrites it. After the loop the file holds the last moment, which is already the
      // finished picture if there was only one.
      Renderer::Current().Save(file);
      pictures.push_back(IMG_Load(file.c_str()));
    }
  }
  Renderer::Current().Close();
  SDL_DestroyWindow(window);
  return pictures;
}

// Needs at least one picture, and takes the size of the first for all. The strip replaces the
// single moment that `Draw` left in `file`.
void SaveSideBySide(const std::vector<SDL_Surface*>& pictures, const std::string& file) {
  if (pictures.size() == 1) return;  // it lies there already
  const int width = pictures[0]->w, height = pictures[0]->h, count = static_cast<int>(pictures.size());
  SDL_Surface* all = SDL_CreateRGBSurfaceWithFormat(0, width * count, height, 32, SDL_PIXELFORMAT_RGBA32);
  for (int i = 0; i < count; ++i) {
    SDL_Rect place{i * width, 0, width, height};
    SDL_BlitSurface(pictures[static_cast<std::size_t>(i)], nullptr, all, &place);
  }
  IMG_SavePNG(all, file.c_str());
  SDL_FreeSurface(all);
}

}  // namespace

int main(int count, char** words) try {
  if (count < 2) return fmt::print("{}", help), 2;
  Wishes wishes = Read({words + 1, words + count});
  // A driver named in the environment wins. The hint must be set before `SDL_Init`, which chooses
  // the driver.
  if (!std::getenv("SDL_VIDEODRIVER")) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  if (SDL_Init(SDL_INIT_VIDEO)) throw std::runtime_error(SDL_GetError());
  // On Linux this link leads to the running program, so the drawings and the pictures lie beside
  // it, whatever folder it is called from.
  const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
  Sprites::Open(program / "art");
  RegisterClasses();
  RegisterDebug();
  RegisterEditor();
  RegisterEditPages();
  RegisterSheets();
  RegisterSpare();
  // Makes the first template, so the drawings must be open and the classes registered by now.
  AddDefaults(wishes);
  const std::string folder = program / "pictures";
  std::filesystem::create_directories(folder);
  for (const Vec2 size : wishes.sizes) {
    // Only the name and the size are in the file's name: another run with a different clip, press
    // or moments overwrites the picture.
    const std::string file = fmt::format("{}/{}-{}x{}.png", folder, wishes.name, size.x, size.y);
    SaveSideBySide(Draw(wishes, size, file), file);
    fmt::print("{}\n", file);
  }
  return 0;
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
