/*
 * Translates packets to and from a text of type digit, attachment count, space, id and JSON, in
 * that order. Read cuts each part off the front before it looks for the next, and Write appends
 * them in the same order. A packet that announces attachments waits in the parser until ReadBytes
 * has received the last one, so texts and bytes must be handed in as they arrive.
 */
#include "net/JsonPacketParser.h"

#include <fmt/format.h>

#include "engine/data/Text.h"
#include "foundation/Guard.h"

using engine::Json;
using Type = SocketPacket::Type;

static bool HasBytes(Type type) { return type == Type::BinaryEvent || type == Type::BinaryAck; }

// Digits at the beginning, as a number; 0 for one that is too large, and nothing without digits.
static std::optional<int> TakeNumber(std::string_view& text) {
  // For a text of digits alone the search gives npos, and min makes that the whole length. From
  // "12[…]" this takes 12 and leaves "[…]".
  const std::size_t size = std::min(text.find_first_not_of("0123456789"), text.size());
  if (size == 0) return std::nullopt;
  const int number = engine::ParseInt(text.substr(0, size)).value_or(0);
  text.remove_prefix(size);
  return number;
}

//   2["chat",{…}]    2/space,12["chat",{…}]    51-["upload",{"_placeholder":true,"num":0}]
std::optional<SocketPacket> JsonPacketParser::Read(std::string_view text) try {
  SocketPacket packet;
  // These seven digits are exactly the enumerators of Type, which makes the cast below valid.
  if (text.empty() || text[0] < '0' || text[0] > '6') throw std::invalid_argument("a packet of no known type");
  packet.type = static_cast<Type>(text[0] - '0');
  text.remove_prefix(1);
  std::size_t announced = 0;
  if (HasBytes(packet.type)) {
    // In 51-["upload",…] the 5 is the type, the 1 announces one attachment, and the dash is
    // dropped.
    announced = static_cast<std::size_t>(TakeNumber(text).value_or(0));
    if (text.starts_with('-')) text.remove_prefix(1);
  }
  if (text.starts_with('/')) {
    packet.space = text.substr(0, text.find(','));
    // Without a comma the space is the whole rest, and min keeps the cut within the text.
    text.remove_prefix(std::min(packet.space.size() + 1, text.size()));
  }
  packet.id = TakeNumber(text).value_or(-1);
  if (!text.empty()) {
    Json data = Json::Parse(text);
    // These two carry a single value, which becomes the only argument. The other types carry a
    // list.
    if (packet.type == Type::Connect || packet.type == Type::ConnectError)
      packet.arguments.push_back(std::move(data));
    else
      packet.arguments = std::move(data.AsList());
  }
  if (packet.type == Type::Event || packet.type == Type::BinaryEvent) {
    if (packet.arguments.empty()) throw std::invalid_argument("an event without a name");
    // The name travels as the first item of the list: ["chat",{…}] becomes the name "chat" and one
    // argument.
    packet.name = packet.arguments.front().AsText();
    packet.arguments.erase(packet.arguments.begin());
  }
  if (announced == 0) return packet;
  // A packet that still waits for bytes is replaced by the new one.
  announced_ = announced;
  waiting_ = std::move(packet);
  return std::nullopt;
}
FAILS_WITH(std::nullopt)

std::optional<SocketPacket> JsonPacketParser::ReadBytes(std::string bytes) {
  if (!waiting_) return std::nullopt;
  waiting_->attachments.push_back(std::move(bytes));
  if (waiting_->attachments.size() < announced_) return std::nullopt;
  // The exchange empties waiting_, which a plain move would not, so bytes beyond the announced
  // number find no packet and are dropped.
  return std::exchange(waiting_, std::nullopt);
}

std::string JsonPacketParser::Write(const SocketPacket& packet) {
  std::string text = fmt::format("{}", static_cast<int>(packet.type));
  if (HasBytes(packet.type)) text += fmt::format("{}-", packet.attachments.size());
  // The default space is left out, and Read fills it in again.
  if (packet.space != "/") text += packet.space + ",";
  if (packet.id >= 0) text += fmt::format("{}", packet.id);
  if (packet.type == Type::Connect || packet.type == Type::ConnectError)
    return packet.arguments.empty() ? text : text + packet.arguments.front().Text();
  if (packet.type == Type::Disconnect) return text;
  Json::List all = packet.arguments;
  if (!packet.name.empty()) all.insert(all.begin(), packet.name);
  return text + Json(std::move(all)).Text();
}
