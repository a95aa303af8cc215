/*
 * Follows one player's game from device to device through the cloud copy. A test takes up a
 * device, wins something, signs in or uploads, and then checks what the next device shows. Changes
 * made apart are joined: coins add up and the further progress stands, while two separate games
 * lead to a question, which the Resolver in Devices answers. Take kills the running game, so the
 * order of Take, Win and MakeTrouble is the story itself, and a trouble lasts until it is
 * replaced.
 */
#include <gmock/gmock.h>

#include "account/VantorState.h"
#include "album/CollectionManager.h"
#include "calendar/DailyCalendar.h"
#include "engine/data/Codecs.h"
#include "events/weekday/service/DailyMission.h"
#include "net/WebRequestHelper.h"
#include "piggybank/PiggyBankEventSystem.h"
#include "rewards/Claims.h"
#include "tests/cloudcopy/Devices.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

using CloudCopyTest = Devices;

// An answer that says nothing leaves the claim open until somebody settles it.
Task<Answer> Silence() { co_return Answer{}; }

TEST_F(CloudCopyTest, ANewDeviceHasEverythingAfterTheSignIn) {
  Take("phone");
  Win(52, 210);
  const int coins = Coins();
  CollectionManager::Instance().CheckUnlockedCollection();
  CollectionManager::Instance().AddCollectionPiece(0, 12);
  Data::UserRecord& user = Root::Data().userdata.record();
  user.episodeRewardInfo = "1|0|0";
  user.timers = {{.key = 0, .startTimestamp = 5, .endTimestamp = 77}, {.key = 9, .endTimestamp = 99}};
  Wallet::Gain(Item::Hammer, 4);
  const int drills = Wallet::GetItemCount(Item::Hammer);
  engine::Preferences::SetInt(UserGameData::firstTeamKey, 1);
  const std::string friends = user.collectionInfo;
  const Claims prizes("test", Where::StudioGift);
  prizes.Collect({{"first place", {{Item::Coins, 70}}}}, Silence).Forget();
  EXPECT_EQ(SignIn(), SyncResult::Success);

  Take("tablet");
  // The tablet starts with a value of its own, so the check below shows that the account's value
  // has come over it.
  Root::Data().userdata.record().episodeRewardInfo = "0|0|0";
  EXPECT_EQ(SignIn(), SyncResult::Success);
  EXPECT_EQ(Won(), 52);
  // Three stars for each of the 52 levels.
  EXPECT_EQ(Root::Data().StarCount(), 156);
  EXPECT_EQ(Coins(), coins);
  EXPECT_EQ(Wallet::GetItemCount(Item::Hammer), drills);
  const Data::UserRecord& here = Root::Data().userdata.record();
  EXPECT_EQ(here.collectionInfo, friends);
  EXPECT_EQ(here.episodeRewardInfo, "1|0|0");
  // The phone had two timers, of which only the one with key 0 arrives.
  EXPECT_EQ(here.timers, (std::vector<Data::Timer>{{0, 5, 77}}));
  EXPECT_EQ(engine::Preferences::GetInt(UserGameData::firstTeamKey), 1) << "or its coins come again";
  // The open claim has come over with the copy. TakenBefore still pays it here, because the server
  // has given the prize and no device has added the 70 coins.
  prizes.Settle([](const Claim&) { return Answer{Said::TakenBefore}; });
  EXPECT_EQ(Coins(), coins + 70) << "the old one asked for them, and never heard";
  EXPECT_THAT(questions, IsEmpty());
}

TEST_F(CloudCopyTest, DevicesTakeTurns) {
  Take("phone");
  Win(1);
  EXPECT_EQ(SignIn(), SyncResult::Success);
  Take("tablet");
  EXPECT_EQ(SignIn(), SyncResult::Success);
  for (int turn = 0; turn < 4; ++turn) {
    Take(turn % 2 ? "tablet" : "phone");
    Win(1, 10);
  }
  // One level before the sign-ins and one in each of the four turns.
  EXPECT_EQ(Won(), 5);
  EXPECT_THAT(questions, IsEmpty());

  // Without network both go on from what they agreed on.
  const int coins = Coins();
  Take("phone", false);
  Win(1, -30);
  Take("tablet", false);
  // From 5 levels the phone reaches 6 and the tablet 7. Progress takes the further one, 7 and not
  // 8, while the coins add up: -30 and +20 make -10.
  Win(2, 20);
  // Each device comes up twice, so that the one which uploaded first also learns of the other's
  // evening.
  for (const char* device : {"tablet", "phone", "phone", "tablet"}) Take(device);
  EXPECT_EQ(Won(), 7);
  EXPECT_EQ(Coins(), coins - 10);
  // The loop ended on the tablet; the phone must have the same, with nothing counted a second
  // time.
  Take("phone");
  EXPECT_EQ(Coins(), coins - 10);
  EXPECT_THAT(questions, IsEmpty());
}

