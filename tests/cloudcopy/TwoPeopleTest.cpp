/*
 * Checks that people who share a tablet keep accounts, gardens and prizes apart. The mother plays
 * and signs out, her game stays on the tablet, and her son signs in there; the tests then look at
 * what each of them finds on each device. Hold sets both the person and the device, and the
 * running number in their names gives every round new people in the same town. A trouble is laid
 * on a single sign-in, and the following one must put things right.
 */
#include <gmock/gmock.h>

#include "account/VantorState.h"
#include "net/WebRequestHelper.h"
#include "tests/cloudcopy/Devices.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A family's tablet, on which the mother has signed in and out again. Then her son signs in.
class TwoPeopleTest : public Devices {
 protected:
  // Each time with other people.
  std::string Of(const std::string& owner, const std::string& device) const {
    return owner + std::to_string(time) + "/" + device;
  }
  void Hold(const std::string& owner, const std::string& device) {
    person = owner + std::to_string(time);
    // There is one tablet, and it is hers: in round 1 the son opens "mother1/tablet" there, but
    // "son1/phone" for his own phone.
    Take(Of(owner == "son" && device == "tablet" ? "mother" : owner, device));
  }
  void SignOut() {
    VantorHelper::SocialLogout().Forget();
    Settle();
  }

  void LetMotherPlay() {
    Hold("mother", "tablet");
    Win(50, 100);
    Wallet::Gain(Item::NoAds, 1);
    Wallet::Gain(Item::Hammer, 4);
    EXPECT_EQ(SignIn(), SyncResult::Success);
    SignOut();
    Hold("mother", "phone");
    EXPECT_EQ(SignIn(), SyncResult::Success);
  }
  // The last levels won there are known to nobody else yet.
  void HandOverTablet() {
    Hold("son", "tablet");
    town.MakeTrouble("cloud", town::Trouble("refusal"));
    // The cloud refuses these uploads, so levels 51 and 52 and the 11 coins are on the tablet
    // alone when the son signs in.
    Win(2, 11);
    town.MakeTrouble("cloud", town::Trouble());
    motherCoins = Coins();
  }
  void LetSonPlay() {
    Hold("son", "phone");
    Win(8, 7);
    sonCoins = Coins();
    EXPECT_EQ(SignIn(), SyncResult::Success);
  }

  struct Garden {
    int won, coins;
  };
  void Expect(const std::string& owner, const std::string& device, Garden garden) {
    Hold(owner, device);
    EXPECT_EQ(Won(), garden.won) << owner << "'s " << device;
    EXPECT_EQ(Coins(), garden.coins) << owner << "'s " << device;
  }
  bool Delete() {
    Task<ErrorReason> deletion = VantorHelper::DeleteUser();
    Settle();
    // The result is read only once the task is done; a deletion that hangs counts as failed.
    return deletion.IsDone() && deletion.await_resume().isOk;
  }
  // He deletes his account, and hers is still there.
  void ExpectHersToLast() {
    EXPECT_TRUE(Delete());
    // She has 52 levels on her phone, so the two left on the tablet have reached her account
    // before his took its place.
    Expect("mother", "phone", {52, motherCoins});
    EXPECT_TRUE(VantorHelper::IsReady());
  }

  // What may go wrong at one sign-in. The next one finds all in order.
  void SignInWithTrouble(const std::string& place, const char* kind) {
    town.MakeTrouble(place, town::Trouble(kind));
    const bool isIn = SignIn() == SyncResult::Success;
    town.MakeTrouble(place, town::Trouble());
    // A sign-in may fail halfway, with the outside account already linked. He signs out first, so
    // that the second try starts from the beginning.
    if (!isIn && VantorHelper::IsSocialLoggedIn()) SignOut();
    if (!isIn) {
      EXPECT_EQ(SignIn(), SyncResult::Success);
    }
  }
  void ForEachTrouble(const std::function<void(const std::string& place, const char* kind)>& story) {
    static constexpr std::pair<const char*, const char*> troubles[] = {{"accounts/auth/CreateId", "half"},
                                                                       {"social/LinkSocialId", "half"},
                                                                       {"cloud/LoadDataIfNotEqual", "refusal"},
                                                                       {"cloud/ReplaceDataIfNotEqual", "half"},
                                                                       {"cloud/UpdateData", "refusal"}};
    for (const auto& [place, kind] : troubles) {
      SCOPED_TRACE(std::string(place) + " " + kind);
      // New people for every trouble, so that no account is left over from the story before.
      ++time;
      story(place, kind);
    }
  }

  int time = 0, motherCoins = 0, sonCoins = 0;
};

