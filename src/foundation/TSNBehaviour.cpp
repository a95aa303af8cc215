/*
 * Starting a micro-routine may create the updater; stopping asks first whether it is live, so that
 * teardown does not make a new one.
 */
#include "foundation/TSNBehaviour.h"

#include "foundation/TSNUpdater.h"

void TSNBehaviour::Destroyed() {
  DestroyImpl();
  if (TSNUpdater::IsUpdaterLive()) TSNUpdater::Instance()->StopMicroRoutinesOf(*this);
}

MicroRoutine TSNBehaviour::StartMicroRoutine(MicroSteps routine) {
  return TSNUpdater::Instance()->StartMicroRoutine(std::move(routine), this);
}

void TSNBehaviour::StopMicroRoutine(MicroRoutine routine) {
  if (TSNUpdater::IsUpdaterLive()) TSNUpdater::Instance()->StopMicroRoutine(routine);
}
