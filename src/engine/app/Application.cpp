#include "engine/app/Application.h"

#include <fmt/format.h>
#include <pwd.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <random>
#include <sstream>

#include "engine/app/AlertView.h"
#include "engine/app/CardView.h"
#include "engine/app/KeyboardSheet.h"
#include "engine/app/Window.h"
#include "engine/controls/Pointer.h"
#include "engine/core/Log.h"
#include "engine/data/Date.h"
#include "engine/data/Files.h"
#include "engine/data/Resources.h"
#include "engine/device/Alerts.h"
#include "engine/device/Device.h"
#include "engine/device/LifeCycle.h"
#include "engine/draw/Letters.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/services/PhoneStandIns.h"
#include "engine/services/StandIns.h"
#include "engine/sound/SoundDevice.h"
#include "engine/ui/LayoutBox.h"
#include "engine/ui/Templates.h"

namespace engine {

// Where the desktop keeps a program's files.
static std::filesystem::path DataFolder(const std::string& id) {
  // An empty variable counts as unset. Without XDG_DATA_HOME, a HOME of "/home/me" and the id
  // "org.example.game" give "/home/me/.local/share/org.example.game"; the user database is asked
  // when HOME is missing, and the current folder is the last resort.
  if (const char* folder = std::getenv("XDG_DATA_HOME"); folder && *folder) return std::filesystem::path(folder) / id;
  const char* home = std::getenv("HOME");
  if (!home || !*home)
    if (const passwd* user = getpwuid(getuid())) home = user->pw_dir;
  return std::filesystem::path(home && *home ? home : ".") / ".local/share" / id;
}

// Assets lie where the program is started, or above the folder that it was built into.
static std::filesystem::path AssetFolder(const std::filesystem::path& program) {
  // The first path is relative to the working directory and wins over the one two levels above the
  // program's folder.
  for (const std::filesystem::path& folder : {std::filesystem::path("assets"), program / "../../assets"})
    if (std::filesystem::is_directory(folder)) return folder;
  throw std::runtime_error("there is no folder 'assets' here");
}

// A script sees the same day and the same draws each time.
static const Date scriptedDay(2026, 1, 7, 12);

Application::Application(Program program) : program_(std::move(program)) {}
// The header just declares the window and the views. Their unique_ptrs can be destroyed only where
// the types are complete, which they are here.
Application::~Application() = default;

int Application::Run(int argumentCount, char** arguments) {
  std::setvbuf(stdout, nullptr, _IOLBF, BUFSIZ);  // the last line before a crash is the one that counts
  const std::vector<std::string> options(arguments + 1, arguments + argumentCount);
  try {
    script_ = Script::Read(options);
    if (script_.wantsHelp) {
      fmt::print("{}\n{}", program_.name, Script::Help());
      return 0;
    }
    // Must be set before the window is made. The last argument keeps a driver that the caller has
    // already chosen.
    if (script_.frames > 0) setenv("SDL_VIDEODRIVER", "offscreen", false);
    // Start needs the world already: it hooks into its draws and sets its clock.
    world_ = std::make_unique<World>();
    Device::Current().facts.arguments = options;
    Start();
    while (!IsOver()) RunFrame();
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}: {}\n", program_.name, error.what());
    return 1;
  }
  if (script_.wantsFigures) fmt::print("{}", figures_.Text());
  End();
  // A start that was refused because the store is in use ends in an orderly way, but still reports
  // failure.
  return store_ == Preferences::Store::InUse ? 1 : 0;
}

static void TellThatNothingLasts() {
  Alerts::Current().Show({.title = "Nothing can be saved",
                          .message = "The disk is full or write-protected. You can play, but what you win now will be "
                                     "gone the next time."});
}

// The facts are filled first, so that what follows can read them. OpenFiles decides store_, on
// which the later branches depend, and PrepareScreen must come before any alert can be seen.
void Application::Start() {
  DeviceFacts& facts = Device::Current().facts;
  facts.programName = program_.name;
  facts.programId = program_.id;
  facts.company = program_.company;
  facts.version = program_.version;
  facts.versionCode = program_.versionCode;
  facts.activatingLink = script_.link;
  if (script_.isPhone) PassForPhone();
  FillAds();
  FillStore();
  FillSignIn();
  window_ = std::make_unique<Window>(program_.name, script_.size ? script_.size : program_.windowSize);
  OpenFiles();
  PrepareScreen();
  BeginTime();
  // No hook runs and no scene is loaded then. The frames still go on, so that the alert is drawn
  // and can be answered.
  if (store_ == Preferences::Store::InUse) return RefuseToPlay();
  if (phoneNotices_) phoneNotices_->TellWhatHasRung();
  // This covers a store that could not be written from the beginning; the handler set next covers
  // failures that come during play.
  if (store_ == Preferences::Store::Unwritable) TellThatNothingLasts();
  Preferences::OnFailure(TellThatNothingLasts);
  for (const StartMoment moment :
       {StartMoment::Subsystems, StartMoment::Code, StartMoment::Splash, StartMoment::BeforeScene})
    RunHooks(moment);
  world_->LoadScene(program_.firstScene).OnDone().Add([this] { RunHooks(StartMoment::AfterScene); });
}

