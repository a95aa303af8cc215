/*
 * Keeps a text in step with a named timer. Enabled adds two listeners and shows the present state
 * at once; Disabled removes them by the numbers it kept.
 */
#include "outgame/TimerTextUpdater.h"

#include <fmt/format.h>

#include "engine/draw/Text.h"
#include "time/ServerTime.h"
#include "time/TimerTypeImpl.h"

using engine::Date;

void TimerTextUpdater::Enabled() {
  TimerManager& timers = TimerManager::Instance();
  const TimerType& timer = TimerTypeImpl::Named(type);
  updateListener_ =
      timers.AddListener(timer, TimerEventType::TimerRunning, Ref(this), &TimerTextUpdater::OnTimerUpdate);
  endListener_ = timers.AddListener(timer, TimerEventType::TimerEnd, Ref(this), &TimerTextUpdater::OnTimerEnd);
  const Date end = timers.GetEndTime(timer);
  // An end equal to the present moment counts as over.
  if (ServerTime::Now() < end)
    OnTimerUpdate({}, end);
  else
    onTimerEnd();
}

void TimerTextUpdater::Disabled() {
  // The timer is looked up by name again, so type must not change between Enabled and Disabled.
  for (const int listener : {updateListener_, endListener_})
    TimerManager::Instance().RemoveListener(TimerTypeImpl::Named(type), listener);
}

void TimerTextUpdater::OnTimerUpdate(Date, Date end) {
  // Takes back the colour that SetTimerFinished may have set.
  text->color = defaultTextColor;
  text->SetText(GetTimerText(end));
}

void TimerTextUpdater::OnTimerEnd(Date, Date) { onTimerEnd(); }

void TimerTextUpdater::SetTimerFinished() {
  text->color = Color::Hex(0xFFF000);
  text->SetText("Finished");
}

std::string TimerTextUpdater::GetTimerText(Date end) { return GetTimerText(end - ServerTime::Now()); }

std::string TimerTextUpdater::GetTimerText(engine::TimeSpan left) {
  // 93784 seconds give "1D 02:03:04"; below one day the first part is left out.
  return (left.Days() >= 1 ? fmt::format("{}D ", left.Days()) : "") +
         fmt::format("{:02}:{:02}:{:02}", left.Hours(), left.Minutes(), left.Seconds());
}
