#include "events/LiveEvent.h"

#include <algorithm>
#include <utility>

#include "engine/data/Preferences.h"
#include "player/Root.h"

using engine::Preferences;

static std::string GuideKey(const LiveEvent& event) { return std::string("GuideSeen_") + event.names.event; }

bool LiveEvent::IsGuideSeen() const {
  return names.guideSeen ? Root::Data().userdata.record().*names.guideSeen : Preferences::Has(GuideKey(*this));
}

void LiveEvent::KeepGuideSeen() const {
  if (!names.guideSeen) return Preferences::SetInt(GuideKey(*this), 1);
  (*Root::Data().userdata.Change()).*names.guideSeen = true;
}

Task<> LiveEvent::AskForState() {
  if (std::exchange(isAsking_, true)) co_return;
  co_await AskServer();
  isAsking_ = false;
}

LiveEvent::List& LiveEvent::All() { return World::Current().Own<List>(); }

LiveEvent* LiveEvent::OfSign(const std::string& sign) {
  const auto found = std::ranges::find_if(All(), [&](const auto& event) { return event->names.sign == sign; });
  return found == All().end() ? nullptr : found->get();
}
