/*
 * Lets a test end and restart the program within one process, so that nothing but the files of a
 * device passes from run to run. Start builds a new world, points files and preferences at the
 * device's folder, puts in the store and begins to listen for late deliveries. Kill goes on from a
 * copy of that folder, KillDuring from the folder in which a killed child process has played. Buy
 * and Finish step the world until a task is done.
 */
#pragma once

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <thread>

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/net/Http.h"
#include "engine/services/StandIns.h"
#include "player/Root.h"
#include "startup/DirectorStart.h"
#include "store/purchase/Mercan.h"
#include "store/purchase/StoreStart.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "wallet/Items.h"
#include "wallet/ShopItem.h"
#include "wallet/Wallet.h"

// Runs of the program, one after the other on the same device, with a store that sells the whole catalogue.
class Runs : public testing::Test {
 protected:
  Runs() {
    engine::SetReachability(engine::Reachability::Local);
    Start();
  }
  ~Runs() override {
    // The world goes first, then the preferences leave the file in the temporary folder, which is
    // deleted after this body.
    world.reset();
    engine::Preferences::Open();
    engine::Services::Reset();
    engine::SetReachability({});
  }

  using Store = engine::StoreStandIn;

  // Ends the program where it stands, without a last save, and starts it again.
  void Kill(std::unique_ptr<Store> next = std::make_unique<Store>()) {
    // Copies the files while the old run still stands, then works on the copy: from folder 0 to
    // folder 1. What the old world may write as it is taken down lands in the old folder and is
    // not seen. Subfolders are not copied.
    const std::string last = device;
    device = folder / std::to_string(++runs);
    std::filesystem::copy(last, device);
    Start(std::move(next));
  }
  // Another run does this and is killed so long after its beginning; then comes the next.
  void KillDuring(const std::function<void()>& play, std::chrono::microseconds moment) {
    // World and preferences are let go before the fork, so that parent and child do not share an
    // open database. The device stays the same, so the next start finds what the child has
    // written.
    world.reset();
    engine::Preferences::Open();
    int begun[2];
    ASSERT_EQ(pipe(begun), 0);
    const pid_t child = fork();
    if (child == 0) {
      Start();
      // The byte tells the parent that the start is over, so the moment counts from the beginning
      // of play. Afterwards the child waits for its end and never returns into the test.
      if (write(begun[1], "!", 1) == 1) play();
      pause();
    }
    // With the parent's own writing end closed, read() returns 0 if the child dies early, instead
    // of waiting forever.
    close(begun[1]);
    char sign = 0;
    EXPECT_EQ(read(begun[0], &sign, 1), 1);
    close(begun[0]);
    std::this_thread::sleep_for(moment);
    // SIGKILL cannot be caught, so the child saves nothing on its way out. Waiting for its end
    // keeps two processes from using the folder at once.
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    Start();
  }
  void Step(double seconds) {
    // Whole frames only: even 0.02 seconds make one frame of 0.05.
    for (double time = 0; time < seconds; time += 0.05) world->Step(0.05);
  }

  template <class T>
  T Finish(Task<T> task) {
    // At most 200 frames, ten seconds of the world's time.
    for (int frame = 0; frame < 200 && !task.IsDone(); ++frame) world->Step(0.05);
    EXPECT_TRUE(task.IsDone());
    return task.await_resume();
  }
  PurchaseOutput Buy(const std::string& id) { return Finish(Mercan::Purchase("garden." + id)); }

  static int Count(const std::string& id) { return Wallet::GetItemCount(id); }
  static int Coins() { return Count(Item::Coins); }
  // "paid confirmed": how the purchases stand in the store's book.
  static std::string Book() {
    std::string states;
    for (const Store::Entry& entry : Store::Book())
      states += (states.empty() ? "" : " ") + std::string(boost::describe::enum_to_string(entry.state, ""));
    return states;
  }
  // The cast holds because Start accepts nothing but a StoreStandIn or a type derived from it.
  static Store& TestStore() { return static_cast<Store&>(*engine::Services::Current().store); }

  // What came by itself in this run: "lumi: lumicoin 500, ...".
  std::vector<std::string> late;
  std::optional<World> world;

 private:
  void Start(std::unique_ptr<Store> store = std::make_unique<Store>()) {
    world.reset();
    world.emplace();
    // Each start is five seconds further from noon than the one before: the third begins at
    // 12:00:15.
    world->clock.SetUtc((noon + engine::TimeSpan::OfSeconds(5 * ++starts)).ticks);
    late.clear();
    engine::Services::Reset();
    engine::Services::Current().store = std::move(store);
    std::filesystem::create_directories(device);
    engine::Files::SetFolder(device);
    engine::Preferences::Open(device + "/preferences.db");
    Root::SetStaticInstance(std::make_unique<Data::Root>(Data::LevelIndex(20)));
    FillTestStore();
    // Added before the director starts, because open payments may be delivered during the start or
    // in the half second after it.
    Mercan::OnLateDelivery().Add([this](const ShopItem& product, const Goods& goods) {
      late.push_back(product.id);
      for (const auto& [id, count] : goods) late.back() += " " + id + "=" + std::to_string(count);
    });
    StartDirector();
    Step(0.5);
  }

  // Must stay above device, which is made from it.
  const TemporaryFolder folder;
  const engine::Date noon{2026, 8, 15, 12};
  int runs = 0, starts = 0;
  std::string device = folder / "0";
};