void Application::PassForPhone() {
  DeviceFacts& facts = Device::Current().facts;
  facts.system = "Android OS 13";
  facts.androidLevel = 33;
  facts.readsAstc = true;
  auto notices = std::make_unique<PhoneReminders>();
  // The plain pointer is taken before ownership moves to Services. It stays good as long as the
  // reminders there are not replaced.
  phoneNotices_ = notices.get();
  Services::Current().reminders = std::move(notices);
  Services::Current().help = std::make_unique<PhoneHelpDesk>();
  Services::Current().cloud = std::make_unique<PhoneCloud>();
  Services::Current().games = std::make_unique<PhoneGames>();
}

void Application::FillAds() {
  // The cast gives null for any other kind of service, which is then left alone.
  auto* ads = dynamic_cast<AdStandIn*>(Services::Current().ads.get());
  if (!ads || script_.ads == "none") return;
  // One setting goes to all three kinds of ads: "broken" breaks them together, any other word
  // leaves isBroken false.
  ads->script = ads->interstitial = ads->banner = AdStandIn::Script{.isBroken = script_.ads == "broken"};
  ads->insistsOnBanner = script_.ads == "banner";
}

void Application::FillStore() {
  auto* store = dynamic_cast<StoreStandIn*>(Services::Current().store.get());
  if (!store) return;
  using Manner = StoreStandIn::Manner;
  static const std::map<std::string, Manner> manners{{"declined", Manner::Declines},
                                                     {"later", Manner::PaysLater},
                                                     {"crash", Manner::Crashes},
                                                     {"none", Manner::IsClosed}};
  // A word that is not in the map leaves the manner as it was. "owned" is such a word; it acts
  // through isOldCustomer alone.
  if (const auto manner = manners.find(script_.store); manner != manners.end()) store->manner = manner->second;
  store->isOldCustomer = script_.store == "owned";
}

void Application::FillSignIn() {
  // std::ref spares copying the owners into the list. The first get() unwraps the reference, the
  // second gives the service itself.
  for (const auto& service : {std::ref(Services::Current().facebook), std::ref(Services::Current().google)})
    if (auto* signIn = dynamic_cast<SocialStandIn*>(service.get().get())) signIn->isSilent = script_.isSignInSilent;
}

void Application::OpenFiles() {
  // The link leads to the running executable, so the folder does not depend on where the program
  // was started.
  const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
  Resources::Open(AssetFolder(program), script_.settings);
  Sprites::Open(program / "art");
  Letters::LineHeight();  // without its font the game has no words
  Files::SetFolder(DataFolder(program_.id));
  store_ = Preferences::Open(std::filesystem::path(Files::Folder()) / "preferences.db");
  // Comes after the store is open, so the script's values replace stored ones before any hook or
  // scene reads them.
  for (const auto& [key, text] : script_.profile) Preferences::SetText(key, text);
}

// A second window would show a new player's game and keep nothing of it.
void Application::RefuseToPlay() {
  // The answer is ignored: both ways of closing the alert quit.
  Alerts::Current().Show({.title = program_.name + " is already open", .message = "Go on in its other window."},
                         [](bool) { LifeCycle::Current().Quit(); });
}

void Application::PrepareScreen() {
  // When figures are wanted, Finish is called inside the measured span, so its time counts as
  // drawing. Otherwise drawing goes without it.
  world_->draws.Add([this] {
    if (!script_.wantsFigures) return Renderer::Current().Draw();
    figures_.BeginDrawing();
    Renderer::Current().Draw();
    Renderer::Current().Finish();
    figures_.EndDrawing();
  });
  Layout::Begin();
  Templates::AddScenes();
  Pointer::Current();
  cards_ = std::make_unique<CardView>();
  alerts_ = std::make_unique<AlertView>();
  if (script_.isPhone) keyboard_ = std::make_unique<KeyboardSheet>();
}

void Application::OpenRenderer() {
  // The time that opening takes is booked as drawing.
  figures_.BeginDrawing();
  Renderer::Current().Open(window_->Handle());
  figures_.EndDrawing();
  window_->ShowIcon();
}

void Application::BeginTime() {
  // A script gets a fixed clock, no random seed and no sound device, so that its runs can repeat;
  // live play gets all three from the machine.
  if (script_.frames > 0) {
    world_->clock.SetUtc(scriptedDay.ticks);
  } else {
    world_->clock.GoLive();
    world_->random.Seed(std::random_device()());
    SoundDevice::Current().Open();
  }
  // A start time given on the command line overrides either clock set above.
  if (script_.start) world_->clock.SetUtc(script_.start->ToUtc().ticks);
  SetReachability(script_.NetworkAt(0));
  LifeCycle::Current().pauseChanged.Add([this](bool paused) {
    SoundDevice::Current().SetPaused(paused);
    // Going live again after a pause is for the live clock; a script's clock must keep its own
    // time.
    if (!paused && world_->clock.IsLive()) world_->clock.GoLive();
  });
}

