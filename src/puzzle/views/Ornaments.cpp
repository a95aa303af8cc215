/*
 * Runs small ornaments from their own life-cycle calls: some start a motion or clip when enabled,
 * others set their rotation on each tick, and the sound limits are handed over once at the start.
 */
#include "puzzle/views/Ornaments.h"

#include "engine/draw/Canvas.h"
#include "engine/ui/Animator.h"
#include "foundation/ZDSound.h"
#include "foundation/ZDSoundHelper.h"

void BlockUpDown::Enabled() {
  target->SetPosition({});
  CoBob();
}

Routine BlockUpDown::CoBob() {
  co_await Seconds(World::Current().random.Range(0.0f, 2.0f));
  MoveTo(target, offset, duration).Eased(Ease::InOutSine).Looped(-1, engine::Loop::SwingBack);
}

void BlockUpDown::Disabled() {
  StopRoutines();
  // The bobbing loops without end and outlives the routine that began it, so stopping the routines
  // alone would not halt it.
  World::Current().tweens.Kill(Ref<engine::Living>(target));
}

void ShineRotate::Tick() {
  Object().SetRotation(Object().Rotation() + Vec3{xSpeed, ySpeed, zSpeed} * World::Current().clock.Delta());
}

void ShineRotateUnify::Tick() {
  // Computed afresh from the game time instead of added up, so objects with equal speeds agree
  // whenever they were created.
  Object().SetRotation(Vec3{xSpeed, ySpeed, zSpeed} * static_cast<float>(World::Current().clock.GameSeconds()));
}

void GridScaler::Enabled() {
  const Ref<engine::Canvas> canvas = Object().GetAround<engine::Canvas>();
  if (!canvas) return;
  const Vec3 scale = canvas->Object().Scale();
  Object().SetScale({1 / scale.x, 1 / scale.y, 1 / scale.z});
}

void LumiCrying::Enabled() { lumi->Play("crying", World::Current().random.Value()); }

void SoundMaxChannel::Started() {
  ZDSound::Instance().warnOnSkip = false;  // these are left out on purpose
  for (const SoundChannel& sound : sounds)
    if (sound.maxChannel >= 0) ZDSoundHelper::SetMaxChannelForClip(sound.soundName, sound.maxChannel);
}
