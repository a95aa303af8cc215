#include "puzzle/views/BoardEffect.h"

#include "engine/draw/Particles.h"
#include "engine/ui/Animator.h"
#include "puzzle/views/BlockSound.h"
#include "utilities/ObjectPoolManager.h"

Routine BoardEffect::Play(std::vector<Moment> moments) {
  for (const Moment& moment : moments) {
    Begin(moment.name);
    BlockSound::Play(moment.sound);
    co_await Seconds(moment.seconds);
  }
  End();
}

void BoardEffect::Begin(const std::string& name) {
  if (name.empty()) return;
  if (const auto animator = Get<engine::Animator>(); animator && animator->Has(name)) animator->Play(name);
  std::string part = name;
  part[0] = static_cast<char>(std::toupper(part[0]));  // as templates name their objects
  if (const Ref<SceneObject> found = Object().Find(part))
    for (const auto& particles : found->GetBelow<engine::Particles>()) particles->Play();
}

void BoardEffect::End() {
  if (Get<PoolObject>())
    ObjectPoolManager::Instance()->ReturnObject(&Object());
  else
    World::Current().Destroy(Object());
}
