/*
 * Keeps timers in a data source and tells listeners when one is added, runs or has ended. A
 * routine on a kept object calls Beat about three times a second, which compares each listened
 * timer with the server's time. Listeners who join or leave wait in queues that Beat empties.
 * Initialize must come first, since Source throws without a data source.
 */
#include "net/TimerManager.h"

#include <stdexcept>

#include "foundation/Debugger.h"
#include "net/ServerTime.h"

using engine::Date;

static Date Now() { return ServerTime::Instance().GetServerTime(); }

// Carries the beat through scene changes.
class Countdown : public Component {
 public:
  Routine CoBeat() {
    while (true) {
      TimerManager::Instance().Beat();
      co_await Seconds(0.333f);
    }
  }
};

void TimerManager::Initialize(std::shared_ptr<ITimerDataSource> dataSource) {
  dataSource_ = std::move(dataSource);
  SceneObject& object = World::Current().Make("TimerManager");
  World::Current().Keep(object);
  object.Add<Countdown>().CoBeat();
}

ITimerDataSource& TimerManager::Source() const {
  if (!dataSource_) throw std::logic_error("TimerManager is not initialized");
  return *dataSource_;
}

// ---- listeners ----

int TimerManager::AddListener(const TimerType& type, TimerEventType eventType, Callback callback) {
  Event<Date, Date> event;
  event.Add(std::move(callback));
  return Join(type, eventType, std::move(event));
}

// Nobody joins or leaves while a beat or a new timer goes round.
int TimerManager::Join(const TimerType& type, TimerEventType eventType, Event<Date, Date> event) {
  // The number is valid at once, but the listener hears nothing before the next beat has taken it
  // in, not even a timer added meanwhile.
  joining_.push_back({static_cast<int>(type), {++lastNumber_, eventType, std::move(event)}});
  return lastNumber_;
}
void TimerManager::RemoveListener(const TimerType& type, int number) {
  leaving_.emplace_back(static_cast<int>(type), number);
}

void TimerManager::Beat() {
  // Leaving comes first and searches the joining queue too, so a listener that joined and left
  // between two beats is never called.
  for (const auto& [type, number] : std::exchange(leaving_, {})) {
    std::erase_if(listeners_[type], [&](const Listener& listener) { return listener.number == number; });
    std::erase_if(joining_, [&](const auto& joining) { return joining.second.number == number; });
  }
  const Date now = Now();
  for (auto& [type, listeners] : listeners_) {
    const auto timer = Source().GetTimer(type);
    if (!timer) continue;
    // Both ends belong to the timer: one that ends at 12:00:00 still runs at that moment and is
    // over just after.
    const bool isRunning = timer->start <= now && now <= timer->end, isOver = timer->end < now;
    for (Listener& listener : listeners) {
      if (listener.eventType == TimerEventType::TimerRunning && isRunning) listener.event(timer->start, timer->end);
      if (listener.eventType != TimerEventType::TimerEnd || !isOver || listener.hasEnded) continue;
      // Set before the call, so that a callback that begins the timer again can have Begin clear
      // the flag.
      listener.hasEnded = true;
      listener.event(timer->start, timer->end);
    }
    std::erase_if(listeners, [](const Listener& listener) { return listener.event.IsEmpty(); });
  }
  for (auto& [type, listener] : std::exchange(joining_, {})) listeners_[type].push_back(std::move(listener));
}

// ---- timers ----

bool TimerManager::IsRunning(const TimerType& type) {
  // Asking can change the data: a timer found outside its span is cleared once the server's time
  // is valid.
  const int key = static_cast<int>(type);
  const auto timer = Source().GetTimer(key);
  const Date now = Now();
  if (!timer) return false;
  if (timer->start <= now && now <= timer->end) return true;
  // A device whose date is wrong must not cost anybody what was paid for.
  if (ServerTime::Instance().IsValidServerTime()) Source().ClearTimer(key);
  return false;
}

void TimerManager::AddTimerSecond(const TimerType& type, int seconds) {
  const Date now = Now();
  auto timer = Source().GetTimer(static_cast<int>(type));
  // With a timer from 12:00 to 12:10, adding 300 seconds at 12:04 gives 12:00 to 12:15; at 12:11
  // it gives 12:11 to 12:16.
  if (!timer || timer->end < now || now < timer->start) timer = {now, now};
  Begin(type, {timer->start, timer->end.AddSeconds(seconds)});
}

void TimerManager::AddTimer(const TimerType& type, Date end) {
  const auto timer = Source().GetTimer(static_cast<int>(type));
  if (timer && timer->end == end) return;
  if (timer && end < timer->end)
    Debugger::Warning("The timer " + type.ToString() + " ends earlier now: " + end.Text() + ", not " +
                      timer->end.Text());
  Begin(type, {timer ? timer->start : Now(), end});
}

void TimerManager::Begin(const TimerType& type, ITimerDataSource::Timer timer) {
  const int key = static_cast<int>(type);
  // Listeners get the new span as arguments while the source still holds the old one. Clearing
  // `hasEnded` lets the new end be told again.
  for (Listener& listener : listeners_[key]) {
    if (listener.eventType == TimerEventType::TimerAdded) listener.event(timer.start, timer.end);
    if (listener.eventType == TimerEventType::TimerEnd) listener.hasEnded = false;
  }
  Source().SaveTimer(key, timer);
}

void TimerManager::RemoveTimer(const TimerType& type) { Source().ClearTimer(static_cast<int>(type)); }

Date TimerManager::GetEndTime(const TimerType& type) {
  const auto timer = Source().GetTimer(static_cast<int>(type));
  // Without a timer the end is now, so TimeLeft gives about zero; a timer that is over but not
  // cleared gives a negative span.
  return timer ? timer->end : Now();
}

engine::TimeSpan TimerManager::TimeLeft(const TimerType& type) { return GetEndTime(type) - Now(); }
