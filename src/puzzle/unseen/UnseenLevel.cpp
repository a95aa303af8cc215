/*
 * Builds a world with a puzzle controller and no scene behind it, then loads levels into it.
 * Furnish walks the described fields of a component and Fill makes an object for each reference,
 * going down into every described part it adds. The constructor must finish this before Load hands
 * a level to the controller.
 */
#include "puzzle/unseen/UnseenLevel.h"

#include <boost/mp11.hpp>

#include "engine/draw/Image.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/EngineClasses.h"
#include "puzzle/control/BoardShake.h"
#include "puzzle/control/BoardWindow.h"
#include "puzzle/control/ClearBonus.h"
#include "puzzle/control/StartBoosters.h"
#include "puzzle/control/WaterLevel.h"
#include "puzzle/views/GridBound.h"
#include "puzzle/views/PuzzleMission.h"
#include "puzzle/views/PuzzleProgress.h"
#include "puzzle/views/Views.h"
#include "utilities/ObjectPoolManager.h"

namespace {

// Gives a component all the parts that a scene would give it: below each, an object for every field that names one.
template <class T>
void Furnish(T& component);

template <class T>
void Fill(Ref<T>& field, const char* name, SceneObject& parent) {
  SceneObject& object = World::Current().Make(name, &parent);
  if constexpr (std::is_same_v<T, SceneObject>) {
    field = &object;
  } else {
    T& part = object.Add<T>();
    field = &part;
    // The descent ends at types without a description. Described types must not refer to each
    // other in a circle, or it would never end.
    if constexpr (boost::describe::has_describe_members<T>::value) Furnish(part);
  }
}
template <class T>
void Fill(std::vector<Ref<T>>& field, const char* name, SceneObject& parent) {
  field.resize(std::is_same_v<T, PuzzleMission> ? 4 : 3);
  for (Ref<T>& item : field) Fill(item, name, parent);
}
// Takes every field that is not a reference or a list of them, and leaves it as it is.
void Fill(auto&, const char*, SceneObject&) {}

template <class T>
void Furnish(T& component) {
  using namespace boost::describe;
  // Private fields are included, inherited ones are not.
  boost::mp11::mp_for_each<describe_members<T, mod_any_access>>(
      [&](auto member) { Fill(component.*member.pointer, member.name, component.Object()); });
}

void PrepareOnce() {
  // A local static runs once per process, however many levels are made.
  static const bool isReady = (engine::RegisterEngineClasses(), RegisterViews(), true);
  (void)isReady;
}

}  // namespace

UnseenLevel::UnseenLevel() {
  PrepareOnce();
  // A fixed start, so that runs do not depend on the real time.
  world.clock.SetUtc(engine::DateTicks{638'000'000'000'000'000});
  world.Make("Pools").Add<ObjectPoolManager>();
  PuzzleCtrl& made = world.Make("Puzzle").Add<PuzzleCtrl>();
  ctrl = &made;
  Furnish(made);
}

void UnseenLevel::Load(const Data::LevelGameData& data, const BoosterSlots& boosters, bool freeBooster, int streak) {
  // Replaces only the base part; what LevelData adds keeps its values.
  static_cast<Data::LevelGameData&>(level) = data;
  // The callback holds this object's address, so the object must outlive the controller's use of
  // it.
  ctrl->LoadLevel({.level = level,
                   .isEasy = level.IsEasyAfter(0),
                   .boosters = boosters,
                   .hasFreeBooster = freeBooster,
                   .winningStreak = streak,
                   .onStanding = [this] { ctrl->SetCloseReadyRibbon(); }});
}