TEST_F(TwoPeopleTest, ANewcomerGetsAnAccountOfHisOwnAndACopyOfTheGarden) {
  ForEachTrouble([&](const std::string& place, const char* kind) {
    LetMotherPlay();
    HandOverTablet();
    const std::string hers = VantorHelper::UserId().value();
    SignInWithTrouble(place, kind);
    EXPECT_NE(VantorHelper::UserId(), hers);
    // His new account starts with a copy of what was on the tablet, including the levels her
    // account did not have yet.
    Expect("son", "tablet", {52, motherCoins});
    Hold("son", "phone");
    EXPECT_EQ(SignIn(), SyncResult::Success);
    Expect("son", "phone", {52, motherCoins});
    ExpectHersToLast();
  });
  EXPECT_THAT(questions, IsEmpty());
}

TEST_F(TwoPeopleTest, HerAccountIsDeletedByHerselfAlone) {
  for (const bool isOld : {false, true}) {
    SCOPED_TRACE(isOld ? "an older version has not noted whose it is" : "");
    ++time;
    LetMotherPlay();
    Hold("son", "tablet");
    if (isOld) {
      vantor::VantorState& state = vantor::VantorState::Current();
      // Sets the account again with name and password alone, so nothing tells to whom it belongs.
      state.SetInfo({state.Info()->userId, state.Info()->password});
    }
    EXPECT_FALSE(Delete()) << "she has signed out, and it is still hers";
    EXPECT_TRUE(VantorHelper::IsReady());
    // Same tablet and same account as before; only the person has changed.
    Hold("mother", "tablet");
    EXPECT_TRUE(Delete());
  }
}

TEST_F(TwoPeopleTest, NobodyIsTakenForWhoeverSignedInBefore) {
  const std::function<void()> interruptions[] = {
      [&] {  // the game is ended at her question
        // Her laptop has a game of 3 levels and her account one of 50, so the sign-in stops at the
        // question.
        Hold("mother", "laptop");
        Win(3);
        isUndecided = true;
        SignIn();
        isUndecided = false;
      },
      [&] {  // she has signed in to delete her account, and the server refused
        Hold("mother", "tablet");
        town.MakeTrouble("accounts/DeleteId", town::Trouble("refusal"));
        EXPECT_FALSE(Delete());
        town.MakeTrouble("accounts/DeleteId", town::Trouble());
      }};
  for (const auto& interrupt : interruptions) {
    ++time;
    LetMotherPlay();
    const std::string hers = VantorHelper::UserId().value();
    interrupt();
    // Whoever takes the device next is another person, but the files must be those the
    // interruption left. The device's name is cut from the end of the current folder, with one
    // more character for the slash.
    person = "son" + std::to_string(time);
    Take(engine::Files::Folder().substr(folder.Path().size() + 1));
    EXPECT_EQ(SignIn(), SyncResult::Success);
    EXPECT_NE(VantorHelper::UserId(), hers);
  }
}

// On another device she has put a smaller garden in place of the one that is still here, with levels of his in it.
TEST_F(TwoPeopleTest, NobodyElseChoosesBetweenHerGardens) {
  LetMotherPlay();
  HandOverTablet();
  Hold("son", "laptop");
  Win(8);
  EXPECT_EQ(SignIn(), SyncResult::Success);
  SignOut();
  const std::string hers = "mother" + std::to_string(time);
  person = hers;
  // Hold would open a laptop of her own. She signs in on her son's, and her choice puts its 8
  // levels in place of her garden.
  Take(Of("son", "laptop"));
  choice = Choice::SelectClient;
  EXPECT_EQ(SignIn(), SyncResult::Success);
  questions.clear();

  Hold("son", "tablet");
  // The tablet still holds her 52 levels and her account now 8. That question is hers, so he must
  // not see it.
  EXPECT_THAT(questions, IsEmpty());
  EXPECT_EQ(SignIn(), SyncResult::Success);
  // His sign-in compares the tablet's 52 levels with the 8 in his own account, and SelectClient
  // keeps the 52.
  EXPECT_THAT(questions, ElementsAre(std::pair(52, 8))) << "the tablet's or his";
  EXPECT_EQ(Won(), 52);
  DuplaneHelper::LookAgain().Forget();
  EXPECT_TRUE(DuplaneHelper::IsUnderWay()) << "only she is left in peace";
  Settle();
  person = hers;
  Take(Of("son", "laptop"));
  // Her account keeps the 8 levels she chose; what he did on the tablet has not changed it.
  EXPECT_EQ(Won(), 8);
}

