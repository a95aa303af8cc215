/*
 * Joins the game to SDL: it owns the window, turns events into touches, keys, typing and
 * life-cycle calls, and keeps the device's facts about the screen. The constructor starts SDL,
 * loads OpenGL's library on another thread and connects links and clipboard. Listen hands waiting
 * events to Hear; EndFrame passes on the game's wishes and sleeps until the next frame is due.
 * Scripted input is pushed into SDL's queue and so takes the same way through Hear as a player's.
 * SDL counts y downwards, Input gets it upwards.
 */
#include "engine/app/Window.h"

#include <SDL.h>
#include <spawn.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <csignal>
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <utility>

#include "engine/controls/Input.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/device/Cards.h"
#include "engine/device/Device.h"
#include "engine/device/LifeCycle.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"

namespace engine {

namespace {

constexpr Vec2 phone{1080, 1920};
constexpr float shareOfDesktop = 0.85f;
constexpr int longestSleep = 500;  // milliseconds, after which a signal is seen
// Marks a free place in `fingers_`.
constexpr std::int64_t noFinger = INT64_MIN;

// A signal handler may do little more than set a flag of this type. Listen sees it and quits from
// the normal course of the program.
volatile std::sig_atomic_t wasTerminated = 0;

// A phone's shape that leaves the desktop room round it.
Vec2 SensibleSize() {
  // These values stand if SDL cannot tell the desktop's size. On a desktop of 1920 x 1080 the
  // height decides: 1080 * 0.85 / 1920 is about 0.478, which makes the window 516 wide. The 1 in
  // the list keeps it from growing beyond the phone's size.
  SDL_Rect desktop{0, 0, static_cast<int>(phone.x), static_cast<int>(phone.y)};
  SDL_GetDisplayUsableBounds(0, &desktop);
  const float fit = std::min({1.0f, static_cast<float>(desktop.h) * shareOfDesktop / phone.y,
                              static_cast<float>(desktop.w) * shareOfDesktop / phone.x});
  return {std::floor(phone.x * fit), std::floor(phone.y * fit)};
}

struct KeyRow {
  SDL_Keycode code;
  Key key;
};
constexpr KeyRow keyRows[]{
    {SDLK_ESCAPE, Key::Back},
    {SDLK_AC_BACK, Key::Back},
    {SDLK_RETURN, Key::Return},
    {SDLK_KP_ENTER, Key::Return},
    {SDLK_TAB, Key::Tab},
    {SDLK_SPACE, Key::Space},
    {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_DELETE, Key::Delete},
    {SDLK_INSERT, Key::Insert},
    {SDLK_LEFT, Key::Left},
    {SDLK_RIGHT, Key::Right},
    {SDLK_UP, Key::Up},
    {SDLK_DOWN, Key::Down},
    {SDLK_HOME, Key::Home},
    {SDLK_END, Key::End},
    {SDLK_PAGEUP, Key::PageUp},
    {SDLK_PAGEDOWN, Key::PageDown},
    {SDLK_LSHIFT, Key::LeftShift},
    {SDLK_RSHIFT, Key::RightShift},
    {SDLK_LCTRL, Key::LeftControl},
    {SDLK_RCTRL, Key::RightControl},
    {SDLK_LALT, Key::LeftAlt},
    {SDLK_RALT, Key::RightAlt},
    {SDLK_MINUS, Key::Minus},
    {SDLK_EQUALS, Key::Equals},
    {SDLK_LEFTBRACKET, Key::LeftBracket},
    {SDLK_RIGHTBRACKET, Key::RightBracket},
    {SDLK_SEMICOLON, Key::Semicolon},
    {SDLK_QUOTE, Key::Quote},
    {SDLK_BACKQUOTE, Key::BackQuote},
    {SDLK_BACKSLASH, Key::Backslash},
    {SDLK_COMMA, Key::Comma},
    {SDLK_PERIOD, Key::Period},
    {SDLK_SLASH, Key::Slash},
};
struct KeySpan {
  SDL_Keycode first, last;
  Key key;  // the first one's; the others follow
};
// The arithmetic in KeyOf and CodeOf needs both sides to be without gaps: SDL's codes from first
// to last, and as many enumerators of Key in the same order.
constexpr KeySpan keySpans[]{{SDLK_a, SDLK_z, Key::A}, {SDLK_0, SDLK_9, Key::Digit0}, {SDLK_F1, SDLK_F12, Key::F1}};

std::optional<Key> KeyOf(SDL_Keycode code) {
  // SDLK_c lies 2 after SDLK_a and so becomes the key 2 after Key::A. What is in no span is looked
  // up in the rows.
  for (const KeySpan& span : keySpans)
    if (code >= span.first && code <= span.last)
      return static_cast<Key>(static_cast<int>(span.key) + code - span.first);
  const auto row = std::ranges::find(keyRows, code, &KeyRow::code);
  return row == std::end(keyRows) ? std::nullopt : std::optional(row->key);
}

// Where letters or digits are not Latin, a key is the one that stands in its place on a Latin keyboard.
std::optional<Key> KeyOf(const SDL_Keysym& pressed) {
  // The letter on the key goes first, so layouts that only swap Latin letters keep their own
  // order. The place counts only when the letter is unknown.
  if (const std::optional<Key> key = KeyOf(pressed.sym)) return key;
  const int place = pressed.scancode;
  if (place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_Z) return KeyOf(SDLK_a + place - SDL_SCANCODE_A);
  // Scancodes run from 1 to 9 and then 0, whereas key codes begin with 0, so 0 needs a line of its
  // own.
  if (place >= SDL_SCANCODE_1 && place <= SDL_SCANCODE_9) return KeyOf(SDLK_1 + place - SDL_SCANCODE_1);
  return place == SDL_SCANCODE_0 ? std::optional(Key::Digit0) : std::nullopt;
}

SDL_Keycode CodeOf(Key key) {
  for (const KeySpan& span : keySpans)
    if (const int place = static_cast<int>(key) - static_cast<int>(span.key);
        place >= 0 && place <= span.last - span.first)
      return span.first + place;
  // The first row with the key wins: Back gives Escape, Return the main Return key. The key has to
  // be in one of the two tables, as the result is used without a check.
  return std::ranges::find(keyRows, key, &KeyRow::key)->code;
}

std::optional<Key> ButtonOf(int button) {
  if (button == SDL_BUTTON_RIGHT) return Key::MouseRight;
  // The left button gives nothing, since Hear treats it as a touch.
  return button == SDL_BUTTON_MIDDLE ? std::optional(Key::MouseMiddle) : std::nullopt;
}

bool IsUnseen(std::string_view driver) { return driver == "offscreen" || driver == "dummy"; }

// A desktop knows no addresses of a phone's store.
bool ShowStore(const std::string& address) {
  // False hands the address back to `openLink`, which then tries the system.
  if (!address.starts_with("market://")) return false;
  Card card{.headline = "Here opens the store:", .lines = {address}, .buttons = {"Back to the game"}};
  Cards::Current().Show(std::move(card), [](CardEnd) {});
  return true;
}

// It stays open when this program closes.
bool StartProgram(const std::string& name) {
  // The program is looked for beside this one: from /games/play, the name "tool" gives
  // /games/tool.
  std::string path = std::filesystem::read_symlink("/proc/self/exe").replace_filename(name).string();
  char* const arguments[]{path.data(), nullptr};
  posix_spawnattr_t wishes;
  posix_spawnattr_init(&wishes);
  // A session of its own cuts it loose from this program's terminal, so a hangup there does not
  // reach it.
  posix_spawnattr_setflags(&wishes, POSIX_SPAWN_SETSID);
  pid_t process = 0;
  const bool isStarted = posix_spawn(&process, path.c_str(), nullptr, &wishes, arguments, environ) == 0;
  posix_spawnattr_destroy(&wishes);
  return isStarted;
}

void ConnectServices(Device& device) {
  if (!IsUnseen(SDL_GetCurrentVideoDriver())) device.startProgram = StartProgram;
  device.openLink = [](const std::string& address) { return ShowStore(address) || SDL_OpenURL(address.c_str()) == 0; };
  device.writeClipboard = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); };
  device.readClipboard = [] {
    char* text = SDL_GetClipboardText();
    // The text belongs to the caller, so it is copied before SDL_free takes it back.
    const std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
  };
}

