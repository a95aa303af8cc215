// Those who count: the studio's event log, what advertisements may bring in at most, and whose advertisement was seen.

#include <algorithm>

#include "engine/data/Codecs.h"
#include "tools/town/Service.h"

namespace town {

// Each event once, however often it comes: its name and what it tells itself, behind what is known of every player.
static Reply WriteDown(Visit& visit) {
  const Fields& query = visit.request.query;
  const auto last = std::ranges::find(query, "platform", &Fields::value_type::first);
  if (last == query.end()) throw std::invalid_argument("an event that does not know where it happened");
  visit.note = visit.request.Query("event");
  for (auto own = last + 1; own != query.end(); ++own) visit.note += " " + own->first + "=" + own->second;
  visit.database.Run("insert or ignore into events values (?, ?)", {visit.request.Query("log_guid"), visit.note});
  return {};
}

// In dollars for a thousand views; 5 for those of which the town was told nothing.
static Reply TellCap(Visit& visit) {
  const std::string& key = visit.settings.At("RequestKey").AsText();
  const auto question = engine::AesDecipher(engine::FromBase64(visit.request.Query("data")).value(), key, key);
  visit.note = question.value();
  for (const auto& [adType, cap] : visit.told)
    if (visit.note.find("&adtype=" + adType + "&") != std::string::npos) return {.body = cap};
  return {.body = "5"};
}

static Reply Thank(Visit& visit) {
  visit.note = visit.request.Query("c");
  return {};
}

extern const Service events{.name = "events",
                            .settings = {"EventLogUrl"},
                            .rows = {{"GET", "/", WriteDown}},
                            .tables = {"create table if not exists events (guid primary key, text)"}};
extern const Service caps{
    .name = "caps",
    .settings = {"RevenueCapUrl"},
    .words = {{"BANNER=2.5", "dollars that a thousand views of such advertisements count for at most"}},
    .rows = {{"GET", "/api/v1/ecpm_cap", TellCap}}};
extern const Service promotion{.name = "promotion",
                               .settings = {"AttributionImpressionUrl", "AttributionClickUrl"},
                               .rows = {{"GET", "*", Thank}}};

}  // namespace town
