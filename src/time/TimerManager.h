#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "engine/data/Date.h"
#include "foundation/Host.h"
#include "foundation/Singleton.h"
#include "utilities/EnumAlt.h"

// The kinds of timers; the rooms that use them declare theirs.
class TimerType : public EnumAlt<TimerType> {
 public:
  using EnumAlt::EnumAlt;
};

enum class TimerEventType : int {
  TimerAdded,    // begun or made longer
  TimerRunning,  // three times a second
  TimerEnd       // once for each time that it was begun
};

// Keeps timers by the number of their kind. UTC.
class ITimerDataSource {
 public:
  struct Timer {
    engine::Date start, end;
  };
  virtual ~ITimerDataSource() = default;
  virtual std::optional<Timer> GetTimer(int key) = 0;
  virtual void SaveTimer(int key, Timer timer) = 0;
  virtual void ClearTimer(int key) = 0;
};

// The countdowns of the game, measured by the server's clock: infinite lives, offers, events. Where they are stored is
// the data source's affair. What a player gains before that clock is heard lasts as long as any other, however wrong
// the device's date may be.
class TimerManager : public Singleton<TimerManager> {
 public:
  using Callback = std::function<void(engine::Date start, engine::Date end)>;

  // Begins to count. Once more, with another source: everybody then hears of running timers twice as often.
  void Initialize(std::shared_ptr<ITimerDataSource> dataSource);

  // Gives the number for removal. Whoever joins between two beats hears the second that follows.
  int AddListener(const TimerType& type, TimerEventType eventType, Callback callback);
  // A method of a component, heard for as long as that lives.
  template <class T>
  int AddListener(const TimerType& type, TimerEventType eventType, Ref<T> object,
                  void (T::*method)(engine::Date, engine::Date)) {
    Event<engine::Date, engine::Date> event;
    event.Add(object, method);
    return Join(type, eventType, std::move(event));
  }
  void RemoveListener(const TimerType& type, int number);

  // One that is over is forgotten with this question, as long as the clock is a server's.
  bool IsRunning(const TimerType& type);
  // A running timer gets longer, any other begins now.
  void AddTimer(const TimerType& type, int minutes) { AddTimerSecond(type, minutes * 60); }
  void AddTimerSecond(const TimerType& type, int seconds);
  // Up to this moment.
  void AddTimer(const TimerType& type, engine::Date end);
  void RemoveTimer(const TimerType& type);
  // Now, if there is no such timer.
  engine::Date GetEndTime(const TimerType& type);
  // Below nothing once it is over.
  engine::TimeSpan TimeLeft(const TimerType& type);

 private:
  struct Listener {
    int number;
    TimerEventType eventType;
    Event<engine::Date, engine::Date> event;
    bool hasEnded = false;
  };

  int Join(const TimerType& type, TimerEventType eventType, Event<engine::Date, engine::Date> event);
  ITimerDataSource& Source() const;
  std::optional<ITimerDataSource::Timer> Find(int key) const;
  void Beat();
  void Tell(const TimerType& type, ITimerDataSource::Timer timer);

  friend class Countdown;

  std::shared_ptr<ITimerDataSource> dataSource_;
  std::map<int, std::vector<Listener>> listeners_;  // by the number of the timer's kind
  int lastNumber_ = 0;
  std::vector<std::pair<int, Listener>> joining_;
  std::vector<std::pair<int, int>> leaving_;
};