// A display without OpenGL of its own, such as a distant one, refuses it with an error, and at an error its library
// ends the program. Then the processor can still draw.
void OutliveRefusals() {
  if (std::string_view(SDL_GetCurrentVideoDriver()) != "x11") return;
  using Handler = int (*)(void* display, void* error);
  // It is not unloaded again, as the handler set in it has to stay.
  void* const library = SDL_LoadObject("libX11.so.6");
  if (!library) return;
  if (auto* const setHandler = reinterpret_cast<Handler (*)(Handler)>(SDL_LoadFunction(library, "XSetErrorHandler")))
    setHandler([](void*, void*) { return 0; });
}

}  // namespace

Window::Window(const std::string& title, std::optional<Vec2> pixels) {
  // Hints are set before SDL_Init, because some of them are read only there.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // a finger is no mouse as well
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the press that brings the window back counts
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  // SDL would otherwise put its own handlers on SIGINT and SIGTERM. The loop below sets one that
  // only raises a flag, and puts SIG_IGN back where it was in force before.
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
  // What the program was started to ignore, as by `nohup`, it goes on ignoring.
  for (const int end : {SIGTERM, SIGINT, SIGHUP})
    if (std::signal(end, [](int) { wasTerminated = 1; }) == SIG_IGN) std::signal(end, SIG_IGN);
  // Left to choose, SDL would play where nobody sees it.
  if (SDL_Init(SDL_INIT_VIDEO) != 0 || (!SDL_getenv("SDL_VIDEODRIVER") && IsUnseen(SDL_GetCurrentVideoDriver())))
    throw std::runtime_error("there is no display to open a window on; with --frames the game plays without one");
  const Vec2 size = pixels.value_or(SensibleSize());
  // It stays hidden at first, so nobody sees it empty.
  window_ =
      SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(size.x),
                       static_cast<int>(size.y), SDL_WINDOW_HIDDEN | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!window_) throw std::runtime_error(std::string("the window does not open: ") + SDL_GetError());
  OutliveRefusals();
  // Loading takes a while and goes on beside the rest of the start. Handle and the destructor wait
  // for it.
  driver_ = std::async(std::launch::async, [] { SDL_GL_LoadLibrary(nullptr); });
  // SDL may begin with text input switched on; ServeTyping starts it when a field is in use.
  SDL_StopTextInput();
  ConnectServices(Device::Current());
  Measure();
}

