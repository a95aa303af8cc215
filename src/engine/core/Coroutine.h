#pragma once

#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <source_location>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/Guard.h"
#include "engine/core/Scene.h"

namespace engine {

class Coroutine;

// Thrown out of a wait that was given up, so that its task unwinds. Never logged.
struct Cancelled {};

// One coroutine that waits for the end of another. Lives in the frame of the one that waits.
struct Waiter {
  Coroutine* who = nullptr;
  Coroutine* on = nullptr;
  Microseconds begun = 0;
  Waiter* next = nullptr;

  Waiter() = default;
  Waiter(const Waiter&) = delete;
  ~Waiter();
};

// What routines and tasks have in common: a place among the world's waits, and others that wait for them.
class Coroutine : public Living {
 public:
  // Ends the coroutine: at once when it waits, at its next wait when it is running.
  void Stop();
  // Called by whatever a coroutine waits for. Gives false when the coroutine was stopped and never goes on.
  bool Suspend();
  void AwaitEndOf(Coroutine& other, Waiter& waiter);
  // The same for the first of several to end.
  void AwaitFirstOf(const std::vector<Coroutine*>& others, Waiter* waiters);
  // So much of its time does not make it slow.
  void Excuse(Microseconds time) { excused_ += time; }

  static void* operator new(std::size_t size);
  static void operator delete(void* memory, std::size_t size);

 protected:
  Coroutine(std::coroutine_handle<> handle, Component* owner, Component* pinned);
  ~Coroutine() override;
  void Finish();
  // Writes a warning about an operation that took more than ten seconds, waits included, unless the program's end cut
  // it off. It excuses whoever awaits it.
  void WarnIfSlow(std::source_location where, Microseconds begun);
  bool MayStart() const;

 private:
  void LeaveOwner();
  void Join(Coroutine& other, Waiter& waiter);

  friend class World;
  friend struct Waiter;

  std::coroutine_handle<> handle_;
  Component* owner_;
  Component* pinned_;
  Coroutine* next_ = nullptr;  // of the same owner
  Coroutine* previous_ = nullptr;
  Waiter* waiters_ = nullptr;
  int wait_ = -1;  // index among the world's waits
  Microseconds excused_ = 0;
  bool atEndOfFrame_ = false;
  bool ready_ = false;
  bool running_ = true;
  bool stopped_ = false;
  bool finished_ = false;
};

void LogUnlessCancelled(std::source_location where);
// Throws Cancelled when the world ends: nothing goes on then, whatever it waited for.
void StopIfWorldEnds();
// The time of the running world's frame, whatever the time scale.
Microseconds UnscaledNow();

template <class T>
concept Complete = requires { sizeof(std::remove_cvref_t<T>); };

// Every coroutine passes this gate, so its two classic mistakes do not compile.
template <class Promise, class... Parameters>
struct SafeCoroutine {
  using promise_type = Promise;
};
template <class Promise, class First, class... Rest>
struct SafeCoroutine<Promise, First, Rest...> {
  static_assert(Complete<First>, "a lambda is never a coroutine: its captures die before its first wait ends");
  static_assert(
      !std::is_reference_v<First> || std::derived_from<std::remove_cvref_t<First>, Living> ||
          requires { typename std::remove_cvref_t<First>::LivesLong; },
      "a coroutine takes its parameters by value; a class whose member it is must live long: Living, or one "
      "that says so with `using LivesLong = void;`");
  static_assert(!(std::is_reference_v<Rest> || ...), "a coroutine takes its parameters by value");
  using promise_type = Promise;
};

// A frame-driven coroutine. It belongs to the component whose member it is, or to its first parameter, starts inside
// the call and ends with its owner or when the owner's object is switched off.
// `CoFall();` lets it run, `co_await CoFall();` waits for its end.
class Routine {
 public:
  class promise_type final : public Coroutine {
   public:
    template <std::derived_from<Component> Owner, class... Rest>
    explicit promise_type(Owner& owner, const Rest&...)
        : Coroutine(std::coroutine_handle<promise_type>::from_promise(*this), &owner, nullptr) {}
    template <std::derived_from<Component> Owner, class... Rest>
    explicit promise_type(const Ref<Owner>& owner, const Rest&...) : promise_type(*owner) {}

