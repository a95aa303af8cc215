#include "engine/device/Device.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/World.h"
#include "engine/data/Codecs.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "engine/device/Alerts.h"
#include "engine/device/LifeCycle.h"

using namespace engine;

namespace {

using Events = std::vector<std::string>;

class DeviceTest : public testing::Test {
 protected:
  DeviceTest() {
    Files::SetFolder(folder);
    Preferences::Open(folder / "preferences.db");
  }
  ~DeviceTest() override {
    Preferences::Open();
    std::filesystem::remove_all(folder);
  }
  void Frame() {
    world.Step(0.1);
    LifeCycle::Current().EndFrame();
  }

  const std::filesystem::path folder = std::filesystem::temp_directory_path() / NewGuid();
  World world;
  Events events;
};

TEST_F(DeviceTest, TheIdOutlivesThePreferences) {
  const std::string id = Device::Current().Id();
  EXPECT_EQ(id.size(), 36u);
  Preferences::DeleteAll();
  Device::Current().facts.deviceId.clear();  // as after a restart
  EXPECT_EQ(Device::Current().Id(), id);
}

TEST_F(DeviceTest, OnlyKnownAddressesOpen) {
  Device& device = Device::Current();
  device.openLink = [&](const std::string& address) { return events.push_back(address), true; };
  for (const std::string address : {"https://a.example/?q=1&b='x'", "mailto:a@b.example", "market://details?id=a",
                                    "file:///etc/passwd", "javascript:alert(1)", "-h", "", "https://"})
    device.OpenLink(address);
  EXPECT_EQ(events, (Events{"https://a.example/?q=1&b='x'", "mailto:a@b.example", "market://details?id=a"}));

  // Of the files on this machine, only pages that come with the program.
  events.clear();
  Resources::Open(folder / "assets");
  Files::Write((folder / "assets/legal/terms.html").string(), "<p>");
  Files::Write((folder / "assets/notes.txt").string(), "-");
  Files::Write((folder / "outside.html").string(), "<p>");
  for (const std::string address : {"asset://legal/terms.html", "asset://notes.txt", "asset://../outside.html",
                                    "asset://missing.html", "asset:///etc/passwd.html"})
    device.OpenLink(address);
  EXPECT_EQ(events, Events{(folder / "assets/legal/terms.html").string()});
  Resources::Open("assets");
}

TEST_F(DeviceTest, AlertsWaitTheirTurnAtAnyTimeScale) {
  Alerts& alerts = Alerts::Current();
  alerts.answerer = nullptr;
  world.clock.timeScale = 0;
  for (const std::string title : {"first", "second"})
    alerts.Show({.title = title}, [&, title](bool yes) { events.push_back(title + (yes ? " yes" : " no")); });
  Frame();
  Frame();
  ASSERT_TRUE(alerts.Showing());
  EXPECT_EQ(alerts.Showing()->title, "first");
  alerts.Answer(false);
  EXPECT_TRUE(events.empty());
  Frame();
  EXPECT_EQ(events, (Events{"first no"}));
  EXPECT_EQ(alerts.Showing()->title, "second");
  alerts.Answer(true);
  Frame();
  Frame();
  EXPECT_EQ(events, (Events{"first no", "second yes"}));
  EXPECT_FALSE(alerts.Showing());
}

TEST_F(DeviceTest, QuittingLeavesTimeToCleanUp) {
  LifeCycle& life = LifeCycle::Current();
  life.pauseChanged.Add([&](bool paused) { events.push_back(paused ? "pause" : "resume"); });
  struct Cleaner : Component {
    Routine CoCleanUp() {
      co_await NextFrame();
      co_await NextFrame();
      Preferences::SetText("cleaned", "yes");
    }
  };
  Cleaner& cleaner = world.Make("cleaner").Add<Cleaner>();
  life.quitting.Add([&] {
    events.push_back("quit");
    cleaner.CoCleanUp();
  });

  life.Quit();
  EXPECT_TRUE(events.empty());
  int frames = 0;
  for (; !life.HasEnded() && frames < 100; ++frames) Frame();
  EXPECT_EQ(frames, 11);  // the one that quits and ten more
  EXPECT_EQ(events, (Events{"pause", "quit"}));
  Preferences::Open(folder / "preferences.db");
  EXPECT_EQ(Preferences::GetText("cleaned"), "yes");
}

TEST_F(DeviceTest, PausingAndComingBackMirrorEachOther) {
  LifeCycle& life = LifeCycle::Current();
  life.focusChanged.Add([&](bool focused) { events.push_back(focused ? "focus" : "no focus"); });
  life.pauseChanged.Add([&](bool paused) {
    events.push_back(paused ? "pause" : "resume");
    Preferences::SetInt("paused", paused);
  });
  life.SetFocused(false);
  EXPECT_TRUE(life.IsRunning());
  life.SetPaused(true);
  EXPECT_FALSE(life.IsRunning());
  Preferences::Open(folder / "preferences.db");
  EXPECT_EQ(Preferences::GetInt("paused"), 1) << "no frame comes that would save it, and the system may end us now";
  life.SetPaused(false);
  life.SetFocused(true);
  EXPECT_EQ(events, (Events{"no focus", "pause", "resume", "focus"}));
}

}  // namespace
