/*
 * Runs the outward interfaces for accounts and saved games against the simulated town, and the
 * cipher by itself. The fixture prepares the folder and the preferences first, then waits for the
 * account helper to be ready, since the tests need a signed-in guest. Finish drives an
 * asynchronous call to its end and hands back its result. Lookups return credentials or a copy of
 * the game without applying them; a separate Replace call does that.
 */
#include <gtest/gtest.h>

#include "account/SocialLoginBridge.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/services/StandIns.h"
#include "spare/links/Cipher.h"
#include "spare/links/DuplaneExtern.h"
#include "spare/links/VantorBaseExtern.h"
#include "tests/town/TownGame.h"

namespace {

class ExternTest : public TownGame {
 protected:
  ExternTest() {
    engine::Files::SetFolder(settings.Path());
    engine::Preferences::Open();
    VantorHelper::Init();
    EXPECT_TRUE(Finish(VantorHelper::WaitReady()));
  }
};

TEST_F(ExternTest, WorksWithCredentials) {
  const auto own = VantorBaseExtern::GetCurrentLoginInfo();
  EXPECT_EQ(own.ToString(), "userId:" + *VantorHelper::UserId());
  // Nobody is linked to this outside account yet, so the lookup comes back empty until the next
  // call links it.
  EXPECT_FALSE(Finish(VantorBaseExtern::GetLinkedSocialInfoAsync("GOOGLE", "tulip")));
  EXPECT_TRUE(Finish(VantorBaseExtern::LinkSocialInfoToServerAsync("GOOGLE", "tulip")));
  const auto linked = Finish(VantorBaseExtern::GetLinkedSocialInfoAsync("GOOGLE", "tulip"));
  ASSERT_TRUE(linked);
  EXPECT_EQ(linked->userId, own.userId);
  EXPECT_EQ(VantorHelper::AccessToken(), own.accessToken) << "nothing was adopted";
  // Credentials without an access token are refused, and the session stays as it was until the
  // complete set is given.
  EXPECT_FALSE(VantorBaseExtern::ReplaceCurrentUserInfoWithRequestedInfo({linked->userId, linked->password, ""}));
  EXPECT_TRUE(VantorBaseExtern::ReplaceCurrentUserInfoWithRequestedInfo(*linked));
  EXPECT_EQ(VantorHelper::AccessToken(), linked->accessToken);
  EXPECT_FALSE(Finish(VantorBaseExtern::DisconnectSocialLogin())) << "he is a guest";
}

// Ann, who has one friend.
struct Outside : engine::SocialStandIn {
  // Both answers are given at once, inside the call, so callers must cope with a callback that
  // runs before the call returns.
  void SignIn(std::function<void(const std::optional<engine::SocialUser>&)> onAnswer) override {
    onAnswer(engine::SocialUser{.id = "ann"});
  }
  void AskFriends(std::function<void(const std::vector<engine::SocialUser>&)> onAnswer) override {
    onAnswer({{.id = "7", .name = "Tom"}});
  }
};

TEST_F(ExternTest, KnowsTheOutsideAccount) {
  engine::Services::Current().google = std::make_unique<Outside>();
  SocialLoginBridge::AddAll();
  EXPECT_TRUE(Finish(VantorBaseExtern::GetFriends()).empty());
  Finish(VantorHelper::SocialLogin(LoginBridge::TYPE::GOOGLE));
  // Each friend becomes two texts in a flat list, one for the id and one for the name.
  EXPECT_EQ(Finish(VantorBaseExtern::GetFriends()), (std::vector<std::string>{"id : 7", "name : Tom"}));
  // No explicit link was made here: signing in linked the account, and disconnecting removes the
  // link again.
  EXPECT_TRUE(Finish(VantorBaseExtern::GetLinkedSocialInfoAsync("GOOGLE", "ann")));
  EXPECT_TRUE(Finish(VantorBaseExtern::DisconnectSocialLogin()));
  EXPECT_FALSE(VantorHelper::IsSocialLoggedIn());
  EXPECT_FALSE(Finish(VantorBaseExtern::GetLinkedSocialInfoAsync("GOOGLE", "ann")));
  // The services are shared by all tests in the process, so the replaced one must not stay behind.
  engine::Services::Reset();
}

// The game's one record is a note.
struct Note : DataConverterBase {
  // Static, because the converter itself is given away to the helper and the test still has to see
  // what was saved.
  static inline std::string text;
  std::string Key() const override { return "note"; }
  bool IsReadyToSync() const override { return true; }
  std::string LoadFromClient() const override { return text; }
  void SaveToClient(const std::string& record) override { text = record; }
  std::optional<std::string> Read(const std::string& foreign) const override { return foreign; }
  void MakeRoom() override { text.clear(); }
  // The incoming record always wins, so a merge never mixes two texts.
  std::string Join(const std::string& theirs, const std::string&, const std::optional<std::string>&) const override {
    return theirs;
  }
};

TEST_F(ExternTest, CarriesGamesAsTexts) {
  Note::text = "{}";
  // Without a converter there is nothing to upload, so readiness begins only after the
  // registration below.
  EXPECT_FALSE(DuplaneExtern::IsReadyToUpload());
  DuplaneHelper::AddDataConverter(std::make_unique<Note>());
  EXPECT_FALSE(Finish(DuplaneExtern::DownloadServerGameDataAsync(VantorHelper::AccessToken())));
  EXPECT_TRUE(Finish(DuplaneExtern::ReplaceDataIfNotEqualAsync(DuplaneExtern::GetAllClientGameData())));
  EXPECT_TRUE(Finish(DuplaneExtern::SendMyDeviceIdToServerAsync()));
  // The space, plus, ampersand and equals sign have a meaning in form encoding, so the text comes
  // back unchanged only if they are escaped on the way.
  EXPECT_TRUE(Finish(DuplaneExtern::UpdateDataAsync({{"note", R"({"a b":"+&="})"}})));
  const auto copy = Finish(DuplaneExtern::DownloadServerGameDataAsync(VantorHelper::AccessToken()));
  ASSERT_TRUE(copy);
  // No converter has the key "dragon", so the whole replacement is refused.
  EXPECT_FALSE(DuplaneExtern::ReplaceCurrentGameDataWithRequestedData({{"dragon", "{}"}}));
  EXPECT_TRUE(DuplaneExtern::ReplaceCurrentGameDataWithRequestedData(*copy));
  EXPECT_EQ(Note::text, R"({"a b":"+&="})");
  engine::CancelSource given;
  // Cancelled before the call begins, so the request reports failure.
  given.Cancel();
  EXPECT_FALSE(Finish(DuplaneExtern::SendMyDeviceIdToServerAsync(given.Token())));
}

TEST(CipherTest, WorksWithAKeyOfTheCallers) {
  // The key has 24 bytes and the initial vector 16. A key of 5 bytes is refused below, as is a
  // text that was never enciphered.
  const std::string key(24, 'k'), iv(16, 'i');
  // The empty text must survive as well, and so must one whose characters take several bytes.
  for (const std::string text : {"", "lantern", "등불"}) {
    const auto enciphered = Cipher::Encrypt(text, key, iv);
    ASSERT_TRUE(enciphered);
    EXPECT_EQ(Cipher::Decrypt(*enciphered, key, iv), text);
  }
  EXPECT_FALSE(Cipher::Encrypt("lantern", "short", iv));
  EXPECT_FALSE(Cipher::Decrypt("no text", key, iv));
}

}  // namespace
