/*
 * Tests the calls that outside code uses for accounts, game records, server entries and enciphered
 * text. The account and record tests run against the played town and wait for each task with
 * Finish, while the entry test brings its own server and steps a live clock. Reading something
 * from the server and taking it over are separate calls, and the tests check that the first leaves
 * the current state alone.
 */
#include <gmock/gmock.h>

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "net/GameServer.h"
#include "spare/Cipher.h"
#include "spare/DuplaneExtern.h"
#include "spare/ServerEntry.fbs.h"
#include "spare/ServerEntryManager.h"
#include "spare/VantorBaseExtern.h"
#include "tests/engine/net/Server.h"
#include "tests/town/TownGame.h"

using testing::ElementsAre;

namespace {

class ExternTest : public TownGame {
 protected:
  // Storage has to be open before the helper starts. The start has to be finished before a test
  // begins, because the tests use the user id and the access token straight away.
  ExternTest() {
    engine::Files::SetFolder(settings.Path());
    engine::Preferences::Open();
    VantorHelper::Init();
    EXPECT_TRUE(Finish(VantorHelper::WaitReady()));
  }
};

TEST_F(ExternTest, WorksWithCredentials) {
  const auto own = VantorBaseExtern::GetCurrentLoginInfo();
  // The text holds the user id and nothing else, so printing login information shows no password
  // or token.
  EXPECT_EQ(own.ToString(), "userId:" + *VantorHelper::UserId());
  EXPECT_FALSE(Finish(VantorBaseExtern::GetLinkedSocialInfoAsync("GOOGLE", "tulip")));
  EXPECT_TRUE(Finish(VantorBaseExtern::LinkSocialInfoToServerAsync("GOOGLE", "tulip")));
  const auto linked = Finish(VantorBaseExtern::GetLinkedSocialInfoAsync("GOOGLE", "tulip"));
  ASSERT_TRUE(linked);
  EXPECT_EQ(linked->userId, own.userId);
  // The lookup found the account, but the token in use is still the old one until the replacement
  // below.
  EXPECT_EQ(VantorHelper::AccessToken(), own.accessToken) << "nothing was adopted";
  // The right id and password are not enough: without an access token the information is refused.
  EXPECT_FALSE(VantorBaseExtern::ReplaceCurrentUserInfoWithRequestedInfo({linked->userId, linked->password, ""}));
  EXPECT_TRUE(VantorBaseExtern::ReplaceCurrentUserInfoWithRequestedInfo(*linked));
  EXPECT_EQ(VantorHelper::AccessToken(), linked->accessToken);
  EXPECT_FALSE(Finish(VantorBaseExtern::DisconnectSocialLogin())) << "he is a guest";
}

// The game's one record is a note.
struct Note : DataConverterBase {
  // Static, because the converter itself is handed over to the helper and the test still has to
  // set and read the text.
  static inline std::string text;
  std::string Key() const override { return "note"; }
  bool IsReadyToSync() const override { return true; }
  std::string LoadFromClient() const override { return text; }
  void SaveToClient(const std::string& record) override { text = record; }
  std::optional<std::string> Read(const std::string& foreign) const override { return foreign; }
  // The other side's record wins whole, so nothing of the local text is mixed into the result.
  std::string Join(const std::string& theirs, const std::string&, const std::optional<std::string>&) const override {
    return theirs;
  }
};

TEST_F(ExternTest, CarriesGamesAsTexts) {
  Note::text = "{}";
  // Without a converter there is no record to upload, so the answer is no until one is added.
  EXPECT_FALSE(DuplaneExtern::IsReadyToUpload());
  DuplaneHelper::AddDataConverter(std::make_unique<Note>());
  // Nothing has been uploaded for this user yet, so there is no copy to fetch.
  EXPECT_FALSE(Finish(DuplaneExtern::DownloadServerGameDataAsync(VantorHelper::AccessToken())));
  EXPECT_TRUE(Finish(DuplaneExtern::ReplaceDataIfNotEqualAsync(DuplaneExtern::GetAllClientGameData())));
  EXPECT_TRUE(Finish(DuplaneExtern::SendMyDeviceIdToServerAsync()));
  // Blanks, quotes, plus, ampersand and equals signs are the ones that a form or an address would
  // change. They must come back exactly as they were sent.
  EXPECT_TRUE(Finish(DuplaneExtern::UpdateDataAsync({{"note", R"({"a b":"+&="})"}})));
  const auto copy = Finish(DuplaneExtern::DownloadServerGameDataAsync(VantorHelper::AccessToken()));
  ASSERT_TRUE(copy);
  // No converter has this key, so the data is refused. The note's own record is accepted next.
  EXPECT_FALSE(DuplaneExtern::ReplaceCurrentGameDataWithRequestedData({{"dragon", "{}"}}));
  EXPECT_TRUE(DuplaneExtern::ReplaceCurrentGameDataWithRequestedData(*copy));
  EXPECT_EQ(Note::text, R"({"a b":"+&="})");
  engine::CancelSource given;
  // Cancelled before the call, so the task has to end without success.
  given.Cancel();
  EXPECT_FALSE(Finish(DuplaneExtern::SendMyDeviceIdToServerAsync(given.Token())));
}

TEST(ServerEntryManagerTest, TellsStatesToWhoeverListens) {
  flatbuffers::FlatBufferBuilder answer;
  const std::vector<std::uint8_t> state{7}, data{1, 2};
  // The second state has no listener, and it must not disturb the delivery of the first.
  const std::vector states{serverEntry::CreateStateBaseDirect(answer, "race_state", &state),
                           serverEntry::CreateStateBaseDirect(answer, "nobody's", &state)};
  answer.Finish(serverEntry::CreateEntryRespDirect(answer, 4, &data, &states, 99));
  const std::string sealed = GameServer::Seal(answer);
  const Server server({"HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(sealed.size()) + "\r\n\r\n" + sealed,
                       "HTTP/1.1 500 Broken\r\n\r\n"});
  World world;
  world.clock.GoLive();
  ServerEntryManager& entry = ServerEntryManager::Instance();
  entry.url = server.url;
  std::vector<std::string> heard;
  const auto hear = [&](const std::string& what, auto value) { heard.push_back(what + std::to_string(value)); };
  entry.onError.Add([&](int code) { hear("error ", code); });
  entry.onTimeDiff.Add([&](std::int64_t difference) { hear("time ", difference); });
  EXPECT_EQ(entry.AddStateChangedListener("race_state", [&](const auto& bytes) { hear("state ", bytes.at(0)); }), 1);
  const auto send = [&] {
    // The reply's listener is given with the request, while the others were added to the manager
    // and hear of each reply.
    auto sent = entry.Send("Race/getReward", {5}, [&](const auto& reply) { hear("code ", reply.code); });
    while (!sent.IsDone()) world.StepLive();
    return sent.await_resume();
  };
  EXPECT_EQ(send().data, data);
  // Code 4 is told as an error, yet the time, the reply and the states still arrive, in this
  // order.
  EXPECT_THAT(heard, ElementsAre("error 4", "time 99", "code 4", "state 7"));
  heard.clear();
  EXPECT_FALSE(send().data);
  // A broken reply gives code -1 and no data, and here the sender hears of it before the error
  // listeners do.
  EXPECT_THAT(heard, ElementsAre("code -1", "error -1"));
}

TEST(CipherTest, WorksWithAKeyOfTheCallers) {
  const std::string key(24, 'k'), iv(16, 'i');
  // The empty text must survive the round trip too, and the Korean one shows that characters of
  // several bytes come back whole.
  for (const std::string text : {"", "lantern", "등불"}) {
    const auto enciphered = Cipher::Encrypt(text, key, iv);
    ASSERT_TRUE(enciphered);
    EXPECT_EQ(Cipher::Decrypt(*enciphered, key, iv), text);
  }
  // A key of the wrong length and a text that was never enciphered both give an empty result.
  EXPECT_FALSE(Cipher::Encrypt("lantern", "short", iv));
  EXPECT_FALSE(Cipher::Decrypt("no text", key, iv));
}

}  // namespace