TEST_F(CloudCopyTest, ADayPaysOnceOnAllDevicesAndTheyShareAPiggyBank) {
  Take("phone");
  Win(52);
  EXPECT_EQ(SignIn(), SyncResult::Success);
  Take("tablet");
  EXPECT_EQ(SignIn(), SyncResult::Success);
  DailyCalendar::MarkTodayReward(1);
  DailyMission::SaveRewardDate(DailyMission::GetStrTodayDate());
  PiggyBankEventSystem::GainPiggyBankCoin(700);
  Win(1);
  Take("phone");
  // The reward was marked on the tablet, and the phone must not pay for the same day again.
  EXPECT_FALSE(DailyCalendar::IsRewardDay());
  EXPECT_EQ(DailyCalendar::GetRewardDay(), 2) << "tomorrow";
  EXPECT_TRUE(DailyMission::IsRewardComplete());
  EXPECT_EQ(PiggyBankEventSystem::GetCurrentPiggyBankCoin(), 700);
  PiggyBankEventSystem::ResetPiggyBankCoin();  // it was bought
  Win(1);
  Take("tablet");
  // Emptying the bank has to travel too. A join that kept the larger number would bring the 700
  // back.
  EXPECT_EQ(PiggyBankEventSystem::GetCurrentPiggyBankCoin(), 0);
}

TEST_F(CloudCopyTest, AnUploadWhoseAnswerWasLostCountsOnce) {
  Take("phone");
  Win(3);
  // The replacement reaches the server and its answer is lost, so the phone takes the sign-in for
  // failed although its game is already there.
  town.MakeTrouble("cloud/ReplaceDataIfNotEqual", town::Trouble("half"));
  EXPECT_NE(SignIn(), SyncResult::Success);
  town.MakeTrouble("cloud/ReplaceDataIfNotEqual", town::Trouble());
  Take("phone");
  EXPECT_THAT(questions, IsEmpty()) << "it is his own game";
  const int coins = Coins();

  town.MakeTrouble("cloud/UpdateData", town::Trouble("half"));
  Win(0, 50);
  Win(0, 5);  // not sent: it would hide that the first was lost
  town.MakeTrouble("cloud/UpdateData", town::Trouble());
  Take("tablet");
  EXPECT_EQ(SignIn(), SyncResult::Success);
  // The 50 had arrived, though the phone never heard so; the 5 are still on the phone alone.
  EXPECT_EQ(Coins(), coins + 50);
  Win(1);
  Take("phone");
  // The phone finds its 50 in the account and adds just the 5. Counting the lost upload again
  // would give 105.
  EXPECT_EQ(Coins(), coins + 55);
  EXPECT_EQ(Won(), 4);
  Take("tablet");
  EXPECT_EQ(Coins(), coins + 55);
}

TEST_F(CloudCopyTest, AnyOtherWordOfTheServerMeansNo) {
  Take("phone");
  Win(3);
  SignIn();
  const int coins = Coins();
  town.MakeTrouble("cloud/UpdateData", town::Trouble("refusal:error"));
  Win(0, 50);
  town.MakeTrouble("cloud/UpdateData", town::Trouble());
  // Taking up the phone again uploads the refused 50, and only then can the tablet find them.
  Take("phone");
  Take("tablet");
  SignIn();
  EXPECT_EQ(Coins(), coins + 50);

  Win(0, 5);
  town.MakeTrouble("cloud/LoadDataIfNotEqual", town::Trouble("refusal:error"));
  // A refused look must not pass for "nothing new". The phone keeps what it has and gets the
  // tablet's 5 at its next start.
  Take("phone");
  town.MakeTrouble("cloud/LoadDataIfNotEqual", town::Trouble());
  for (const char* device : {"phone", "tablet"}) {
    Take(device);
    EXPECT_EQ(Coins(), coins + 55) << device;
  }
}

