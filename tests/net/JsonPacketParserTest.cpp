/*
 * Checks the text form of socket packets in both directions, and packets whose bytes arrive
 * separately. A parser keeps such a packet until its last bytes have come, so the order of calls
 * matters there. Unreadable text gives no packet and is counted as caught.
 */
#include "net/JsonPacketParser.h"

#include <gmock/gmock.h>

#include "engine/core/Guard.h"

using Type = SocketPacket::Type;

namespace {

// Type, space, id, name, arguments.
std::string Told(const std::optional<SocketPacket>& packet) {
  // An id of -1 means that the packet carries none.
  if (!packet) return "nothing";
  return std::to_string(static_cast<int>(packet->type)) + " " + packet->space + " " + std::to_string(packet->id) + " " +
         packet->name + " " + engine::Json(packet->arguments).Text();
}

TEST(JsonPacketParser, ReadsWhatItWrites) {
  // Only the first digit is the type, so "33[]" is type 3 with id 3.
  const std::pair<const char*, const char*> cases[] = {
      {R"(2["chat",{"a":1}])", R"(2 / -1 chat [{"a":1}])"},
      {R"(2/team,5["chat",{"a":1},2])", R"(2 /team 5 chat [{"a":1},2])"},
      {"3/team,12[1]", "3 /team 12  [1]"},
      {"33[]", "3 / 3  []"},
      {"0", "0 / -1  []"},
      {R"(0{"sid":"S"})", R"(0 / -1  [{"sid":"S"}])"},
      {R"(4{"message":"no"})", R"(4 / -1  [{"message":"no"}])"},
      {"1", "1 / -1  []"},
  };
  JsonPacketParser parser;
  for (const auto& [text, told] : cases) {
    const auto packet = parser.Read(text);
    EXPECT_EQ(Told(packet), told);
    EXPECT_EQ(JsonPacketParser::Write(packet.value()), text);
  }
  EXPECT_EQ(Told(parser.Read("0/team")), "0 /team -1  []");
  // The id 99999999999 doesn't fit an int; the packet still comes, with 0.
  EXPECT_EQ(parser.Read("299999999999[1]")->id, 0) << "too large a number";
}

TEST(JsonPacketParser, WaitsForBytes) {
  JsonPacketParser parser;
  // 52- means type 5 with two attachments, so the packet is complete only after the second
  // ReadBytes.
  const std::string text = R"(52-["upload",{"_placeholder":true,"num":0},"x"])";
  EXPECT_FALSE(parser.ReadBytes("nobody announced them"));
  EXPECT_FALSE(parser.Read(text));
  EXPECT_FALSE(parser.ReadBytes({0, 1, 2}));
  const auto packet = parser.ReadBytes("tulips");
  ASSERT_TRUE(packet);
  EXPECT_EQ(packet->name, "upload");
  EXPECT_THAT(packet->attachments, testing::ElementsAre(std::string{0, 1, 2}, "tulips"));
  EXPECT_EQ(JsonPacketParser::Write(*packet), text);
  // The packet has been handed out, so nothing waits for bytes any more.
  EXPECT_FALSE(parser.ReadBytes("too late"));
}

TEST(JsonPacketParser, DropsWhatItCannotRead) {
  JsonPacketParser parser;
  const int caught = engine::CaughtCount();
  // 10000 nested arrays must be refused before they exhaust the stack.
  const std::string deep = "2[\"chat\"," + std::string(10000, '[') + std::string(10000, ']') + "]";
  const std::string texts[] = {"", "9", R"(2{"a":1})", "2[]", "2", R"(2["chat",{"a":])", deep};
  for (const std::string& text : texts) EXPECT_FALSE(parser.Read(text)) << text.substr(0, 20);
  // One for each of the seven texts, the empty one included.
  EXPECT_EQ(engine::CaughtCount(), caught + 7);
}

}  // namespace