void Application::RunHooks(StartMoment moment) {
  // The try stands inside the loop, so a hook that throws is logged and the later ones still run.
  for (const StartHook& hook : program_.hooks) try {
      if (hook.moment == moment) hook.run();
    } catch (...) {
      LogCaught(std::source_location::current());
    }
}

// A script ends even if the game refuses to.
bool Application::IsOver() const {
  const LifeCycle& life = LifeCycle::Current();
  // With 100 frames, PlayScript asks to quit once picture_ is 100. If nothing has come of that,
  // the loop stops at 102. While a quit is under way this limit does not apply.
  return life.HasEnded() || (script_.frames > 0 && picture_ > script_.frames + 1 && !life.IsQuitting());
}

// "title=Hello&desc=New%20levels"
static TextPairs ReadPairs(const std::string& text) {
  TextPairs pairs;
  std::istringstream list(text);
  // A piece without "=" is dropped, and the first "=" divides: "a=b=c" gives "a" and "b=c". Values
  // stay as written, so "New%20levels" keeps its "%20".
  for (std::string pair; std::getline(list, pair, '&');)
    if (const std::size_t equals = pair.find('='); equals != pair.npos)
      pairs.emplace_back(pair.substr(0, equals), pair.substr(equals + 1));
  return pairs;
}

void Application::PushMessages() {
  // The time is read once for both passes. Read again for the erasing, it could remove a message
  // that had come due in between and was not delivered.
  const auto isDue = [now = world_->clock.Real()](const Script::Push& push) { return push.time <= now; };
  for (const Script::Push& push : script_.pushes)
    if (isDue(push)) Services::Current().cloud->messageReceived({.data = ReadPairs(push.data)});
  std::erase_if(script_.pushes, isDue);
}

void Application::RunFrame() {
  // Comes before the early return below, so the network follows the script's clock even in a frame
  // that is skipped.
  SetReachability(script_.NetworkAt(world_->clock.Real()));
  LifeCycle& life = LifeCycle::Current();
  // A covered game does not run, yet its world is still stepped, in its own way. Neither running
  // nor covered means that the frame ends after listening.
  const bool isCovered = !life.IsRunning() && life.IsCovered();
  window_->Listen(!life.IsRunning() && !isCovered);
  if (!life.IsRunning() && !isCovered) return;
  PushMessages();
  if (script_.frames > 0) {
    // The acts are put in first and then listened for, so the input reaches the world in the same
    // frame.
    PlayScript();
    window_->Listen();
    figures_.BeginFrame();
    isCovered ? world_->StepCovered(1.0 / Script::frameRate) : world_->StepShown(1.0 / Script::frameRate);
    figures_.EndFrame();
    // PlayScript sees the count before this step and TakePictures the count after it: 0 and 1 in
    // the first frame.
    ++picture_;
  } else {
    isCovered ? world_->StepCovered() : world_->StepLive();
  }
  // The first frame makes the first scene: until then there is nothing to draw, and the driver has time to load.
  if (!Renderer::Current().IsOpen()) OpenRenderer();
  script_.frames > 0 ? TakePictures() : window_->EndFrame();
  life.EndFrame();
}

// What the script does before this frame.
void Application::PlayScript() {
  if (picture_ == script_.frames) LifeCycle::Current().Quit();
  for (const Script::Act& act : script_.acts) {
    // Times are rounded to the nearest frame. At a rate of 60, an act at 0.51 seconds gives 30.6
    // and is played when picture_ is 31.
    if (std::lround(act.time * Script::frameRate) != picture_) continue;
    switch (act.kind) {
      case Script::Act::Press: window_->PressMouse(act.place); break;
      case Script::Act::Move: window_->MoveMouse(act.place); break;
      case Script::Act::Release: window_->ReleaseMouse(act.place); break;
      case Script::Act::KeyDown: window_->PressKey(act.key, true); break;
      case Script::Act::KeyUp: window_->PressKey(act.key, false); break;
      case Script::Act::Wheel: window_->TurnWheel(act.steps); break;
      case Script::Act::Type: window_->Type(act.text); break;
    }
  }
}

void Application::TakePictures() {
  // A picture without a time is taken at the script's last regular frame, when picture_ equals
  // frames.
  for (const Script::Picture& picture : script_.pictures)
    if (picture_ == (picture.time ? std::lround(*picture.time * Script::frameRate) : script_.frames))
      Renderer::Current().Save(picture.file);
}

// The world goes while the renderer is still open, and the renderer closes before the window whose
// handle it was opened with.
void Application::End() {
  if (phoneNotices_) phoneNotices_->PrintPlanned();
  Preferences::OnFailure({});  // nobody is left to read it
  SoundDevice::Current().Close();
  world_.reset();
  Renderer::Current().Close();
  window_.reset();
}

}  // namespace engine