Window::~Window() {
  // The thread still works with SDL, so it has to end before SDL is shut down.
  driver_.wait();
  SDL_DestroyWindow(window_);
  SDL_Quit();
}

SDL_Window* Window::Handle() {
  // Whoever asks for the window may want to draw on it, so the library has to be loaded first.
  // Waiting again later costs nothing, as the result is never taken out.
  driver_.wait();
  return window_;
}

void Window::ShowIcon() {
  const Sprite* icon = IsUnseen(SDL_GetCurrentVideoDriver()) ? nullptr : Sprites::Find("app_icon");
  PixelRoom room;
  const std::uint32_t* colors = icon ? Sprites::Unpack(*icon, room) : nullptr;
  if (!colors) return;
  // The surface borrows the pixels and does not copy them, so `room` has to live until the icon is
  // set. A row is `width * 4` bytes long, without padding.
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint32_t*>(colors), icon->width,
                                                            icon->height, 32, icon->width * 4, SDL_PIXELFORMAT_BGRA32);
  SDL_SetWindowIcon(window_, surface);
  SDL_FreeSurface(surface);
}

// ---- what happens ----

void Window::Listen(bool wait) {
  SDL_Event event;
  // Sleeps until something happens or the time is up; the loop below then takes whatever else has
  // gathered, without waiting.
  if (wait && SDL_WaitEventTimeout(&event, longestSleep)) Hear(event);
  while (SDL_PollEvent(&event)) Hear(event);
  // The exchange clears the flag, so a signal asks to quit only once.
  if (std::exchange(wasTerminated, 0)) LifeCycle::Current().Quit();
}

Vec2 Window::FromWindow(int x, int y) const {
  // From points to pixels, and from the upper left corner to the lower left. At 2 pixels per point
  // and a height of 1920, (100, 200) becomes (200, 1520).
  return {static_cast<float>(x) * pixelsPerPoint_, pixels_.y - static_cast<float>(y) * pixelsPerPoint_};
}

// Fingers are touch 1, 2, ...; a number is free again when its finger is gone.
int Window::FingerOf(std::int64_t id, bool isNew) {
  // Fingers keep their numbers while others come and go: if 1 and 2 are down and 1 is lifted, the
  // next new finger becomes 1 and 2 stays 2. An unknown finger that is not new gives 0, which Hear
  // passes over.
  auto found = std::ranges::find(fingers_, id);
  if (found == fingers_.end() && isNew) {
    found = std::ranges::find(fingers_, noFinger);
    if (found == fingers_.end()) found = fingers_.insert(fingers_.end(), id);
    *found = id;
  }
  return found == fingers_.end() ? 0 : static_cast<int>(found - fingers_.begin()) + 1;
}