    Routine get_return_object() { return Routine(*this); }
    // Nothing starts on an object that is switched off.
    auto initial_suspend() {
      struct StartIfActive {
        promise_type& self;
        bool await_ready() { return self.MayStart(); }
        void await_suspend(std::coroutine_handle<>) { self.Stop(), self.Suspend(); }
        void await_resume() {}
      };
      return StartIfActive{*this};
    }
    std::suspend_never final_suspend() noexcept {
      Finish();
      return {};
    }
    void return_void() {}
    void unhandled_exception(std::source_location where = std::source_location::current()) {
      LogUnlessCancelled(where);
    }
  };

  Routine() = default;
  bool IsRunning() const { return bool(coroutine_); }
  void Stop() {
    if (coroutine_) coroutine_->Stop();
  }
  // The running coroutine, for those that wait for several.
  Coroutine* Running() const { return coroutine_ ? &*coroutine_ : nullptr; }

  bool await_ready() const { return !coroutine_; }
  template <class P>
  void await_suspend(std::coroutine_handle<P> caller) {
    caller.promise().AwaitEndOf(*coroutine_, waiter_);
  }
  void await_resume() {}

  Routine(const Routine& other) : coroutine_(other.coroutine_) {}
  Routine& operator=(const Routine& other) {
    coroutine_ = other.coroutine_;
    return *this;
  }

 private:
  explicit Routine(Coroutine& coroutine) : coroutine_(&coroutine) {}
  Ref<Coroutine> coroutine_;
  Waiter waiter_;
};

// The value that a failed operation gives. A type names its own with a static `Failure()`, or by a specialisation
// beside the type's definition: every source must see the same. A result enumeration whose zero means success must
// name one.
template <class T>
struct FailureOf {
  static T Value() {
    if constexpr (requires { T::Failure(); })
      return T::Failure();
    else
      return T{};
  }
};
template <>
struct FailureOf<int> {
  static int Value() { return -999999999; }
};
template <>
struct FailureOf<float> {
  static float Value() { return -1e9f; }
};

template <class T>
class TaskResult : public Coroutine {
 public:
  using Coroutine::Coroutine;
  template <class U>
  void return_value(U&& value) {
    value_.emplace(std::forward<U>(value));
  }
  T Take() { return value_ ? std::move(*value_) : FailureOf<T>::Value(); }

 private:
  std::optional<T> value_;
};
template <>
class TaskResult<void> : public Coroutine {
 public:
  using Coroutine::Coroutine;
  void return_void() {}
  void Take() {}
};

// An operation with a result that belongs to nobody and survives scene changes. It starts inside the call; awaiting a
// finished one does not suspend. Its frame keeps the memory of the component whose member it is, so `this` stays
// readable after the component's destruction. One that throws is logged and gives its type's failure value;
// a task that `Raises` passes the exception to whoever awaits it.
enum class OnFailure { Log, Raise };
template <class T = void, OnFailure onFailure = OnFailure::Log>
class [[nodiscard]] Task {
 public:
  class promise_type final : public TaskResult<T> {
   public:
    promise_type() : TaskResult<T>(Handle::from_promise(*this), nullptr, nullptr) {}
    template <std::derived_from<Component> Self, class... Rest>
    explicit promise_type(Self& self, const Rest&...) : TaskResult<T>(Handle::from_promise(*this), nullptr, &self) {}

    Task get_return_object() { return Task(Handle::from_promise(*this)); }
    std::suspend_never initial_suspend() { return {}; }
    auto final_suspend(std::source_location where = std::source_location::current()) noexcept {
      struct KeepForTheAwaiter {
        bool forgotten;
        bool await_ready() noexcept { return forgotten; }
        void await_suspend(std::coroutine_handle<>) noexcept {}
        void await_resume() noexcept {}
      };
      this->WarnIfSlow(where, begun);
      this->Finish();
      return KeepForTheAwaiter{forgotten};
    }
    void unhandled_exception(std::source_location where = std::source_location::current()) {
      if (onFailure == OnFailure::Raise && !forgotten)
        raised = std::current_exception();
      else
        LogUnlessCancelled(where);
    }

    std::exception_ptr raised;
    const Microseconds begun = UnscaledNow();
    bool forgotten = false;
  };

