#include "time/TimerManager.h"

#include <stdexcept>

#include "foundation/TSNLogger.h"
#include "time/ServerTime.h"

using engine::Date;

using Timer = ITimerDataSource::Timer;

static Date Now() { return ServerTime::Now(); }
static bool IsClockProven() { return ServerTime::Instance().DeviceLag().has_value(); }

// What was added by the device's date is kept apart, under the number of its kind and this one.
static constexpr int byDevice = 1000;

// None begins in the future: the clock was set back since. It has its whole time from now on.
static Timer BegunBy(Date now, Timer timer) {
  return now < timer.start ? Timer{now, now + (timer.end - timer.start)} : timer;
}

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

// Once a server has told the time, what was added before moves to its true place and joins what ran there.
std::optional<Timer> TimerManager::Find(int key) const {
  std::optional<Timer> timer = Source().GetTimer(key);
  const std::optional<Timer> added = Source().GetTimer(key + byDevice);
  const bool isProven = IsClockProven();
  if (added) {
    const engine::TimeSpan lag = ServerTime::Instance().DeviceLag().value_or(engine::TimeSpan());
    const Date start = added->start + lag;
    if (!timer || start < timer->start || timer->end < start) timer = {start, start};
    timer->end = timer->end + (added->end - added->start);
  }
  const Date now = Now();
  if (timer && isProven && (added || now < timer->start)) {
    timer = BegunBy(now, *timer);
    Source().SaveTimer(key, *timer);
    Source().ClearTimer(key + byDevice);
  }
  return timer;
}

// ---- listeners ----

int TimerManager::AddListener(const TimerType& type, TimerEventType eventType, Callback callback) {
  Event<Date, Date> event;
  event.Add(std::move(callback));
  return Join(type, eventType, std::move(event));
}

// Nobody joins or leaves while a beat or a new timer goes round.
int TimerManager::Join(const TimerType& type, TimerEventType eventType, Event<Date, Date> event) {
  joining_.push_back({static_cast<int>(type), {++lastNumber_, eventType, std::move(event)}});
  return lastNumber_;
}
void TimerManager::RemoveListener(const TimerType& type, int number) {
  leaving_.emplace_back(static_cast<int>(type), number);
}

void TimerManager::Beat() {
  for (const auto& [type, number] : std::exchange(leaving_, {})) {
    std::erase_if(listeners_[type], [&](const Listener& listener) { return listener.number == number; });
    std::erase_if(joining_, [&](const auto& joining) { return joining.second.number == number; });
  }
  const Date now = Now();
  for (auto& [type, listeners] : listeners_) {
    const auto timer = Find(type);
    if (!timer) continue;
    const bool isRunning = timer->start <= now && now <= timer->end, isOver = timer->end < now;
    for (Listener& listener : listeners) {
      if (listener.eventType == TimerEventType::TimerRunning && isRunning) listener.event(timer->start, timer->end);
      if (listener.eventType != TimerEventType::TimerEnd || !isOver || listener.hasEnded) continue;
      listener.hasEnded = true;
      listener.event(timer->start, timer->end);
    }
    std::erase_if(listeners, [](const Listener& listener) { return listener.event.IsEmpty(); });
  }
  for (auto& [type, listener] : std::exchange(joining_, {})) listeners_[type].push_back(std::move(listener));
}

// ---- timers ----

bool TimerManager::IsRunning(const TimerType& type) {
  const auto timer = Find(static_cast<int>(type));
  const Date now = Now();
  if (!timer) return false;
  if (timer->start <= now && now <= timer->end) return true;
  // A device whose date is wrong must not cost anybody what was paid for.
  if (IsClockProven()) RemoveTimer(type);
  return false;
}

void TimerManager::AddTimerSecond(const TimerType& type, int seconds) {
  const int key = static_cast<int>(type), place = IsClockProven() ? key : key + byDevice;
  const Date now = Now();
  const auto before = Find(key), there = Source().GetTimer(place);
  Timer timer = there && before && now <= before->end ? BegunBy(now, *there) : Timer{now, now};
  timer.end = timer.end.AddSeconds(seconds);
  Source().SaveTimer(place, timer);
  Tell(type, *Find(key));
}

// Its beginning does not count, so that a clock that is set back moves nothing.
void TimerManager::AddTimer(const TimerType& type, Date end) {
  const auto timer = Find(static_cast<int>(type));
  if (timer && timer->end == end) return;
  if (timer && end < timer->end)
    TSNLogger::LogWarning("The timer " + type.ToString() + " ends earlier now: " + end.Text() + ", not " +
                          timer->end.Text());
  const Timer changed{Date::FromUnixMilliseconds(0), end};
  RemoveTimer(type);
  Source().SaveTimer(static_cast<int>(type), changed);
  Tell(type, changed);
}

void TimerManager::Tell(const TimerType& type, Timer timer) {
  for (Listener& listener : listeners_[static_cast<int>(type)]) {
    if (listener.eventType == TimerEventType::TimerAdded) listener.event(timer.start, timer.end);
    if (listener.eventType == TimerEventType::TimerEnd) listener.hasEnded = false;
  }
}

void TimerManager::RemoveTimer(const TimerType& type) {
  const int key = static_cast<int>(type);
  Source().ClearTimer(key);
  Source().ClearTimer(key + byDevice);
}

Date TimerManager::GetEndTime(const TimerType& type) {
  const auto timer = Find(static_cast<int>(type));
  return timer ? timer->end : Now();
}

engine::TimeSpan TimerManager::TimeLeft(const TimerType& type) { return GetEndTime(type) - Now(); }
