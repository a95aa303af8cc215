/*
 * Jolts the board and both bars through three offsets, 0.07 seconds each, then puts them back.
 * `Begin` must come first: it records the resting place from which the board's jolts are measured.
 */
#include "puzzle/control/BoardShake.h"

#include "puzzle/control/Hold.h"

void BoardShake::Begin(const Ref<SceneObject>& board) {
  board_ = board;
  place_ = board->Position();
}

Routine BoardShake::CoShake(float delay) {
  struct Jolt {
    Vec3 board, top, bottom;
  };
  static constexpr Jolt jolts[] = {
      {{-0.1f, 0.1f}, {0, -0.1f}, {0.1f, 0}},
      {{0.1f, -0.1f}, {0.1f, 0.1f}, {0.05f, 0}},
      {{0, 0.1f}, {-0.1f, -0.1f}, {0, -0.05f}},
  };
  co_await Seconds(delay);
  const Hold shake(shakes_);
  for (const Jolt& jolt : jolts) {
    board_->SetPosition(place_ + jolt.board);
    topRoot->SetPosition(jolt.top);
    bottomRoot->SetPosition(jolt.bottom);
    co_await Seconds(0.07f);
  }
  Rest();
}

void BoardShake::Stop() {
  // During the delay nothing has moved yet, so there is nothing to put back.
  if (shakes_ > 0) Rest();
  StopRoutines();
}

void BoardShake::Rest() {
  board_->SetPosition(place_);
  topRoot->SetPosition({});
  bottomRoot->SetPosition({});
}