  Task(Task&& other) noexcept : handle_(std::exchange(other.handle_, {})) {}
  Task& operator=(Task&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Task() {
    if (handle_) Release();
  }
  void Forget() && { Release(); }
  bool IsDone() const { return handle_.done(); }
  Coroutine* Running() const { return handle_.done() ? nullptr : &handle_.promise(); }

  bool await_ready() const { return handle_.done(); }
  template <class P>
  void await_suspend(std::coroutine_handle<P> caller) {
    caller.promise().AwaitEndOf(handle_.promise(), waiter_);
  }
  T await_resume() {
    StopIfWorldEnds();
    if (handle_.promise().raised) std::rethrow_exception(handle_.promise().raised);
    return handle_.promise().Take();
  }

 private:
  using Handle = std::coroutine_handle<promise_type>;
  explicit Task(Handle handle) : handle_(handle) {}
  void Release() {
    if (handle_.done())
      handle_.destroy();
    else
      handle_.promise().forgotten = true;
    handle_ = {};
  }

  Handle handle_;
  Waiter waiter_;
};
template <class T = void>
using RaisingTask = Task<T, OnFailure::Raise>;

// ---- what a coroutine can wait for ----

// Tells a task to give up its waits: a copy of a CancelSource's word, or of a component's life.
class CancelToken {
 public:
  CancelToken() = default;
  explicit CancelToken(std::shared_ptr<const bool> word) : word_(std::move(word)) {}
  // Fires when the component or object is destroyed.
  template <class T>
  static CancelToken DestructionOf(Ref<T> living) {
    CancelToken token;
    token.life_ = living;
    token.followsLife_ = true;
    return token;
  }
  bool IsFired() const { return (word_ && *word_) || (followsLife_ && !life_); }

 private:
  std::shared_ptr<const bool> word_;
  Ref<Living> life_;
  bool followsLife_ = false;
};

class CancelSource {
 public:
  void Cancel() { *word_ = true; }
  CancelToken Token() const { return CancelToken(word_); }

 private:
  std::shared_ptr<bool> word_ = std::make_shared<bool>(false);
};

// The game time of the running world.
Microseconds GameNow();

// One wait of step 5. It is tested in every later frame, in the order in which the waits began.
class Wait {
 public:
  bool await_ready() const { return false; }
  void await_resume() const;  // throws Cancelled when its token fired or the world ends

 protected:
  explicit Wait(CancelToken token) : token_(std::move(token)) {}
  void Begin(Coroutine& who, Microseconds length, bool (*isOver)(void*) = nullptr, void* condition = nullptr);

 private:
  friend class World;
  CancelToken token_;
};

// Game time; 0 s or less is one frame.
class Seconds : public Wait {
 public:
  explicit Seconds(float seconds, CancelToken token = {}) : Wait(std::move(token)), seconds_(seconds) {}
  template <class P>
  void await_suspend(std::coroutine_handle<P> caller) {
    Begin(caller.promise(), ToMicroseconds(seconds_));
  }

 private:
  float seconds_;
};

class NextFrame : public Seconds {
 public:
  explicit NextFrame(CancelToken token = {}) : Seconds(0, std::move(token)) {}
};

// Step 8 of this frame; begun there, that of the next.
class EndOfFrame {
 public:
  bool await_ready() const { return false; }
  template <class P>
  void await_suspend(std::coroutine_handle<P> caller) {
    Begin(caller.promise());
  }
  void await_resume() const;

 private:
  static void Begin(Coroutine& who);
};

// Until a condition holds, tested once a frame from the next frame on. It lives in the coroutine's frame: no
// allocation.
template <std::predicate Condition>
class Until : public Wait {
 public:
  explicit Until(Condition condition, CancelToken token = {})
      : Wait(std::move(token)), condition_(std::move(condition)) {}
  template <class P>
  void await_suspend(std::coroutine_handle<P> caller) {
    Begin(caller.promise(), 0, [](void* self) -> bool { return static_cast<Until*>(self)->condition_(); }, this);
  }

 private:
  Condition condition_;
};

// The same with a limit in game seconds. Gives whether the condition held.
template <std::predicate Condition>
class UntilOrTimeout : public Wait {
 public:
  UntilOrTimeout(Condition condition, float seconds, CancelToken token = {})
      : Wait(std::move(token)), condition_(std::move(condition)), seconds_(seconds) {}
  template <class P>
  void await_suspend(std::coroutine_handle<P> caller) {
    end_ = GameNow() + ToMicroseconds(seconds_);
    Begin(caller.promise(), 0, [](void* self) -> bool { return static_cast<UntilOrTimeout*>(self)->IsOver(); }, this);
  }
  bool await_resume() const {
    Wait::await_resume();
    return held_;
  }

