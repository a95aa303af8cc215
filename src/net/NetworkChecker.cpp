/*
 * Repeats a check of the network at intervals and calls back when the verdict changes. Add puts a
 * Checker on a scene object shared by all checkers, and its CoWatch routine runs the check and
 * hands verdicts to Report. The public kinds differ only in the check they pass.
 * GlobalNetworkChecker builds on this with one checker at a time, whose verdict it stores and
 * passes on to its listeners.
 */
#include "net/NetworkChecker.h"

#include "engine/net/Http.h"
#include "engine/net/Packets.h"
#include "net/WebRequestHelper.h"

namespace {

constexpr float checkTimeout = 15;

using Check = std::function<Task<bool>()>;

class Checker : public Component {
 public:
  int key = 0;

  void Begin(NetworkChecker::Rhythm rhythm, Check check, NetworkChecker::Callback callback) {
    rhythm_ = rhythm;
    check_ = std::move(check);
    changed_.Add(std::move(callback));
    CoWatch();
  }

 private:
  Routine CoWatch();
  void Report(bool isReachable) {
    // The verdict starts out empty, so the first one is reported even if it is false.
    if (isReachable_ == isReachable) return;
    isReachable_ = isReachable;
    changed_(isReachable);
  }

  NetworkChecker::Rhythm rhythm_{};
  Check check_;
  Event<bool> changed_;
  std::optional<bool> isReachable_;
};

// Looks once a frame, and the first check comes as soon as there is a network. A success is
// reported at once, a failure only after maxTryCount in a row: with 3 tries and a tryInterval of 2
// seconds, the third failure counts, after two waits of 2 seconds.
Routine Checker::CoWatch() {
  float countdown = 0;
  int failures = 0;
  while (true) {
    co_await NextFrame();
    if (engine::CurrentReachability() == engine::Reachability::None) {
      // On the frame where the network is lost the wait is cancelled, so that a check follows at
      // once when it returns. This must come before Report, which changes the verdict tested here.
      if (isReachable_ != false) countdown = 0;
      Report(false);
      continue;
    }
    // Unscaled time keeps the rhythm when the game's time is slowed or halted.
    countdown -= World::Current().clock.UnscaledDelta();
    if (countdown > 0) continue;
    // The loop rests until the answer is there, so checks of one checker do not overlap, and the
    // next interval starts after the answer.
    const bool isReachable = co_await check_();
    failures = isReachable ? 0 : failures + 1;
    countdown = isReachable ? rhythm_.reachableInterval : rhythm_.tryInterval;
    if (isReachable || failures >= rhythm_.maxTryCount) Report(isReachable);
  }
}

// A negative result is a failure, while 0 still counts as reached.
Task<bool> CheckPing(std::string host) { co_return co_await engine::Ping(std::move(host), checkTimeout) >= 0; }
Task<bool> CheckHead(std::string url) {
  const auto answer = co_await WebRequestHelper::Head(std::move(url), checkTimeout);
  // Errors other than a network error count as reachable.
  co_return !answer.error.isNetworkError;
}
// Without a network nobody asks.
Task<bool> CheckNothing() { co_return true; }

struct Checkers {
  int lastKey = 0;
  Ref<SceneObject> object;
};

int Add(NetworkChecker::Rhythm rhythm, Check check, NetworkChecker::Callback callback) {
  Checkers& checkers = World::Current().Own<Checkers>();
  if (!checkers.object) {
    checkers.object = &World::Current().Make("NetworkChecker");
    World::Current().Keep(*checkers.object);
  }
  auto& checker = checkers.object->Add<Checker>();
  // Keys start at 1, so 0 can stand for no checker.
  checker.key = ++checkers.lastKey;
  checker.Begin(rhythm, std::move(check), std::move(callback));
  return checker.key;
}

}  // namespace

int NetworkChecker::AddCheckerWithPing(std::string host, Rhythm rhythm, Callback callback) {
  // The check runs many times, so the lambda keeps its host and gives each CheckPing a copy, which
  // lives in that coroutine.
  return Add(rhythm, [host = std::move(host)] { return CheckPing(host); }, std::move(callback));
}
int NetworkChecker::AddCheckerWithHttpHead(std::string url, Rhythm rhythm, Callback callback) {
  return Add(rhythm, [url = std::move(url)] { return CheckHead(url); }, std::move(callback));
}
int NetworkChecker::AddCheckerWithEngineDefault(Rhythm rhythm, Callback callback) {
  return Add(rhythm, CheckNothing, std::move(callback));
}

// A key that matches no checker changes nothing.
void NetworkChecker::RemoveChecker(int key) {
  const Ref<SceneObject> object = World::Current().Own<Checkers>().object;
  if (!object) return;
  for (const Ref<Checker>& checker : object->GetAll<Checker>())
    if (checker->key == key) World::Current().Destroy(*checker);
}

// ---- the game's own ----

namespace {

struct Global {
  int checker = 0;
  std::optional<bool> isReachable;
  Event<bool> changed;
};
Global& Shared() { return World::Current().Own<Global>(); }

void TakeVerdict(bool isReachable) {
  // The verdict is stored first, so a listener that asks IsReachable during the call sees the new
  // one.
  Shared().isReachable = isReachable;
  Shared().changed(isReachable);
}

}  // namespace

// Until the first verdict the answer is false.
bool GlobalNetworkChecker::IsReachable() { return Shared().isReachable.value_or(false); }

int GlobalNetworkChecker::AddListener(NetworkChecker::Callback listener) {
  const int number = Shared().changed.Add(listener);
  // A late listener hears the known verdict at once, before it has received its number.
  if (Shared().isReachable) listener(*Shared().isReachable);
  return number;
}
void GlobalNetworkChecker::RemoveListener(int number) { Shared().changed.Remove(number); }

void GlobalNetworkChecker::SetCheckerWithHttpHead(std::string url, NetworkChecker::Rhythm rhythm) {
  // The old checker goes first, so that only one feeds the verdict. The stored verdict stays until
  // the new checker reports its first, which listeners hear even if it is the same.
  NetworkChecker::RemoveChecker(Shared().checker);
  Shared().checker = NetworkChecker::AddCheckerWithHttpHead(std::move(url), rhythm, TakeVerdict);
}
void GlobalNetworkChecker::SetCheckerWithEngineDefault(NetworkChecker::Rhythm rhythm) {
  NetworkChecker::RemoveChecker(Shared().checker);
  Shared().checker = NetworkChecker::AddCheckerWithEngineDefault(rhythm, TakeVerdict);
}
