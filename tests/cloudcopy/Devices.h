/*
 * Gives the cloud tests several devices in one simulated town, of which one runs at a time. Take
 * kills the running game, switches files, preferences and network to the named device, builds a
 * new world and runs it until its first sync ends. Win and SignIn then move town and world forward
 * together through Run, and need a Take before them. Tests steer the story through the fields: who
 * holds the device, what he answers, and whether the lobby is free for a question.
 */
#pragma once

#include <gtest/gtest.h>

#include "account/SocialLoginBridge.h"
#include "cloudcopy/DataConflictResolver.h"
#include "cloudcopy/DuplaneHelper.h"
#include "cloudcopy/UserGameData.h"
#include "cloudcopy/UserWalletData.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "engine/net/Http.h"
#include "engine/services/StandIns.h"
#include "player/PathProgress.h"
#include "player/RestoredProgress.h"
#include "player/Root.h"
#include "rewards/Claims.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "tools/town/Town.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using Choice = ResolveDataConflictResult;

// Players with several devices in one town. Each has files of its own, and plays until the next one is taken up: the
// game is never ended, only killed.
class Devices : public testing::Test {
 protected:
  Devices() {
    town.WriteSettings(folder.Path());
    engine::Resources::Open("assets", folder.Path());
  }
  // The world goes first, while services, preferences and files are still those it has used. Then
  // the shared settings return to their defaults, so that the next test does not inherit this
  // one's.
  ~Devices() override {
    world.reset();
    engine::Services::Reset();
    engine::SetReachability({});
    engine::Preferences::Open();
    engine::Resources::Open("assets");
  }

  // Answers in place of the player, and counts the questions.
  struct Resolver : DataConflictResolver {
    explicit Resolver(Devices& test) : DataConflictResolver([&test] { return test.isQuiet; }), test(test) {}
    // A device without levels takes the account's game, and equal games are joined; neither counts
    // as a question. Others are noted before the choice is given.
    Task<Choice> Execute(CopyRecords client, CopyRecords server) override {
      const UserGameData here = UserGameData::Of(client.at(UserGameData::key)),
                         there = UserGameData::Of(server.at(UserGameData::key));
      if (here.levelClearCount == 0) co_return Choice::SelectServer;
      if (AreSame(client, server)) co_return Choice::Both;
      test.questions.push_back({here.levelClearCount, there.levelClearCount});
      // The condition never comes true, so the question stays open until the next Take ends the
      // game.
      if (test.isUndecided) co_await Until([] { return false; });
      co_return test.choice;
    }
    Devices& test;
  };

  // Whoever holds the device.
  struct Outside : engine::SocialStandIn {
    explicit Outside(const std::string& person) : person(person) {}
    void SignIn(std::function<void(const std::optional<engine::SocialUser>&)> onAnswer) override {
      onAnswer(engine::SocialUser{.id = person});
    }
    // Refers to the person in Devices, so a change of that field counts at the next sign-in, even
    // without a new Take.
    const std::string& person;
  };

  void Take(const std::string& device, bool hasNetwork = true) {
    // The old world must be gone before the folder changes, or its last work could land in the
    // files of the next device.
    world.reset();
    engine::Preferences::Open();
    const std::string files = folder.Path() + "/" + device;
    engine::Files::SetFolder(files);
    std::filesystem::create_directories(files);
    engine::Preferences::Open(files + "/preferences.db");
    engine::SetReachability(hasNetwork ? engine::Reachability::Local : engine::Reachability::None);
    world = std::make_unique<World>();
    Root::SetPostfix("MASTER");
    Root::SetStaticInstance(std::make_unique<Data::Root>(Data::LevelIndex(200)));
    engine::Services::Current().facebook = std::make_unique<Outside>(person);
    SocialLoginBridge::AddAll();
    DuplaneHelper::AddDataConverter(std::make_unique<UserGameDataConverter>());
    DuplaneHelper::AddDataConverter(std::make_unique<UserWalletDataConverter>());
    DuplaneHelper::SetDataConflictResolver(std::make_unique<Resolver>(*this));
    Claims::OnChange().Add(DuplaneHelper::UploadClientData);
    Claims::IsNewsComing() = DuplaneHelper::IsUnderWay;
    // All listeners, converters and the resolver are in place before Init, since the login it
    // starts leads straight into the sync that uses them.
    VantorHelper::OnCompleteInit().Add([](LoginResult result, LoginBridge::TYPE type) {
      DuplaneHelper::SyncWithInitLoginResult(result, type).Forget();
    });
    bool hasEnded = false;
    // Refers to a variable of this call, so the listeners are cleared again before Take returns.
    DuplaneHelper::OnCompleteDataSync().Add([&hasEnded](SyncResult, Choice) { hasEnded = true; });
    VantorHelper::Init();
    // Six seconds at most, because without network the sync may not end.
    for (int frame = 0; frame < 60 && !hasEnded; ++frame) Run(0.1);
    DuplaneHelper::OnCompleteDataSync() = {};
    Settle();  // what was won here since
  }
  void Run(double seconds) {
    for (double time = 0; time < seconds; time += 0.1) {
      town.Step(0.1);
      world->Step(0.1);
    }
  }
  // Until the town has heard all.
  void Settle() {
    // Each new line in the town's log starts the count again. The wait ends after about a second
    // of silence, so a slower answer is not waited for.
    for (int idle = 0; idle < 10; ++idle) {
      const std::size_t asked = town.Lines().size();
      Run(0.1);
      if (town.Lines().size() != asked) idle = 0;
    }
  }
  SyncResult SignIn() {
    constexpr auto type = LoginBridge::TYPE::FACEBOOK;
    Task<LoginResult> login = VantorHelper::SocialLogin(type);
    // Login and sync get up to 60 frames each. A login that has not ended by then counts as
    // failed.
    for (int frame = 0; frame < 60 && !login.IsDone(); ++frame) Run(0.1);
    if (!login.IsDone()) return SyncResult::Fail;
    Task<SyncResult> sync = DuplaneHelper::SyncWithSocialLoginResult(login.await_resume(), type);
    for (int frame = 0; frame < 60 && !sync.IsDone(); ++frame) Run(0.1);
    return sync.await_resume();
  }

  // Levels count from 0: after index 51, 52 are won.
  static int Won() { return PathProgress::LastClearLevelIndex() + 1; }
  static int Coins() { return Wallet::GetItemCount(Item::Coins); }
  // Progress is set to a total and coins change by a difference: at 5 levels, Win(2, -30) leads to
  // 7 and spends 30. Win(0, 50) brings coins alone.
  void Win(int levels, int coins = 0) {
    ProcessOfferPack(Won() + levels);
    coins < 0 ? void(Wallet::Use(Item::Coins, -coins)) : Wallet::Gain(Item::Coins, coins);
    DuplaneHelper::UploadClientData();
    Settle();
  }
  // The newest line with game data wins; the text is empty if none was sent.
  std::string Copy() {
    std::string last;
    for (const std::string& line : town.Lines())
      if (line.find("usergamedata") != line.npos) last = line;
    return last;
  }

  // Declared first and so destroyed last, after the town and the world that use it.
  const TemporaryFolder folder;
  town::Town town;
  std::unique_ptr<World> world;
  std::string person = "ann";
  Choice choice = Choice::None;
  bool isUndecided = false;
  bool isQuiet = true;                         // nothing lies over the lobby
  std::vector<std::pair<int, int>> questions;  // levels won here and there
};
