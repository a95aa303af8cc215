#pragma once

#include <string>

#include "engine/draw/Canvas.h"
#include "engine/ui/Templates.h"
#include "foundation/Host.h"

// Something that lies over the whole screen while anybody wants it. Each show counts one up and each hide one down; the
// count outlives the scene, and the object is made anew when it went with one. It appears a frame after the show, so
// that what is over at once is never seen.
template <class T>
class CountedOverlay : public Component {
 public:
  static int ShowCount() { return Current().count; }

  static void HideIndicator() {
    State& state = Current();
    if (--state.count > 0) return;
    state.count = 0;
    if (state.instance) state.instance->Leave();
  }

  // Touches on it go through to nothing that stands in the scene before a canvas.
  void Enabled() override { LetCanvasesIgnoreColliders(true); }
  void Disabled() override { LetCanvasesIgnoreColliders(false); }

 protected:
  struct State {
    Ref<T> instance;
    int count = 0;
  };
  static State& Current() { return World::Current().Own<State>(); }

  // The overlay, which is not shown yet. Throws when it cannot be made: then nothing is counted.
  static T& Want(const char* templateName, bool resetShowCount = false) {
    State& state = Current();
    if (!state.instance)
      if (const Ref<SceneObject> made = engine::Templates::Make(templateName, {}, false))
        state.instance = made->Get<T>();
    T& overlay = *state.instance;
    state.count = resetShowCount ? 1 : state.count + 1;
    ShowNextTick().Forget();
    return overlay;
  }

  virtual void Appear() { Object().SetActive(true); }
  virtual void Leave() { Object().SetActive(false); }

 private:
  static Task<> ShowNextTick() {
    co_await NextFrame();
    const State& state = Current();
    if (state.count > 0 && state.instance) state.instance->Appear();
  }

  static void LetCanvasesIgnoreColliders(bool ignore) {
    for (const Ref<engine::Canvas>& canvas : World::Current().FindAll<engine::Canvas>())
      canvas->ignoresColliders = ignore;
  }
};
