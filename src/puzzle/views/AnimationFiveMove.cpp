/*
 * Kills a sequence still running under the same name and resets the banner before each showing,
 * which lasts 0.5 + 1 + 0.2 = 1.7 seconds.
 */
#include "puzzle/views/AnimationFiveMove.h"

#include "foundation/Guard.h"
#include "puzzle/views/BlockSound.h"

void AnimationFiveMove::Play() try {
  World::Current().tweens.Kill("fivemoves");
  fivemoves->SetPosition({});
  Sequence::Begin()
      .Append(MoveTo(fivemoves, {0, -2.5f, 0}, 0.5f).Eased(Ease::OutBack))
      .AppendPause(1)
      .Append(MoveTo(fivemoves, {}, 0.2f).Eased(Ease::InBack))
      .Named("fivemoves");
  BlockSound::Play("moveleft");
}
FAILS_WITH()
