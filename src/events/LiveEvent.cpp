/*
 * Holds what live events have in common: whether their guide was seen, kept in the player's record
 * or else in the preferences, the question to the server, and the present world's list, searched
 * by sign.
 */
#include "events/LiveEvent.h"

#include <algorithm>

#include "account/VantorHelper.h"
#include "engine/data/Preferences.h"
#include "foundation/Flag.h"
#include "player/PathProgress.h"
#include "player/Root.h"
#include "time/ServerTime.h"

using engine::Preferences;

static std::string GuideKey(const LiveEvent& event) { return std::string("GuideSeen_") + event.names.event; }

bool LiveEvent::IsGuideSeen() const {
  return names.guideSeen ? Root::Data().userdata.record().*names.guideSeen : Preferences::Has(GuideKey(*this));
}

void LiveEvent::KeepGuideSeen() const {
  if (!names.guideSeen) return Preferences::SetInt(GuideKey(*this), 1);
  (*Root::Data().userdata.Change()).*names.guideSeen = true;
}

Task<> LiveEvent::AskForNext(std::int64_t end, std::int64_t nextStart, bool owesGoods) {
  // With an end at 100 and a next start at 200 it asks from 200 on. Both 0, or goods owed, leave
  // nothing to wait for.
  const bool isKnown = !owesGoods && ServerTime::Now().UnixMilliseconds() < std::max(end, nextStart);
  if (isKnown || isAsking_ || PathProgress::LastLevel() < Opens().level) co_return;
  const std::string player = VantorHelper::UserId().value_or("");
  {
    // The block ends the flag before OnVisit runs, whose own question would otherwise stop at
    // isAsking_.
    const Flag asking(isAsking_);
    co_await AskServer();
  }
  if (!VantorHelper::IsMine(player)) OnVisit();  // whoever has come meanwhile could not ask
}

LiveEvent::List& LiveEvent::All() { return World::Current().Own<List>(); }

LiveEvent* LiveEvent::OfSign(const std::string& sign) {
  const auto found = std::ranges::find_if(All(), [&](const auto& event) { return event->names.sign == sign; });
  return found == All().end() ? nullptr : found->get();
}