void Window::Hear(const SDL_Event& event) {
  Input& input = Input::Current();
  LifeCycle& life = LifeCycle::Current();
  // SDL gives a finger's place as shares of the window from 0 to 1, so it is multiplied by pixels
  // and needs no `pixelsPerPoint_`.
  const auto fingerPlace = [&] { return Vec2{event.tfinger.x, 1 - event.tfinger.y} * pixels_; };
  switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button == SDL_BUTTON_LEFT) input.TouchDown(FromWindow(event.button.x, event.button.y));
      if (const auto key = ButtonOf(event.button.button)) input.KeyDown(*key);
      break;
    case SDL_MOUSEBUTTONUP:
      if (event.button.button == SDL_BUTTON_LEFT) input.TouchUp(FromWindow(event.button.x, event.button.y));
      if (const auto key = ButtonOf(event.button.button)) input.KeyUp(*key);
      break;
    case SDL_MOUSEMOTION: input.TouchMove(FromWindow(event.motion.x, event.motion.y)); break;
    case SDL_MOUSEWHEEL: input.TurnWheel({event.wheel.preciseX, event.wheel.preciseY}); break;
    case SDL_FINGERDOWN: input.TouchDown(fingerPlace(), FingerOf(event.tfinger.fingerId, true)); break;
    case SDL_FINGERMOTION:
      if (const int finger = FingerOf(event.tfinger.fingerId, false)) input.TouchMove(fingerPlace(), finger);
      break;
    case SDL_FINGERUP:
      if (const int finger = FingerOf(event.tfinger.fingerId, false)) {
        input.TouchUp(fingerPlace(), finger);
        // Freed only after TouchUp, which still needs the number.
        fingers_[finger - 1] = noFinger;
      }
      break;
    case SDL_KEYDOWN:
      if (const auto key = KeyOf(event.key.keysym)) input.KeyDown(*key);
      break;
    case SDL_KEYUP:
      if (const auto key = KeyOf(event.key.keysym)) input.KeyUp(*key);
      break;
    case SDL_TEXTINPUT: input.Type(event.text.text); break;
    case SDL_TEXTEDITING: input.Compose(event.edit.text); break;
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) Measure();
      Renderer::Current().DrawAnew();  // whatever happens to a window may cost it its picture
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) life.SetFocused(true);
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) life.SetFocused(false);
      if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) life.SetPaused(true);
      if (event.window.event == SDL_WINDOWEVENT_RESTORED) life.SetPaused(false);
      break;
    case SDL_APP_LOWMEMORY: Device::Current().lowMemory(); break;
    case SDL_QUIT: life.Quit(); break;
  }
}

void Window::Measure() {
  DeviceFacts& facts = Device::Current().facts;
  int width = 0, height = 0, points = 0;
  SDL_GetWindowSizeInPixels(window_, &width, &height);
  SDL_GetWindowSize(window_, &points, nullptr);
  pixels_ = {static_cast<float>(width), static_cast<float>(height)};
  // On a dense display a window has more pixels than points: 2160 over 1080 gives 2. A width of 0
  // would divide by zero, hence the 1.
  pixelsPerPoint_ = points > 0 ? pixels_.x / static_cast<float>(points) : 1;
  const int display = std::max(0, SDL_GetWindowDisplayIndex(window_));
  float density = 0;
  // If the display does not tell its density, the earlier value stays.
  if (SDL_GetDisplayDPI(display, nullptr, nullptr, &density) == 0 && density > 0) facts.density = density;
  SDL_DisplayMode mode{};
  if (SDL_GetDesktopDisplayMode(display, &mode) == 0)
    facts.displaySize = {static_cast<float>(mode.w), static_cast<float>(mode.h)};
  // Moves and repeated events end here, so listeners hear only of a new size. The facts below are
  // all set before `screenChanged`, so that listeners find them in agreement.
  if (facts.screenSize == pixels_) return;
  facts.screenSize = pixels_;
  facts.safeArea = {0, 0, pixels_.x, pixels_.y};
  facts.orientation = pixels_.x > pixels_.y ? Orientation::LandscapeLeft : Orientation::Portrait;
  Device::Current().screenChanged();
}

// ---- what the game wishes ----