// It waits for her last upload, which waits for the look, which waits until nothing lies over the lobby.
TEST_F(TwoPeopleTest, ALookMeanwhileDoesNotHoldUpHisSignInForGood) {
  LetMotherPlay();
  HandOverTablet();
  isQuiet = false;
  town.MakeTrouble("cloud/UpdateData", town::Trouble("late:1"));
  const std::size_t known = town.Lines().size();
  const auto isUploading = [&] {
    return town.Lines().size() > known && town.Lines().back().starts_with("cloud POST /UpdateData ");
  };
  // Not waited for here: the sign-in has to be under way while the following steps disturb it.
  const Task<LoginResult> login = VantorHelper::SocialLogin(LoginBridge::TYPE::FACEBOOK);
  // Goes on until her last upload is the newest line in the town's log, so that the rest falls
  // between that upload and its answer.
  for (int frame = 0; frame < 60 && !isUploading(); ++frame) Run(0.1);
  // Something new to upload, a look and another device's registration now come together while the
  // first upload is open.
  Wallet::Gain(Item::Coins, 5);
  DuplaneHelper::UploadClientData();
  DuplaneHelper::LookAgain().Forget();
  const auto hers = WebRequestHelper::Post(town.Root("cloud") + "/UpdateDeviceId", R"({"deviceId":"phone"})", 5,
                                           {{"Authorization", "Bearer " + VantorHelper::AccessToken()}});
  // The lobby stays covered all this time, so the login may not depend on a look that waits for it
  // to be free.
  Run(10);
  EXPECT_TRUE(login.IsDone());
}

TEST_F(TwoPeopleTest, EachHasWhatHeChose) {
  for (const Choice chosen : {Choice::SelectServer, Choice::SelectClient}) {
    choice = chosen;
    ForEachTrouble([&](const std::string& place, const char* kind) {
      // The son needs an account with a garden before he signs in on the tablet, or there would be
      // nothing to choose between.
      LetSonPlay();
      LetMotherPlay();
      HandOverTablet();
      SignInWithTrouble(place, kind);
      // Questions during the sign-in are expected; from here on none may follow.
      questions.clear();
      const Garden his = chosen == Choice::SelectServer ? Garden{8, sonCoins} : Garden{52, motherCoins};
      for (const char* device : {"tablet", "phone", "tablet"}) {
        Expect("son", device, his);
        // The mother gained 4 hammers, so her garden has 7 where his has 3. NoAds stays with the
        // tablet whichever garden he takes.
        EXPECT_EQ(Wallet::GetItemCount(Item::Hammer), chosen == Choice::SelectServer ? 3 : 7);
        EXPECT_EQ(Wallet::GetItemCount(Item::NoAds), 1) << "it was paid for on the tablet";
      }
      EXPECT_THAT(questions, IsEmpty()) << "he has chosen already";
      ExpectHersToLast();
    });
  }
}

const Claims prizes("test", Where::StudioGift);

// Gives the answer after a delay, so that a prize can still be on its way while the person
// changes.
Task<Answer> After(float seconds, Said said) {
  co_await Unhurried(Seconds(seconds));
  co_return Answer{said};
}

// Seasons have the same names for both. He keeps her garden on the tablet while a prize of hers is on its way.
TEST_F(TwoPeopleTest, EachHasHisOwnPrizes) {
  // The inner task copies its values, because it may still wait when this call has returned.
  const auto claim = [&](const char* season, int coins, float seconds, Said said) {
    prizes.Collect({{season, {{Item::Coins, coins}}}}, [=] { return After(seconds, said); }).Forget();
    Settle();
  };
  LetSonPlay();
  claim("summer", 400, 0, Said::Nothing);
  Hold("mother", "tablet");
  Win(50, 100);
  EXPECT_EQ(SignIn(), SyncResult::Success);
  claim("spring", 700, 0, Said::Nothing);
  claim("summer", 700, 20, Said::Yes);
  SignOut();
  // The person changes without a new Take: that would kill the game, and with it the claim that is
  // answered after 20 seconds.
  person = "son" + std::to_string(time);
  choice = Choice::SelectClient;
  town.MakeTrouble("cloud/UpdateData", town::Trouble("503"));  // what he takes over stays as it is
  EXPECT_EQ(SignIn(), SyncResult::Success);
  const int coins = Coins();
  Run(20);
  // Her 700 for "summer" have been granted by now, but he is the one signed in, so his coins must
  // not move.
  EXPECT_EQ(Coins(), coins);
  town.MakeTrouble("cloud/UpdateData", town::Trouble());

  Hold("son", "phone");
  EXPECT_EQ(Coins(), coins);
  prizes.Settle([](const Claim&) { return Answer{Said::TakenBefore}; });
  // Just his own 400 for "summer" come. Neither of her 700s may have gone over to him with the
  // garden, although one season has the same name.
  EXPECT_EQ(Coins(), coins + 400);
}

}  // namespace
