/*
 * Turns the words for a failure into a kind and a detail, and bends a reply accordingly. The
 * constructor turns away every unusable pairing, which lets Spoil read the seconds without
 * checking again. Spoil leaves the reply as it is for "none".
 */
#include "tools/town/Trouble.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <stdexcept>

#include "account/AccountRecords.h"
#include "engine/data/Json.h"
#include "engine/data/Text.h"

namespace town {

static constexpr std::array<std::string_view, 7> kinds = {"none", "503", "silence", "half", "refusal", "late", "cut"};

Trouble::Trouble(std::string_view words) : kind_(words.substr(0, words.find(':'))) {
  if (kind_.size() < words.size()) detail_ = words.substr(kind_.size() + 1);
  const bool isTimed = kind_ == "late" || kind_ == "cut";
  // Seconds are a must for late and cut and a choice for 503; refusal takes any text, the others
  // none. So "503" and "late:2" pass, while "late" and "half:1" throw.
  const bool isUsable = isTimed || kind_ == "503" ? engine::ParseInt(detail_) || (detail_.empty() && !isTimed)
                                                  : kind_ == "refusal" || detail_.empty();
  if (std::ranges::find(kinds, kind_) == kinds.end() || !isUsable)
    throw std::invalid_argument(
        fmt::format("there is no trouble '{}', only 503, 503:SECONDS, silence, half, late:SECONDS, cut:SECONDS, "
                    "refusal:RESULT and none",
                    words));
}

static std::string HttpDate(engine::Date date) { return date.Text("ddd, dd MMM yyyy HH:mm:ss 'GMT'"); }

Reply Trouble::Spoil(Reply reply, engine::Date now) const {
  if (kind_ == "503") {
    reply = {.status = 503, .headers = {{"Date", HttpDate(now)}}};
    // The date is on the town's clock, like the Date header: at 12:00:00, "503:40" names 12:00:40.
    if (const auto seconds = engine::ParseInt(detail_))
      reply.headers.emplace_back("Retry-After", HttpDate(now.AddSeconds(*seconds)));
  }
  if (kind_ == "silence") reply.way = Reply::Way::Never;
  if (kind_ == "half") reply.way = Reply::Way::CutInHalf;
  if (kind_ == "late") reply.due = now.AddSeconds(*engine::ParseInt(detail_));
  if (kind_ == "cut") reply.cut = engine::TimeSpan::OfSeconds(*engine::ParseInt(detail_));
  if (kind_ == "refusal")
    reply = {.body = engine::ToJsonText(TSBSResponse{detail_.empty() ? "failure" : detail_, "as the town was told"})};
  return reply;
}

}  // namespace town
