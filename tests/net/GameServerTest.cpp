/*
 * Sends tables to a local server and reads its replies, then feeds damaged replies to the same
 * reading code. Sealing and opening both depend on the configured key, so the fixture sets it
 * first and a test that changes it must put it back. Damage has to end in an error, never in a
 * read outside the table.
 */
#include "net/GameServer.h"

#include <gmock/gmock.h>

#include "config/Configuration.h"
#include "engine/data/Codecs.h"
#include "net/Crypto.h"
#include "tests/engine/net/Server.h"

namespace {

// As the compiler of schemas writes it for `table Grade { name: string; points: long; }`.
struct Grade : flatbuffers::Table {
  // Places in a table's directory start at 4 and go up by 2 for each field.
  static constexpr flatbuffers::voffset_t namePlace = 4, pointsPlace = 6;
  const flatbuffers::String* name() const { return GetPointer<const flatbuffers::String*>(namePlace); }
  std::int64_t points() const { return GetField<std::int64_t>(pointsPlace, 0); }
  bool Verify(flatbuffers::Verifier& verifier) const {
    // The offset is checked before name() follows it, or a broken one would be read through.
    return VerifyTableStart(verifier) && VerifyOffset(verifier, namePlace) && verifier.VerifyString(name()) &&
           VerifyField<std::int64_t>(verifier, pointsPlace, sizeof(std::int64_t)) && verifier.EndTable();
  }
};
flatbuffers::Offset<Grade> MakeGrade(flatbuffers::FlatBufferBuilder& builder, const char* name, std::int64_t points) {
  // A string can't be created while a table is being built, so it comes before StartTable.
  const auto text = builder.CreateString(name);
  const auto start = builder.StartTable();
  builder.AddElement<std::int64_t>(Grade::pointsPlace, points, 0);
  builder.AddOffset(Grade::namePlace, text);
  return builder.EndTable(start);
}

class GameServerTest : public testing::Test {
 protected:
  GameServerTest() { Configuration::Set<std::string>("TransportKey", "0123456789abcdef"); }
  World world;
};

TEST_F(GameServerTest, AsksAndAnswersInTables) {
  flatbuffers::FlatBufferBuilder answer, question;
  answer.Finish(MakeGrade(answer, "VIPS", 1'000'000'000'000));
  const std::string sealed = GameServer::Seal(answer);
  Server server({"HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(sealed.size()) + "\r\n\r\n" + sealed});
  auto task = GameServer::Ask<Grade>(server.url, question, MakeGrade(question, "", 7));
  // At most 100 steps of 0.1, so a lost answer can't hang the test.
  for (int frame = 0; frame < 100 && !task.IsDone(); ++frame) world.Step(0.1);
  const auto reply = task.await_resume();
  ASSERT_TRUE(reply);
  EXPECT_EQ(reply->name()->str(), "VIPS");
  EXPECT_EQ(reply->points(), 1'000'000'000'000);
  // Sealing the same table again must give the same text for this to hold.
  EXPECT_THAT(server.asked.at(0), testing::EndsWith("\r\n\r\n" + GameServer::Seal(question)));
}

TEST_F(GameServerTest, ReadsNothingFromADamagedReply) {
  flatbuffers::FlatBufferBuilder builder;
  builder.Finish(MakeGrade(builder, "VIPS", 7));
  const std::string good = GameServer::Seal(builder);
  const auto open = [](const std::string& text, const WebRequestError& error = {}) {
    return GameServer::Open<Grade>({error, text});
  };
  EXPECT_TRUE(open(good));
  // An error of the request wins even over a good text.
  EXPECT_EQ(open(good, WebRequestError::TimeOut()).error.text, "timeout");
  std::string table(reinterpret_cast<const char*>(builder.GetBufferPointer()), builder.GetSize());
  Configuration::Set<std::string>("TransportKey", "another key, bad");
  // Sealed properly, but with another key of the same 16 characters; the right one is back before
  // anything is opened.
  const std::string ofAnotherKey = GameServer::Seal(builder);
  Configuration::Set<std::string>("TransportKey", "0123456789abcdef");
  for (const std::string& bad : {std::string(), std::string(" \n"), good.substr(0, good.size() / 2), ofAnotherKey}) {
    EXPECT_FALSE(open(bad)) << bad;
    EXPECT_TRUE(open(bad).error.isNetworkError);
  }
  // Each byte of the table points far away once.
  for (std::size_t i = 0; i < table.size(); ++i) {
    std::string broken = table;
    broken[i] = static_cast<char>(0xF0);
    // Sealed anew with the right key, so the damage gets past decryption and only the table's
    // check can stop it. Some changes still leave a valid table; its name must then fit inside.
    if (const auto reply = open(Crypto::EncryptWithAES(engine::Base64(broken))); reply && reply->name())
      EXPECT_LE(reply->name()->size(), table.size());
  }
  // The first four bytes say where the root lies, here far beyond the end.
  EXPECT_FALSE(open(Crypto::EncryptWithAES(engine::Base64("\xF0\xF0\xF0\x7F table"))));
}

}  // namespace
