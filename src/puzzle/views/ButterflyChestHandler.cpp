/*
 * Play opens the chest, calls back after a quarter of a second, then returns to idle.
 */
#include "puzzle/views/ButterflyChestHandler.h"

#include "engine/ui/Animator.h"

Routine ButterflyChestHandler::Play(std::function<void()> callback) {
  Get<engine::Animator>()->Play("open");
  co_await Seconds(0.25f);
  if (callback) callback();
  Get<engine::Animator>()->Play("idle");
}
