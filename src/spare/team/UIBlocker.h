#pragma once

#include "foundation/Host.h"

// Darkens and blocks all that lies below something, for as long as that is shown. One for each owner.
class UIBlocker {
 public:
  // Right below that place among the canvases. A click on it calls the owner.
  template <class T>
  static void Setup(Ref<T> owner, void (T::*onClick)(), int sortingLayer, int sortingOrder) {
    Show(owner->Object(), sortingLayer, sortingOrder).Add(owner, onClick);
  }
  static void Hide(const SceneObject& owner);

 private:
  static Event<>& Show(SceneObject& owner, int sortingLayer, int sortingOrder);
};
