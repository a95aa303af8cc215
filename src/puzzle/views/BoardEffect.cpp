/*
 * Play goes through the moments in order: Begin starts the clip and the particles of a name, then
 * comes the sound, and after the wait the particles stop. End then takes the object off the board.
 */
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
    for (const auto& particles : ParticlesOf(moment.name)) particles->Stop();
  }
  End();
}

void BoardEffect::Begin(const std::string& name) {
  // A name may have a clip, particles or both; what is missing is passed over.
  if (const auto animator = Get<engine::Animator>(); animator && animator->Has(name)) animator->Play(name);
  for (const auto& particles : ParticlesOf(name)) particles->Play();
}

std::vector<Ref<engine::Particles>> BoardEffect::ParticlesOf(std::string name) const {
  if (name.empty()) return {};
  // Only the first letter changes: "hitFar" looks for "HitFar".
  name[0] = static_cast<char>(std::toupper(name[0]));  // as templates name their objects
  const Ref<SceneObject> part = Object().Find(name);
  return part ? part->GetBelow<engine::Particles>() : std::vector<Ref<engine::Particles>>();
}

void BoardEffect::End() {
  // An object with a PoolObject is handed back for further use, not destroyed.
  if (Get<PoolObject>())
    ObjectPoolManager::Instance()->ReturnObject(&Object());
  else
    World::Current().Destroy(Object());
}
