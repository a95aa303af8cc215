#pragma once

#include <vector>

#include "foundation/Host.h"

// Copies of one object, of which those that are switched off are free.
class ObjectRecycler {
 public:
  // How many are free, and how many there are: when one is taken or given back.
  Event<int, int> onObjectRecyclerChanged;

  ObjectRecycler(Ref<SceneObject> objectToRecycle, int totalObjectsAtStart, Ref<SceneObject> parent = {});

  // A new one when all are in use.
  Ref<SceneObject> NextFree();
  void FreeObject(Ref<SceneObject> object);
  void FreeAll();

 private:
  Ref<SceneObject> Make();
  void FireRecycledEvent();

  Ref<SceneObject> objectToRecycle_, parent_;
  std::vector<Ref<SceneObject>> objects_;
};
