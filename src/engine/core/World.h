#pragma once

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/Coroutine.h"
#include "engine/core/Event.h"
#include "engine/core/Random.h"
#include "engine/core/Scene.h"
#include "engine/core/SceneLoad.h"
#include "engine/core/Tween.h"

namespace engine {

// All that lives in one running program, and the frame that moves it. A test makes its own and steps it.
class World {
 public:
  World();
  ~World();
  World(const World&) = delete;

  static World& Current() { return *current; }
  static bool Exists() { return current != nullptr; }

  Clock clock;
  Random random;
  Tweens tweens;

  // What another room keeps for this world: made at first use, gone after the world's last object.
  template <class T>
  T& Own() {
    static const std::size_t place = ownedKinds++;
    if (place >= owned_.size()) owned_.resize(place + 1);
    if (!owned_[place]) owned_[place] = std::make_shared<T>();
    return *static_cast<T*>(owned_[place].get());
  }

  // What other rooms do within a frame, each in its step.
  Event<> touches;   // 1: what fingers and keys do
  Event<> arrives;   // ... replies of the network, of dialogs and workers
  Event<> arranges;  // 7: layout ...
  Event<> draws;     // ... and drawing
  Event<> closes;    // 8: behind everything else
  // The last thing that happens, once no object is left: whoever keeps static state lets go of it here.
  Event<> ends;

  // One frame of exactly this length.
  void Step(double seconds);
  // One as a game has them that plays by itself; see Clock.
  void StepSteadily();
  // What happens in the running program between two pictures. A faster game is the same game: none of its frames is
  // longer, but more of them run before one is drawn.
  void StepLive() { StepShown(clock.TakeLive()); }
  void StepShown(double seconds);
  // One in which the game stands still behind something that covers it: what is touched and what is drawn live on, and
  // no time passes but the real one.
  void StepCovered(double seconds = 0);
  bool IsInFrame() const { return inFrame_; }
  // No object is left, and what still waits is given up.
  bool IsEnding() const { return ending_; }

  // Runs in step 1 of the next frame that begins. From any thread.
  void Post(std::function<void()> action);

  SceneObject& Make(std::string name, SceneObject* parent = nullptr, bool active = true);
  // Everything below goes along. Refs test false from now on; the hooks run in step 8.
  void Destroy(SceneObject& object);
  void Destroy(Component& component);
  // The same with the hooks before it returns.
  void DestroyNow(SceneObject& object);

  const std::vector<SceneObject*>& Roots() const { return roots_; }
  // A root of that name, or an object below one ("Screen/Panel"), or nothing.
  Ref<SceneObject> Find(std::string_view path) const;
  // The first component of a class in the scene, or nothing.
  template <class T>
  Ref<T> FindFirst(bool inactiveToo = false) const {
    const auto all = FindAll<T>(inactiveToo);
    return all.empty() ? Ref<T>() : all.front();
  }
  template <class T>
  std::vector<Ref<T>> FindAll(bool inactiveToo = false) const {
    std::vector<Ref<T>> all;
    for (const SceneObject* root : roots_) root->CollectBelow(all, inactiveToo);
    return all;
  }

  // ---- scenes ----

  // `make` fills the scene with its objects.
  void AddScene(std::string name, std::function<void()> make) { scenes_[std::move(name)] = std::move(make); }
  // The change comes at the end of a frame, at the earliest of the next one, and not while the load is held. A name
  // that no scene has gives an empty one.
  SceneLoad LoadScene(std::string name);
  const std::string& SceneName() const { return sceneName_; }
  // Takes a root out of the scene: it stays through every change.
  void Keep(SceneObject& object);

 private:
  friend class Component;
  friend class Coroutine;
  friend class SceneObject;
  friend class Wait;
  friend class EndOfFrame;

  struct WaitRecord {
    Coroutine* who;
    Microseconds due;
    int begun;  // the frame, or -1 for an end-of-frame wait that may end in this one
    bool (*isOver)(void*);
    void* condition;
    const CancelToken* token;
  };

  static inline World* current = nullptr;
  static inline std::size_t ownedKinds = 0;

  void RunFrame(bool isDrawn = true);
  // The components that have a tick, and beside them whether each wants it now: a frame looks at none that rests.
  struct TickList {
    std::vector<Component*> components;
    std::vector<char> awake;
  };
  template <auto Hook>
  void TickAll(TickList& list);
  void AddTicks(Component& component);
  void RemoveBuriedTicks();
  void RunPosted();
  void RunFixedSteps();
  void StartNewComponents();
  void RunWaits(std::vector<WaitRecord>& waits, int frame);
  void Resume(Coroutine& coroutine);
  void ResumeReady();
  void ChangeScene();
  void ClearGraves();
  void Condemn(SceneObject& object);
  void Condemn(Component& component);
  void Detach(SceneObject& object);
  void RunDestroyHooks(SceneObject& object);
  void RunDestroyHooks(Component& component);
  void Free(SceneObject& object);
  void Free(Component& component);
  void AddWait(Coroutine& who, const WaitRecord& wait, bool atEndOfFrame);

  std::vector<std::shared_ptr<void>> owned_;
  std::vector<SceneObject*> roots_;
  std::vector<Component*> starting_;
  std::array<TickList, Component::tickKinds> ticks_;
  std::vector<WaitRecord> waits_, endOfFrame_;
  std::vector<Coroutine*> ready_;   // what they awaited has ended
  std::vector<Coroutine*> graves_;  // stopped while running
  std::vector<SceneObject*> doomed_;
  std::vector<Component*> doomedComponents_;
  Microseconds fixedTime_ = 0;
  double steadyFramesDue_ = 0;

  std::mutex postMutex_;
  std::vector<std::function<void()>> posted_;

  std::map<std::string, std::function<void()>, std::less<>> scenes_;
  std::string sceneName_;
  std::vector<std::shared_ptr<SceneLoad::State>> loads_;

  bool inFrame_ = false, closingFrame_ = false;
  bool ending_ = false;
};

}  // namespace engine