void Window::ServeTyping(const Input& input) {
  // A change from one field straight to another has a new number too, so input is stopped and
  // started afresh. The number 0 means that no field is in use.
  if (input.TypingNumber() != typing_) {
    SDL_StopTextInput();
    typing_ = input.TypingNumber();
    if (typing_) SDL_StartTextInput();
  }
  if (!typing_ || input.caret == caret_) return;
  caret_ = input.caret;
  const auto points = [&](float pixels) { return static_cast<int>(pixels / pixelsPerPoint_); };
  // The caret's y is its lower edge, counted from below; SDL wants the upper edge, counted from
  // above. With a height of 1920, y 500, a caret 40 high and 2 pixels per point that is (1920 -
  // 500 - 40) / 2 = 690.
  const SDL_Rect place{points(caret_.x), points(pixels_.y - caret_.y - caret_.height), points(caret_.width),
                       points(caret_.height)};
  SDL_SetTextInputRect(&place);
}

void Window::EndFrame() {
  const DeviceSettings& settings = Device::Current().settings;
  if (settings.fullScreen != fullScreen_) {
    fullScreen_ = settings.fullScreen;
    SDL_SetWindowFullscreen(window_, fullScreen_ ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
  }
  ServeTyping(Input::Current());
  const double period = 1.0 / std::max(1, settings.frameRate);
  const double now =
      static_cast<double>(SDL_GetPerformanceCounter()) / static_cast<double>(SDL_GetPerformanceFrequency());
  // A frame on time keeps to the steady beat; a late one starts the beat again from now, so no
  // burst of short frames follows. At 60 frames a second, with the last due at 10 s and now
  // 10.005, the next is due at about 10.0167 and the delay is 11 ms. At 10.03 there is no delay.
  due_ = std::max(due_ + period, now);
  if (due_ > now) SDL_Delay(static_cast<Uint32>((due_ - now) * 1000));
}

// ---- scripts ----

void Window::PushMouse(std::uint32_t type, Vec2 place) {
  // A script's places already count from the upper left, as SDL's do, so only the scale changes
  // here; FromWindow turns y round when Hear gets the event.
  const int x = static_cast<int>(place.x / pixelsPerPoint_), y = static_cast<int>(place.y / pixelsPerPoint_);
  SDL_Event event{};
  event.type = type;
  // The event is a union, so only the part that belongs to its type is filled.
  if (type == SDL_MOUSEMOTION) {
    event.motion.x = x;
    event.motion.y = y;
  } else {
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = x;
    event.button.y = y;
  }
  SDL_PushEvent(&event);
}

void Window::PressMouse(Vec2 place) { PushMouse(SDL_MOUSEBUTTONDOWN, place); }
void Window::MoveMouse(Vec2 place) { PushMouse(SDL_MOUSEMOTION, place); }
void Window::ReleaseMouse(Vec2 place) { PushMouse(SDL_MOUSEBUTTONUP, place); }

void Window::PressKey(Key key, bool down) {
  SDL_Event event{};
  if (key == Key::MouseRight || key == Key::MouseMiddle) {
    event.type = down ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEBUTTONUP;
    // It carries no place, since Hear reads one for the left button only. A script moves the mouse
    // there beforehand.
    event.button.button = key == Key::MouseRight ? SDL_BUTTON_RIGHT : SDL_BUTTON_MIDDLE;
  } else {
    event.type = down ? SDL_KEYDOWN : SDL_KEYUP;
    // The key code is enough, as KeyOf asks it before the scancode.
    event.key.keysym.sym = CodeOf(key);
  }
  SDL_PushEvent(&event);
}

void Window::TurnWheel(Vec2 steps) {
  SDL_Event event{};
  event.type = SDL_MOUSEWHEEL;
  event.wheel.preciseX = steps.x;
  // Hear reads the precise steps, so the whole-numbered fields stay 0.
  event.wheel.preciseY = steps.y;
  SDL_PushEvent(&event);
}

// An event holds few letters: each gets its own.
void Window::Type(const std::string& text) {
  for (std::size_t from = 0, to; from < text.size(); from = to) {
    // Bytes of the form 10xxxxxx continue a UTF-8 letter, so `to` stops at the start of the next
    // one and no letter is torn apart: "aé" gives one event with 1 byte and one with 2.
    for (to = from + 1; to < text.size() && (text[to] & 0xC0) == 0x80;) ++to;
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    // One byte is left over, and as the event began as zeros, the text ends properly.
    text.copy(event.text.text, std::min(to - from, sizeof event.text.text - 1), from);
    SDL_PushEvent(&event);
  }
}

}  // namespace engine