TEST_F(CloudCopyTest, ADeviceThatOthersHaveOvertakenCatchesUp) {
  Take("phone");
  Win(1);
  SignIn();
  // Another device registers, and goes no further.
  const auto other = WebRequestHelper::Post(town.Root("cloud") + "/UpdateDeviceId", R"({"deviceId":"tablet"})", 5,
                                            {{"Authorization", "Bearer " + VantorHelper::AccessToken()}});
  Settle();
  Win(1, 10);
  Win(1, 10);
  // Two wins and one upload: the second is not sent while the phone is behind.
  EXPECT_EQ(
      std::ranges::count_if(town.Lines(), [](const auto& line) { return line.starts_with("cloud POST /UpdateData "); }),
      1);
  EXPECT_TRUE(VantorHelper::IsReady());
  // Catching up may need a question to the player, so it waits while something lies over the
  // lobby, and uploads stay held back until then.
  isQuiet = false;
  DuplaneHelper::CatchUp().Forget();
  Settle();
  EXPECT_TRUE(DuplaneHelper::IsHeldBack());
  isQuiet = true;
  Settle();
  // One level before the sign-in and two after it; the held-back one is in the copy as well.
  EXPECT_THAT(Copy(), HasSubstr(R"("levelClearCount":3)"));
}

// Another device may write after the answer has left, while this one sleeps.
TEST_F(CloudCopyTest, WhoeverFallsAsleepDuringALookLooksAgain) {
  Take("phone");
  Win(1);
  SignIn();
  const auto looks = [this] {
    return std::ranges::count_if(town.Lines(),
                                 [](const auto& line) { return line.find("/LoadDataIfNotEqual") != line.npos; });
  };
  const auto before = looks();
  // The second waking comes one step after the first. It must lead to a look of its own, since the
  // first answer may be out of date by then.
  for (int wakings = 0; wakings < 2; ++wakings) {
    DuplaneHelper::LookAgain().Forget();
    Run(0.1);
  }
  Settle();
  EXPECT_EQ(looks(), before + 2);

  // Without a login no look can start, so three wakings wait for the same one and share a single
  // look.
  vantor::VantorState::Current().SetCurrentState(LoginState::Disconnected);
  for (int wakings = 0; wakings < 3; ++wakings) DuplaneHelper::LookAgain().Forget();
  Settle();
  EXPECT_EQ(looks(), before + 3) << "all have waited for the same login";
}

TEST_F(CloudCopyTest, AWalletThatCannotBeReadTakesNothingFromTheAccount) {
  Take("phone");
  Win(3, 100);
  SignIn();
  const int coins = Coins();
  const std::string foreign = engine::WithCheck(engine::Base64(std::string(64, 'x')));  // another device's
  // Both places are overwritten, so that the wallet cannot be read from either.
  for (const char* key : {"wallet_inventory", "wallet_inventory.copy"}) engine::Preferences::SetText(key, foreign);
  world->Step(0.1);
  Take("phone");
  // If the unreadable wallet counted as empty, the join would take all coins for spent and remove
  // them from the account.
  EXPECT_EQ(Coins(), coins);
}

TEST_F(CloudCopyTest, TwoGamesMeetOnce) {
  Take("phone");
  Win(52);
  SignIn();
  Take("tablet");
  Win(3, 7);
  PiggyBankEventSystem::GainPiggyBankCoin(700);
  PiggyBankEventSystem::MarkSteps();
  isUndecided = true;
  SignIn();
  // The pair holds the levels here and there: 3 on the tablet, 52 in the account.
  EXPECT_THAT(questions, ElementsAre(std::pair(3, 52)));
  Take("tablet");  // killed during the question
  EXPECT_EQ(Won(), 3);
  EXPECT_FALSE(VantorHelper::IsSocialLoggedIn());

  isUndecided = false;
  // Choice::None leaves the tablet with its own game, and a later sign-in asks again.
  EXPECT_NE(SignIn(), SyncResult::Success) << "the player closed it";
  EXPECT_EQ(Won(), 3);
  choice = Choice::SelectServer;
  EXPECT_EQ(SignIn(), SyncResult::Success);
  EXPECT_EQ(Won(), 52);
  // One question was cut off by the kill, one was closed and one was answered. After the answer no
  // start of either device asks again.
  EXPECT_EQ(questions.size(), 3U);
  for (const char* device : {"phone", "tablet"}) Take(device);
  EXPECT_EQ(questions.size(), 3U);
  // The steps marked before belonged to the game that was given up, so the bank of the new one has
  // to show itself at 650.
  PiggyBankEventSystem::GainPiggyBankCoin(650);
  EXPECT_TRUE(PiggyBankEventSystem::IsAutoShowPopup()) << "only the other game's bank was offered";
}