 private:
  bool IsOver() {
    held_ = condition_();
    return held_ || GameNow() >= end_;
  }

  Condition condition_;
  float seconds_;
  Microseconds end_ = 0;
  bool held_ = false;
};

// Any of these waits where time does not matter: for the player, for what may never come, or for somebody else's
// operation, which is watched itself. No task is slow because of it. `co_await Unhurried(answer.Given())`
template <std::derived_from<Wait> Awaited>
class Unhurried : public Awaited {
 public:
  explicit Unhurried(Awaited awaited) : Awaited(std::move(awaited)) {}
  template <class P>
  void await_suspend(std::coroutine_handle<P> caller) {
    who_ = &caller.promise();
    begun_ = UnscaledNow();
    Awaited::await_suspend(caller);
  }
  auto await_resume() const {
    who_->Excuse(UnscaledNow() - begun_);
    return Awaited::await_resume();
  }

 private:
  Coroutine* who_ = nullptr;
  Microseconds begun_ = 0;
};

// A callback's word to a coroutine: `signal.Give(value)` somewhere, `co_await signal.Given()` here. Copies share one.
template <class T = bool>
class Signal {
 public:
  void Give(T value = T{}) const { *given_ = std::move(value); }
  bool IsGiven() const { return given_->has_value(); }
  const T& Value() const { return given_->value(); }
  auto Given(CancelToken token = {}) const {
    return Until([given = given_] { return given->has_value(); }, std::move(token));
  }

 private:
  std::shared_ptr<std::optional<T>> given_ = std::make_shared<std::optional<T>>();
};

// Goes on when the first of several routines or tasks has ended: `co_await FirstOf(a, b)`. For all of several, await
// one after the other: those that are over cost no frame.
class FirstOf {
 public:
  template <class... Running>
  explicit FirstOf(const Running&... running) : others_{running.Running()...}, waiters_(new Waiter[others_.size()]) {}
  template <class Running>
  explicit FirstOf(const std::vector<Running>& running) : waiters_(new Waiter[running.size()]) {
    for (const Running& one : running) others_.push_back(one.Running());
  }
  bool await_ready() const;
  template <class P>
  void await_suspend(std::coroutine_handle<P> caller) {
    caller.promise().AwaitFirstOf(others_, waiters_.get());
  }
  void await_resume() const {}

 private:
  std::vector<Coroutine*> others_;  // nothing where one is over already
  std::unique_ptr<Waiter[]> waiters_;
};

// A lazy sequence that others step: each `Next` runs it up to its next `co_yield`.
template <class T>
class Steps {
 public:
  struct promise_type {
    std::optional<T> value;
    std::exception_ptr raised;

    Steps get_return_object() { return Steps(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    std::suspend_always yield_value(T next) {
      value = std::move(next);
      return {};
    }
    void return_void() {}
    void unhandled_exception() { raised = std::current_exception(); }
  };

  Steps() = default;
  Steps(Steps&& other) noexcept : handle_(std::exchange(other.handle_, {})) {}
  Steps& operator=(Steps&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Steps() {
    if (handle_) handle_.destroy();
  }

  // False at the end. What the sequence throws reaches the caller.
  bool Next() {
    if (!handle_ || handle_.done()) return false;
    handle_.resume();
    if (handle_.promise().raised) std::rethrow_exception(std::exchange(handle_.promise().raised, nullptr));
    return !handle_.done();
  }
  const T& Value() const { return *handle_.promise().value; }

 private:
  using Handle = std::coroutine_handle<promise_type>;
  explicit Steps(Handle handle) : handle_(handle) {}
  Handle handle_;
};

}  // namespace engine

template <class... Parameters>
struct std::coroutine_traits<engine::Routine, Parameters...>
    : engine::SafeCoroutine<engine::Routine::promise_type, Parameters...> {};
template <class T, engine::OnFailure onFailure, class... Parameters>
struct std::coroutine_traits<engine::Task<T, onFailure>, Parameters...>
    : engine::SafeCoroutine<typename engine::Task<T, onFailure>::promise_type, Parameters...> {};
