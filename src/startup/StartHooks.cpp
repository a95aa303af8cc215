/*
 * Builds a shorter start than Game() does, with no hooks of its own for ads, login or cloud copy.
 * Logs come first, and class names are known at StartMoment::Code, ahead of the hooks that precede
 * the scene.
 */
#include "startup/StartHooks.h"

#include "config/LocalizationHelper.h"
#include "platform/GroundFloor.h"
#include "platform/Module.h"
#include "platform/PlatformContext.h"
#include "platform/PublisherTransfer.h"
#include "startup/Classes.h"

using engine::StartMoment;

std::vector<engine::StartHook> StartHooks() {
  return {{StartMoment::Subsystems, GroundFloor::StartLogs},
          {StartMoment::Code, RegisterClasses},
          {StartMoment::BeforeScene, GroundFloor::StartServices},
          {StartMoment::BeforeScene, PublisherTransfer::Init},
          {StartMoment::BeforeScene, [] { Module::AddModuleContext(std::make_unique<PlatformContext>()); }},
          {StartMoment::BeforeScene, [] { LocalizationHelper::Initialize(); }}};
}
