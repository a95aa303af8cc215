/*
 * Each enabling starts again from scale 1, with half of `dur` for either direction.
 */
#include "ui/widgets/IdleMotion.h"

void AnimateBreathing::Enabled() {
  Object().SetScale(1);
  sequence_.Kill();
  sequence_ = Sequence::Begin();
  sequence_.Append(ScaleTo(&Object(), scale, dur / 2).Eased(Ease::OutSine))
      .Append(ScaleTo(&Object(), 1, dur / 2).Eased(Ease::OutSine))
      .Looped(-1);
}