TEST_F(CloudCopyTest, TheDevicesGameCanStayInPlaceOfTheAccounts) {
  Take("phone");
  Win(5);
  SignIn();
  Take("tablet");
  Win(3, 7);
  choice = Choice::SelectClient;
  town.MakeTrouble("cloud/ReplaceDataIfNotEqual", town::Trouble("503"));
  SignIn();  // the link has moved, and nothing was uploaded
  town.MakeTrouble("cloud/ReplaceDataIfNotEqual", town::Trouble());
  questions.clear();
  Take("tablet");
  SignIn();
  // The choice was made before the upload failed, so the repeated sign-in finishes it without
  // asking.
  EXPECT_THAT(questions, IsEmpty());
  EXPECT_THAT(Copy(), HasSubstr(R"("levelClearCount":3)"));

  // The phone learns that its outside account has gone over to another game. Until the player has chosen, it keeps its
  // own with its own account, also after an upload that failed.
  choice = Choice::None;
  Take("phone");
  town.MakeTrouble("cloud/UpdateData", town::Trouble("refusal:failure"));
  // The phone is at 5 levels and wins a sixth, whose upload is refused. CatchUp must bring it to
  // the phone's own account without a further question.
  Win(1);
  town.MakeTrouble("cloud/UpdateData", town::Trouble());
  DuplaneHelper::CatchUp().Forget();
  Settle();
  EXPECT_THAT(Copy(), HasSubstr(R"("levelClearCount":6)"));
  choice = Choice::SelectServer;
  Take("phone");
  // One question for each start of the phone: 5 against 3 is left open, 6 against 3 is decided for
  // the account's game.
  EXPECT_THAT(questions, ElementsAre(std::pair(5, 3), std::pair(6, 3)));
  EXPECT_EQ(Won(), 3) << "he has chosen";
}

TEST_F(CloudCopyTest, GamesThatCountAsTheSameStayTogether) {
  // Both games have 3 levels and count as the same, so the Resolver joins them unasked. Three more
  // wins in turns make 6.
  for (const char* device : {"phone", "tablet"}) {
    Take(device);
    Win(3);
    EXPECT_EQ(SignIn(), SyncResult::Success);
  }
  for (const char* device : {"phone", "tablet", "phone"}) {
    Take(device);
    Win(1, 10);
  }
  EXPECT_EQ(Won(), 6);
  EXPECT_THAT(questions, IsEmpty());
}

TEST_F(CloudCopyTest, StaysSignedInWhileNobodyAnswers) {
  Take("phone");
  Win(1);
  SignIn();
  town.MakeTrouble("social", town::Trouble("503"));
  Take("phone");
  EXPECT_TRUE(VantorHelper::IsSocialLoggedIn());
  // A failing social service must neither sign the player out nor stop his uploads.
  Win(1);
  EXPECT_THAT(Copy(), HasSubstr(R"("levelClearCount":2)"));
}

TEST_F(CloudCopyTest, TakesOnlyWhatCanBe) {
  Take("phone");
  const UserGameDataConverter game;
  const UserWalletDataConverter wallet;
  const UserGameData read = UserGameData::Of(*game.Read(
      R"({"levelClearCount":2000000000,"starList":"9x","collectionInfo":7,"timers":[{"key":"no"}],"calendar":"today"})"));
  // Two billion levels are cut to the 200 that Take has set up, and the broken star list becomes
  // three stars for each of them. A calendar of the wrong kind is left out.
  EXPECT_EQ(read.levelClearCount, 200);
  EXPECT_EQ(read.starList, std::string(200, '3'));
  EXPECT_FALSE(read.calendar);
  // Names and numbers come in pairs. A negative number, an unknown name and a name without a
  // number are dropped, and the good pair between them stays.
  EXPECT_EQ(wallet.Read(R"(["item_drill",-5,"dragon",3,"lumicoin",12,"star"])"), R"(["lumicoin",12])");
  // Two billion on each side add up to more than an int holds, so the sum stops one below the
  // largest int.
  EXPECT_EQ(wallet.Join(R"(["lumicoin",2000000000])", R"(["lumicoin",2000000000])", R"(["lumicoin",12])"),
            R"(["lumicoin",2147483646])");
  // A copy of the wrong outer shape is no copy at all. An empty one in its place could pass for a
  // player who has nothing.
  EXPECT_EQ(game.Read("[1]"), std::nullopt);
  EXPECT_EQ(wallet.Read("{}"), std::nullopt);
}

}  // namespace
