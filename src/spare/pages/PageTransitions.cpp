#include "spare/pages/PageTransitions.h"

// It covers nothing between the halves: they follow each other within a frame, or the second never comes.
Task<> FadeTransition::Fade(float from, float to) {
  if (!cover_) cover_ = ScreenCover::Make("[FadeTransition]");
  const Ref<ScreenCover> cover = cover_;
  cover->color = {FadeColor.r, FadeColor.g, FadeColor.b, from};
  co_await FadeTo(cover, to, Duration / 2).Eased(Ease::Linear).Ended();
  if (cover) cover->color.a = 0;
}

Task<> SpotlightTransition::Move(float from, float to, Ease ease) {
  if (!cover_) cover_ = ScreenCover::Make("[SpotlightTransition]");
  const Ref<ScreenCover> cover = cover_;
  cover->color = {0, 0, 0, 1};
  cover->Open(from);
  co_await CountTo(cover, from, to, Duration / 2, [cover](float share) { cover->Open(share); }).Eased(ease).Ended();
  if (cover) cover->color.a = 0;
}
