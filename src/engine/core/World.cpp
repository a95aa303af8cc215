/*
 * Runs the frame, the life and death of objects, and the tasks that wait between frames. The Step
 * methods move the clock and lead into RunFrame, except StepCovered, and StepShown when no frame
 * is due. Destroy detaches, marks and queues at once; ClearGraves later runs the hooks, cleans the
 * lists and only then frees memory. Hooks and tasks may change the lists being walked, so many
 * loops go by index or over a list taken out first.
 */
#include "engine/core/World.h"

#include <algorithm>
#include <chrono>
#include <cstring>

namespace engine {

// In microseconds: 50 steps for one second of game time.
static constexpr Microseconds fixedStep = 20'000;

World::World() { current = this; }

World::~World() {
  // A hook that runs at the end may still make objects.
  while (!roots_.empty()) {
    for (SceneObject* root : std::vector(roots_)) Destroy(*root);
    ClearGraves();
  }
  // Tasks belong to nobody: each that still waits unwinds with Cancelled.
  ending_ = true;
  while (!waits_.empty() || !endOfFrame_.empty() || !ready_.empty()) {
    // Taken out first, because a resumed task may begin another wait; the outer loop goes round
    // until none is left.
    std::vector<WaitRecord> last = std::move(waits_);
    last.insert(last.end(), endOfFrame_.begin(), endOfFrame_.end());
    waits_.clear();
    endOfFrame_.clear();
    for (const WaitRecord& wait : last) {
      if (!wait.who) continue;
      wait.who->wait_ = -1;
      Resume(*wait.who);
    }
    ResumeReady();
  }
  ClearGraves();
  ends();
  current = nullptr;
}

void World::Step(double seconds) {
  clock.Advance(seconds);
  RunFrame();
}

void World::StepSteadily() {
  clock.AdvanceSteadily();
  RunFrame();
}

void World::StepShown(double seconds) {
  const bool isSteady = clock.isSteady ? clock.timeScale > 0 : clock.timeScale > 1;
  if (!isSteady) {
    clock.AdvanceShown(seconds);
    return RunFrame();
  }
  // Counts due frames at 60 a second: at time scale 3, a picture after 1/60 s adds 3, so two
  // frames run unseen and the third is drawn. Below 1 only the present state is drawn, and the
  // fraction is carried over.
  steadyFramesDue_ += seconds * clock.timeScale * 60;
  if (steadyFramesDue_ < 1) return draws();
  // A machine that is too slow for this speed still shows what happens.
  constexpr auto longestUnseen = std::chrono::milliseconds(10);
  const auto begin = std::chrono::steady_clock::now();
  const auto isLate = [&] { return clock.IsLive() && std::chrono::steady_clock::now() - begin > longestUnseen; };
  for (; steadyFramesDue_ >= 2 && !isLate(); --steadyFramesDue_) {
    clock.AdvanceSteadily();
    RunFrame(false);
  }
  // A debt of 2 or more is left only when the loop ran out of time; it is dropped, or it would
  // grow from picture to picture.
  steadyFramesDue_ = steadyFramesDue_ < 2 ? steadyFramesDue_ - 1 : 0;
  StepSteadily();
}

// Ticks, tweens, waits and posted actions do not run here; posted ones stay queued for the next
// full frame. ClearGraves does run, so what a touch destroys is gone before closes().
void World::StepCovered(double seconds) {
  clock.Pass(seconds);
  inFrame_ = true;
  touches();
  arranges();
  draws();
  ClearGraves();
  closes();
  inFrame_ = false;
}

void World::RunFrame(bool isDrawn) {
  inFrame_ = true;
  closingFrame_ = false;
  touches();
  arrives();
  RunPosted();
  RunFixedSteps();
  StartNewComponents();
  TickAll<&Component::Tick>(ticks_[0]);
  // Before the waits, so that a task awaiting a tween's end can go on in the frame in which the
  // tween ends.
  tweens.Step();
  ResumeReady();
  RunWaits(waits_, clock.Frame());
  TickAll<&Component::LateTick>(ticks_[1]);
  arranges();
  if (isDrawn) draws();
  closingFrame_ = true;
  RunWaits(endOfFrame_, clock.Frame());
  ChangeScene();
  ClearGraves();
  closes();
  inFrame_ = false;
}

void World::Post(std::function<void()> action) {
  const std::scoped_lock lock(postMutex_);
  posted_.push_back(std::move(action));
}

void World::RunPosted() {
  std::vector<std::function<void()>> due;
  {
    // The lock covers only the swap: an action that calls Post would otherwise lock the mutex
    // twice on one thread. What it posts runs in the next frame.
    const std::scoped_lock lock(postMutex_);
    due.swap(posted_);
  }
  for (const auto& action : due) try {
      action();
    } catch (...) {
      LogCaught(std::source_location::current());
    }
}

void World::RunFixedSteps() {
  // From 0 to 50 ms this makes two steps and leaves fixedTime_ at 40'000. It moves on with an
  // empty list as well, so a component that comes later has nothing to catch up on.
  for (; fixedTime_ + fixedStep <= clock.Game(); fixedTime_ += fixedStep)
    if (!ticks_[2].components.empty()) TickAll<&Component::FixedTick>(ticks_[2]);
}

void World::StartNewComponents() {
  if (starting_.empty()) return;
  for (Component* component : std::exchange(starting_, {})) {
    component->startDue_ = false;
    if (!component->active_ || !component->IsAlive()) continue;  // the next Enabled asks again
    component->started_ = true;
    component->UpdateTicking();
    try {
      component->Started();
    } catch (...) {
      LogCaught(std::source_location::current());
    }
  }
}

// The guard stands around the loop, not around each call; after a failure the loop goes on behind it.
template <auto Hook>
void World::TickAll(TickList& list) {
  // Fixed at the start: a component added by a hook does not tick in this pass.
  const std::size_t count = list.components.size();
  const auto nextAwake = [&](std::size_t from) {
    if (from >= count) return count;
    // Read anew on each call, because AddTicks may move the vector. memchr looks for the byte 1,
    // which is what awake holds for true.
    const char* begin = list.awake.data();
    const void* found = std::memchr(begin + from, true, count - from);
    return found ? static_cast<std::size_t>(static_cast<const char*>(found) - begin) : count;
  };
  for (std::size_t i = nextAwake(0); i < count; i = nextAwake(i + 1)) try {
      for (; i < count; i = nextAwake(i + 1)) (list.components[i]->*Hook)();
    } catch (...) {
      LogCaught(std::source_location::current());
    }
}

void World::AddTicks(Component& component) {
  for (std::size_t kind = 0; kind < ticks_.size(); ++kind) {
    // Bits 0, 1 and 2 stand for Tick, LateTick and FixedTick: ticks_ of 5 goes into the first and
    // the third list.
    if (!(component.ticks_ >> kind & 1)) continue;
    component.tickPlaces_[kind] = static_cast<std::uint32_t>(ticks_[kind].components.size());
    ticks_[kind].components.push_back(&component);
    ticks_[kind].awake.push_back(false);
  }
}

// Closes the gaps without changing the order of ticks. A moved component must get its new place,
// or UpdateTicking would switch another one.
void World::RemoveBuriedTicks() {
  for (std::size_t kind = 0; kind < ticks_.size(); ++kind) {
    auto& [components, awake] = ticks_[kind];
    std::size_t kept = 0;
    for (std::size_t i = 0; i < components.size(); ++i) {
      if (components[i]->buried_) continue;
      if (kept != i) {
        components[kept] = components[i];
        awake[kept] = awake[i];
        components[kept]->tickPlaces_[kind] = static_cast<std::uint32_t>(kept);
      }
      ++kept;
    }
    components.resize(kept);
    awake.resize(kept);
  }
}

void Component::UpdateTicking() {
  if (!created_ || buried_) return;
  for (std::size_t kind = 0; kind < tickKinds; ++kind)
    if (ticks_ >> kind & 1)
      World::Current().ticks_[kind].awake[tickPlaces_[kind]] = active_ && started_ && !rests_ && IsAlive();
}

void Component::SetResting(bool rests) {
  rests_ = rests;
  UpdateTicking();
}

// ---- waits ----

void World::AddWait(Coroutine& who, const WaitRecord& wait, bool atEndOfFrame) {
  std::vector<WaitRecord>& waits = atEndOfFrame ? endOfFrame_ : waits_;
  who.atEndOfFrame_ = atEndOfFrame;
  who.wait_ = static_cast<int>(waits.size());
  waits.push_back(wait);
}

// Tests every wait in the order in which they began. Those that go on waiting close the gaps.
void World::RunWaits(std::vector<WaitRecord>& waits, int frame) {
  const Microseconds now = clock.Game();
  std::size_t kept = 0;
  for (std::size_t i = 0; i < waits.size(); ++i) {
    // A copy, since a resumed task may append and so move the vector. The loop reaches appended
    // records too; those begun in this frame are only moved down.
    const WaitRecord wait = waits[i];
    if (!wait.who) continue;
    bool over = wait.begun != frame && wait.due <= now;
    if (over && wait.isOver) try {
        // A condition that throws leaves `over` true, so the task is resumed rather than tested
        // again in each frame.
        over = wait.isOver(wait.condition);
      } catch (...) {
        LogCaught(std::source_location::current());
      }
    if (!over && wait.begun != frame && wait.token) over = wait.token->IsFired();
    if (!over) {
      waits[kept] = wait;
      wait.who->wait_ = static_cast<int>(kept++);
      continue;
    }
    waits[i].who = nullptr;
    Resume(*wait.who);
    ResumeReady();
  }
  waits.resize(kept);
}

void World::Resume(Coroutine& coroutine) {
  coroutine.wait_ = -1;
  coroutine.running_ = true;
  coroutine.handle_.resume();
}

// Whoever awaited a coroutine goes on directly after it, in the same step and never deeper on the stack.
void World::ResumeReady() {
  for (std::size_t i = 0; i < ready_.size(); ++i)
    if (Coroutine* next = ready_[i]) {
      next->ready_ = false;
      ready_[i] = nullptr;
      Resume(*next);
    }
  ready_.clear();
}

// ---- objects ----

SceneObject& World::Make(std::string name, SceneObject* parent, bool active) {
  auto* object = new SceneObject(std::move(name), parent, active);
  if (!parent) roots_.push_back(object);
  return *object;
}

Ref<SceneObject> World::Find(std::string_view path) const {
  const std::string_view first = path.substr(0, path.find('/'));
  for (SceneObject* root : roots_)
    if (root->name == first) {
      if (first.size() == path.size()) return root;
      if (Ref<SceneObject> found = root->Find(path.substr(first.size() + 1))) return found;
    }
  return {};
}

void World::Detach(SceneObject& object) {
  if (object.rect_) Rect::NoteChange();
  std::vector<SceneObject*>& siblings = object.Siblings();
  siblings.erase(std::ranges::find(siblings, &object));
}

// Only the top of the tree is queued. A child destroyed earlier has left its parent's list, so
// Free does not reach it twice.
void World::Destroy(SceneObject& object) {
  if (!object.IsAlive()) return;
  Detach(object);
  Condemn(object);
  doomed_.push_back(&object);
}

// The memory stays until ClearGraves, which then skips the hooks because buried_ is set.
void World::DestroyNow(SceneObject& object) {
  if (!object.IsAlive()) return;
  Destroy(object);
  RunDestroyHooks(object);
}

void World::Destroy(Component& component) {
  if (!component.IsAlive()) return;
  Condemn(component);
  doomedComponents_.push_back(&component);
}

void World::Condemn(Component& component) {
  component.Die();
  component.UpdateTicking();
  component.StopRoutines();
}

void World::Condemn(SceneObject& object) {
  object.Die();
  for (std::size_t i = 0; i < object.components_.size(); ++i) Condemn(*object.components_[i]);
  for (SceneObject* child : object.children_) Condemn(*child);
}

void World::ClearGraves() {
  for (Coroutine* coroutine : std::exchange(graves_, {})) coroutine->handle_.destroy();
  if (doomed_.empty() && doomedComponents_.empty()) return;
  // A hook may destroy more.
  for (std::size_t i = 0, j = 0; i < doomed_.size() || j < doomedComponents_.size();)
    i < doomed_.size() ? RunDestroyHooks(*doomed_[i++]) : RunDestroyHooks(*doomedComponents_[j++]);
  std::erase_if(starting_, [](const Component* component) { return component->buried_; });
  RemoveBuriedTicks();
  for (Component* component : std::exchange(doomedComponents_, {})) {
    // Before the objects are freed: object_ must still exist, and a component left in its list
    // would be freed a second time with the object.
    std::erase(component->object_->components_, component);
    Free(*component);
  }
  for (SceneObject* object : std::exchange(doomed_, {})) Free(*object);
}

void World::RunDestroyHooks(Component& component) {
  if (component.buried_) return;
  // Set first, so that the hooks run once, however often this is reached.
  component.buried_ = true;
  if (component.created_) {
    try {
      if (component.active_) component.active_ = false, component.Disabled();
    } catch (...) {
      LogCaught(std::source_location::current());
    }
    // A guard of its own: Destroyed runs even when Disabled has thrown.
    try {
      component.Destroyed();
    } catch (...) {
      LogCaught(std::source_location::current());
    }
  }
  component.Left();
}

void World::RunDestroyHooks(SceneObject& object) {
  for (std::size_t i = 0; i < object.components_.size(); ++i) RunDestroyHooks(*object.components_[i]);
  for (std::size_t i = 0; i < object.children_.size(); ++i) RunDestroyHooks(*object.children_[i]);
}

void World::Free(Component& component) {
  component.StopRoutines();  // of one that came after the others had been condemned
  component.Vacate();
  component.object_ = nullptr;
  if (component.pins_ == 0) delete &component;  // else the last task that holds `this` does it
}

void World::Free(SceneObject& object) {
  for (Component* component : object.components_) Free(*component);
  for (SceneObject* child : object.children_) Free(*child);
  object.Vacate();
  delete &object;
}

// ---- scenes ----

void World::Keep(SceneObject& object) {
  // ChangeScene looks at kept_ on roots only, so a child becomes a root first.
  if (object.parent_) object.SetParent(nullptr, SceneObject::Keep::World);
  object.kept_ = true;
}

SceneLoad World::LoadScene(std::string name) {
  auto state = std::make_shared<SceneLoad::State>();
  state->name = std::move(name);
  state->begun = clock.Frame();
  loads_.push_back(state);
  return SceneLoad(state);
}

void World::ChangeScene() {
  // Only the first load counts; while it is held, the ones behind it wait too.
  if (loads_.empty() || loads_.front()->begun == clock.Frame()) return;
  const std::shared_ptr<SceneLoad::State> load = loads_.front();
  load->progress = 0.9f;
  if (load->held) return;
  loads_.erase(loads_.begin());
  for (SceneObject* root : std::vector(roots_))
    if (!root->kept_) Destroy(*root);
  // The hooks of the old scene run here, before its name changes and the new objects are made.
  ClearGraves();
  sceneName_ = load->name;
  if (const auto scene = scenes_.find(load->name); scene != scenes_.end()) try {
      scene->second();
    } catch (...) {
      LogCaught(std::source_location::current());
    }
  load->progress = 1;
  load->done = true;
  load->onDone();
}

}  // namespace engine
