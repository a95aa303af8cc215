#include "outgame/EventSign.h"

#include <fmt/format.h>

#include "analytics/AnalyticsHelper.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "foundation/ZDSoundHelper.h"
#include "outgame/CountdownText.h"
#include "time/ServerTime.h"

LiveEvent& EventSign::GetEvent() const {
  LiveEvent* event = LiveEvent::OfSign(Object().name);
  if (!event) throw std::logic_error("there is no event with the sign " + Object().name);
  return *event;
}

// The last visit may have ended while something was on its way, and the event since then.
void EventSign::OnLobbyEnter() {
  GetEvent().changed.Add(Ref(this), &EventSign::ForceRefresh);
  if (gain) gain->SetActive(false);
  place_.clear();
  GetEvent().changed();
}

void EventSign::OnLobbyExit() {
  GetEvent().changed.Remove(Ref(this), &EventSign::ForceRefresh);
  GetEvent().Arrive();
  PlateBanner::OnLobbyExit();
}

void EventSign::ForceRefresh() {
  Show(IsOffered(GetEvent().names.screen, GetEvent().HasSign()));
  if (Object().IsActiveItself()) Draw();
}

void EventSign::ShowInRow() {
  Object().SetActive(true);
  Draw();
}

void EventSign::Draw() {
  const LiveEvent::Sign look = Look();
  const std::optional<engine::Date> end = GetEvent().End();
  SetPlate(look.isFull);
  drawing->SetSprite(look.drawing.empty() ? GetEvent().names.sign : look.drawing);
  if (front) front->SetSprite(look.front);
  for (const Ref<engine::Image>& item : items)
    if (!look.found.empty()) item->SetSprite(look.found);
  fill->Object().SetActive(look.share.has_value());
  if (look.share) FillBar(fill, *look.share);
  if (!look.text.empty() || look.share || !end)
    count->Say(look.text);
  else
    count->CountTo(*end, look.timeWords);
  awaiting_.Stop();
  if (end && ServerTime::Now() < *end) awaiting_ = CoAwaitEnd(*end);
  if (lock) lock->SetActive(look.isLocked);
  if (place && look.place != place_) ShowPlace(look.place);
}

// The events page takes away the rows of all that has ended once it hears of one, and the signs in them wait no longer.
// So each event asks for what follows before that, and is told of whether its row still stands or not.
static Task<> TellOfEnd(LiveEvent& event) {
  event.OnVisit();
  co_await NextFrame();
  event.changed();
}

// Whoever looks at it sees what comes next, whatever it shows. A row on the events page hears of it, too.
Routine EventSign::CoAwaitEnd(engine::Date end) {
  co_await Until([end] { return end <= ServerTime::Now(); });
  TellOfEnd(GetEvent()).Forget();
}

// Another one turns over.
void EventSign::ShowPlace(const std::string& text) {
  const bool isFirst = std::exchange(place_, text).empty();
  turning_.Stop();
  place->Object().SetScale(1);
  if (isFirst || !Object().IsActive())
    place->SetText(text);
  else
    turning_ = CoTurnPlace();
}

Routine EventSign::CoTurnPlace() {
  constexpr float seconds = 0.18f;
  const Ref<SceneObject> side = &place->Object();
  co_await ScaleTo(side, Vec3{1, 0, 1}, seconds).Eased(Ease::InSine).Ended();
  place->SetText(place_);
  co_await ScaleTo(side, 1, seconds).Eased(Ease::OutBack).Ended();
}

void EventSign::OnClickBanner() {
  if (GetEvent().CountsSign()) AnalyticsHelper::LogEvent("Mainicon_click", GetEvent().names.event, GetEvent().Season());
  GetEvent().Open(LiveEvent::From::Sign).Forget();
}

// ---- what comes home ----

Routine EventSign::CoCollect(int begunBefore) {
  const int count = IsActive() ? GetEvent().OnTheWay() : 0;
  if (count > 0) co_await CoReceive(count, begunBefore);
}

// Ends as it lands: nobody has to wait until the bar has grown. Signs follow one another, so that each is seen.
Routine EventSign::CoReceive(int found, int begunBefore) {
  co_await Seconds(static_cast<float>(begunBefore) * 0.2f);
  gain->SetActive(true);
  gainCount->SetText(fmt::format("+{}", found));
  const Ref<engine::Animator> motion = gain->Get<engine::Animator>();
  motion->Play("idle");
  ZDSoundHelper::Play("collection_appear");
  co_await Seconds(0.2f);
  motion->Play("get");
  co_await Seconds(0.8f);
  gain->SetActive(false);
  ZDSoundHelper::Play("collection_in");
  GetEvent().Arrive();
  if (const std::optional<float> share = Look().share)
    CoGrowTo(*share);
  else
    ForceRefresh();
}

Routine EventSign::CoGrowTo(float share) {
  co_await FillTo(fill, share, 0.6f).Ended();
  ForceRefresh();
}

Routine EventSign::CoShowArriveEffect(int) { return CoGive(); }
