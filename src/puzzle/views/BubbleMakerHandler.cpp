/*
 * Play and Stop run their clips through CoPlay, which waits for the seconds that the animator
 * returns and then calls back.
 */
#include "puzzle/views/BubbleMakerHandler.h"

#include "engine/ui/Animator.h"
#include "puzzle/views/BlockSound.h"

void BubbleMakerHandler::SetData(const BlockInfo&, bool) { isOpened_ = true; }

void BubbleMakerHandler::Play(std::function<void()> callback) {
  BlockSound::Play(BlockBlocker::BUBBLEMAKER, 0);
  CoPlay("waterDrop", std::move(callback));
}

void BubbleMakerHandler::Stop(std::function<void()> callback) {
  // The flag falls before the clip starts, so a second Stop during it calls back at once.
  if (std::exchange(isOpened_, false))
    CoPlay("waterDisappear", std::move(callback));
  else if (callback)
    callback();
}

Routine BubbleMakerHandler::CoPlay(std::string state, std::function<void()> callback) {
  co_await Seconds(Get<engine::Animator>()->Play(state));
  if (callback) callback();
}
