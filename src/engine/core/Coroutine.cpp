/*
 * Carries a coroutine from the memory of its frame to its end. An awaiter first calls Suspend and
 * registers only if that gives true, either with the world or, through Join, with another
 * coroutine. Finish puts the waiters into the world's ready_ list instead of resuming them itself.
 * The world's lists may still name a coroutine that is being destroyed, so the destructor clears
 * those entries.
 */
#include "engine/core/Coroutine.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <new>

#include "engine/core/World.h"

namespace engine {

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
#define FRAMES_ARE_CHECKED  // a reused frame would hide its misuse from the sanitizer
#endif
#endif
#ifdef FRAMES_ARE_CHECKED
static constexpr bool reuseFrames = false;
#else
static constexpr bool reuseFrames = true;
#endif

// Freed frames by size, in steps of 64 bytes: routines of one kind come and go in dozens.
static constexpr std::size_t step = 64, classes = 32;
struct FreeFrame {
  FreeFrame* next;
};
// Has no lock: frames have to be made and freed on one thread.
static std::array<FreeFrame*, classes> freeFrames{};

void* Coroutine::operator new(std::size_t size) {
  // Rounded up: 100 bytes are kind 2 and get 128, so the memory fits any later frame of its kind.
  // Frames above 1984 bytes, kind 32 and up, are not kept.
  const std::size_t kind = (size + step - 1) / step;
  if (reuseFrames && kind < classes) {
    if (FreeFrame* frame = freeFrames[kind]) {
      freeFrames[kind] = frame->next;
      return frame;
    }
    return ::operator new(kind * step);
  }
  return ::operator new(size);
}

void Coroutine::operator delete(void* memory, std::size_t size) {
  const std::size_t kind = (size + step - 1) / step;
  if (reuseFrames && kind < classes)
    freeFrames[kind] = new (memory) FreeFrame{freeFrames[kind]};
  else
    ::operator delete(memory);
}

Coroutine::Coroutine(std::coroutine_handle<> handle, Component* owner, Component* pinned)
    : handle_(handle), owner_(owner), pinned_(pinned) {
  if (pinned_) ++pinned_->pins_;
  if (!owner_) return;
  next_ = owner_->routines_;
  if (next_) next_->previous_ = this;
  owner_->routines_ = this;
}

Coroutine::~Coroutine() {
  Finish();
  if (World::Exists()) {
    World& world = World::Current();
    // The entry is emptied, not removed, because wait_ of the others is an index into the same
    // list.
    if (wait_ >= 0) (atEndOfFrame_ ? world.endOfFrame_ : world.waits_)[static_cast<std::size_t>(wait_)].who = nullptr;
    if (ready_) *std::ranges::find(world.ready_, this) = nullptr;
  }
  if (pinned_ && --pinned_->pins_ == 0 && !pinned_->object_) delete pinned_;
}

bool Coroutine::MayStart() const { return owner_->IsAlive() && owner_->object_->IsActive(); }

void Coroutine::LeaveOwner() {
  if (!owner_) return;
  (previous_ ? previous_->next_ : owner_->routines_) = next_;
  if (next_) next_->previous_ = previous_;
  owner_ = nullptr;
}

// Leaves the owner and lets go on whoever waited.
void Coroutine::Finish() {
  if (finished_) return;
  finished_ = true;
  Vacate();
  LeaveOwner();
  for (Waiter* waiter = std::exchange(waiters_, nullptr); waiter; waiter = std::exchange(waiter->next, nullptr)) {
    waiter->on = nullptr;
    if (waiter->who->ready_ || !World::Exists()) continue;  // it waits for the first of several
    // A waiter is excused for no longer than it waited: of 8 s excused here, one that joined 3 s
    // ago gets 3.
    waiter->who->Excuse(std::min(excused_, UnscaledNow() - waiter->begun));
    waiter->who->ready_ = true;
    World::Current().ready_.push_back(waiter->who);
  }
}

void Coroutine::Stop() {
  if (stopped_) return;
  stopped_ = true;
  if (running_) {
    LeaveOwner();  // whoever awaits it goes on when it reaches its next wait
  } else {
    // Destroying the frame runs the destructor, whose Finish lets the waiters go on.
    handle_.destroy();
  }
}

bool Coroutine::Suspend() {
  running_ = false;
  if (!stopped_) return true;
  Finish();
  // The awaiter that called this lives in the frame, so the frame is not destroyed here but left
  // to the world.
  World::Current().graves_.push_back(this);
  return false;
}

void Coroutine::Join(Coroutine& other, Waiter& waiter) {
  waiter.who = this;
  waiter.on = &other;
  waiter.begun = UnscaledNow();
  Waiter** last = &other.waiters_;
  while (*last) last = &(*last)->next;
  *last = &waiter;
}

void Coroutine::AwaitEndOf(Coroutine& other, Waiter& waiter) {
  if (Suspend()) Join(other, waiter);
}

void Coroutine::AwaitFirstOf(const std::vector<Coroutine*>& others, Waiter* waiters) {
  if (!Suspend()) return;
  for (std::size_t i = 0; i < others.size(); ++i) Join(*others[i], waiters[i]);
}

Waiter::~Waiter() {
  // Finish has unhooked it already. Otherwise a waiter that goes early, such as those of a FirstOf
  // that did not end first, must leave the list, which points into its memory.
  if (!on) return;
  Waiter** link = &on->waiters_;
  while (*link != this) link = &(*link)->next;
  *link = next;
}

void LogUnlessCancelled(std::source_location where) {
  try {
    // Rethrows the exception being handled, so this may only be called while there is one.
    throw;
  } catch (const Cancelled&) {
  } catch (...) {
    LogCaught(where);
  }
}

Microseconds GameNow() { return World::Current().clock.Game(); }
Microseconds UnscaledNow() { return World::Current().clock.Unscaled(); }

void Coroutine::WarnIfSlow(std::source_location where, Microseconds begun) {
  const Microseconds taken = UnscaledNow() - begun;
  if (taken - excused_ <= ToMicroseconds(10) || World::Current().IsEnding()) return;
  Warn(fmt::format("[Profiler] {} took {:.1f}s", where.function_name(), static_cast<double>(taken) * 1e-6));
  // Set before Finish hands the excuse on, so that whoever waited does not warn again of the same
  // time.
  excused_ = taken;
}

void StopIfWorldEnds() {
  if (World::Current().IsEnding()) throw Cancelled{};
}

void Wait::await_resume() const {
  StopIfWorldEnds();
  if (token_.IsFired()) throw Cancelled{};
}

void Wait::Begin(Coroutine& who, Microseconds length, bool (*isOver)(void*), void* condition) {
  if (!who.Suspend()) return;
  World& world = World::Current();
  const Microseconds due = world.clock.Game() + std::max<Microseconds>(length, 0);
  world.AddWait(who, {&who, due, world.clock.Frame(), isOver, condition, &token_}, false);
}

void EndOfFrame::await_resume() const { StopIfWorldEnds(); }

void EndOfFrame::Begin(Coroutine& who) {
  if (!who.Suspend()) return;
  World& world = World::Current();
  // Begun while the world closes a frame, the wait carries that frame's number, which tells it
  // from one begun earlier, with -1, that can still go on in this frame.
  world.AddWait(who, {&who, 0, world.closingFrame_ ? world.clock.Frame() : -1, nullptr, nullptr, nullptr}, true);
}

bool FirstOf::await_ready() const {
  // A null pointer stands for one that is over. With no others at all, nothing would ever wake the
  // caller.
  return others_.empty() || std::ranges::any_of(others_, [](const Coroutine* one) { return !one; });
}

}  // namespace engine
