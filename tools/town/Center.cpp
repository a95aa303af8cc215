// The studio's message center, which speaks to single players. The game keeps in mind what it has used.

#include <fmt/format.h>

#include "engine/data/Codecs.h"
#include "engine/data/Text.h"
#include "presents/CenterRecords.h"
#include "tools/town/Service.h"

namespace town {

// Both sides of the talk are enciphered with one key.
static std::string Key(const Visit& visit) { return visit.settings.At("RequestKey").AsText(); }

static Reply TellPlayer(Visit& visit) {
  const std::string key = Key(visit);
  visit.note = engine::AesDecipher(engine::FromBase64(visit.request.Query("data")).value(), key, key).value();
  CenterData answer{.userLv = 1024};
  for (const auto& [item, value] : visit.told) {
    const std::string number = std::to_string(std::hash<std::string>()(item + value) % 1'000'000);
    if (engine::ParseInt(value))
      answer.message.push_back({.idx = number, .title = "A%20present", .item = item, .amount = value});
    else
      answer.message.push_back({.idx = number, .title = "News", .desc = engine::UrlEscape(value)});
  }
  return {.body = engine::Base64(engine::AesEncipher(engine::ToJsonText(answer), key, key))};
}

extern const Service center{.name = "center",
                            .settings = {"MessageCenterUrl"},
                            .words = {{"ITEM=70", "a present for this player alone; a text is a notice"}},
                            .rows = {{"GET", "/api/v2/profile", TellPlayer}}};

}  // namespace town
