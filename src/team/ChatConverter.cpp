/*
 * Translates chat lines from the server's records into the game's messages. Kinds travel as short
 * codes, and the place of a code in its table is the number of its enum value, for both
 * directions. ToHistory filters a list by team, converts each line with ToMessage, lets ReadExtra
 * add what only the history carries, and merges lines that share an id.
 */
#include "team/ChatConverter.h"

#include <algorithm>
#include <array>
#include <unordered_map>

#include "engine/data/Json.h"
#include "foundation/Guard.h"
#include "net/JsonValidator.h"

// Each in the place of its number.
static constexpr std::array<std::string_view, 9> typeCodes = {" ", "n", "s", "h", "j", "k", "e", "g", "r"};
// The order must follow ChatSubType, and a new value needs its code at the same place. A shift by
// one would give every later kind the wrong code.
static constexpr std::array<std::string_view, 9> subTypeCodes = {"",        "join",   "leave",   "kicked", "accept",
                                                                 "promote", "demote", "premium", "request"};

// A value beyond the table makes at() throw instead of reading past its end.
std::string CodeOf(ChatType type) { return std::string(typeCodes.at(static_cast<std::size_t>(type))); }
std::string CodeOf(ChatSubType subType) { return std::string(subTypeCodes.at(static_cast<std::size_t>(subType))); }

// The distance from the start of the table becomes the enum value: "kicked" stands at place 3, so
// it gives ChatSubType number 3. A code that is not in the table gives None.
template <class Kind>
static Kind KindOf(std::string_view code, const auto& codes) {
  const auto found = std::ranges::find(codes, code);
  return found == codes.end() ? Kind::None : static_cast<Kind>(found - codes.begin());
}

// Copies the fields that every line has. The senders come from the line itself here; ToHistory may
// replace them afterwards.
ChatMessage ToMessage(const ChatLogData& line) {
  ChatMessage message{.SendTime = line.createdAt,
                      .UId = line._id,
                      .SenderId = line.userId,
                      .TeamId = line.teamId,
                      .Sender = line.userName,
                      .Message = line.context,
                      .Type = KindOf<ChatType>(line.type, typeCodes),
                      .SubType = KindOf<ChatSubType>(line.subType, subTypeCodes),
                      .HeartSenderIdList = line.senders,
                      .GiftId = line.giftId,
                      .CanReceiveReward = line.canReceiveReward,
                      .Reward = line.reward,
                      .Extra = line.extra};
  // Both conditions count: a request whose data did not come keeps the defaults, and data on a
  // line of another kind is ignored.
  if (message.Type == ChatType::ItemRequest && line.requestData) {
    message.goalCount = line.requestData->goalCount;
    message.currentCount = line.requestData->currentCount;
    message.itemId = line.requestData->requestInfo.id;
    message.itemIndex = line.requestData->requestInfo.index;
    message.expiredAt = line.expiredAt;
    message.contributors = line.requestData->contributors;
  }
  return message;
}

// One that cannot be read says nothing, and costs nobody the rest of the talk.
static void ReadExtra(const std::string& extra, ChatMessage& message) try {
  // The list found in extra replaces the one that ToMessage took from senders, it does not add to
  // it. So this has to run after ToMessage.
  if (JsonValidator::Validate(extra))
    message.HeartSenderIdList = engine::FromJsonText<ChatExtraData>(extra, {.skipBad = true}).sender;
}
FAILS_WITH()

std::vector<ChatMessage> ToHistory(const std::vector<ChatLogData>& lines, const std::string& teamId) {
  std::vector<ChatMessage> history;
  // The keys are views of the ids in lines, which outlive this map. Views of the ids in the
  // messages would not do, since those are moved.
  std::unordered_map<std::string_view, std::size_t> places;
  history.reserve(lines.size());
  for (const ChatLogData& line : lines) {
    // Without an id a line could not be told from its repeats.
    if (line._id.empty() || line.teamId != teamId) continue;
    ChatMessage message = ToMessage(line);
    ReadExtra(line.extra, message);
    // For a known id emplace changes nothing and returns the earlier place. With ids a, b, a the
    // places are 0 and 1, and the third line overwrites history[0], so the result is the later a,
    // then b.
    const auto [place, isNew] = places.emplace(line._id, history.size());
    if (isNew)
      history.push_back(std::move(message));
    else
      history[place->second] = std::move(message);
  }
  return history;
}
