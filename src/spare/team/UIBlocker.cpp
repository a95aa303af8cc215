/*
 * Keeps a darkening canvas for each owner in a map that belongs to the current World. Show
 * replaces the owner's earlier one and returns the click event, to which Setup adds the owner's
 * method.
 */
#include "spare/team/UIBlocker.h"

#include <map>

#include "engine/controls/Button.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Templates.h"

namespace {

struct Blockers {
  std::map<const SceneObject*, Ref<SceneObject>> shown;
  // Starts below zero, so that the first blocker fades in even at time 0: 0 - (-1) is more than
  // the pause.
  double lastHideTime = -1;
};
Blockers& All() { return World::Current().Own<Blockers>(); }

double Now() { return World::Current().clock.GameSeconds(); }

}  // namespace

// Where one follows another at once, the screen stays dark.
Event<>& UIBlocker::Show(SceneObject& owner, int sortingLayer, int sortingOrder) {
  constexpr double pause = 0.5;
  Hide(owner);
  SceneObject& stand = World::Current().Make("UIBlocker");
  engine::Canvas& canvas = stand.Add<engine::Canvas>();
  canvas.sortingLayer = sortingLayer;
  canvas.sortingOrder = sortingOrder - 1;
  All().shown[&owner] = &stand;
  const Ref<SceneObject> dim = engine::Templates::Make("Dim", &stand);
  // After a hide at 10.0, one shown at 10.2 is dark at once, and one at 10.5 rises from 0 to its
  // own alpha.
  if (Now() - All().lastHideTime >= pause) FadeTo(dim, std::exchange(dim->alpha, 0.0f), 0.2f);
  return dim->Get<engine::Button>()->click;
}

void UIBlocker::Hide(const SceneObject& owner) {
  // Without a blocker for this owner the time of the last hide stays untouched.
  const auto blocker = All().shown.extract(&owner);
  if (!blocker) return;
  if (blocker.mapped()) World::Current().Destroy(*blocker.mapped());
  All().lastHideTime = Now();
}
