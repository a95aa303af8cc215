#pragma once

#include "spare/pages/PageManager.h"
#include "spare/pages/ScreenCover.h"

// Ways to change pages. Each half takes half of the duration.

// The screen fades into one colour, and out of it.
class FadeTransition : public IPageTransition {
 public:
  explicit FadeTransition(float duration) : Duration(duration) {}
  float Duration;
  Color FadeColor{0, 0, 0, 1};

  Task<> TransitionOut(Ref<PageHandler>) override { return Fade(0, 1); }
  Task<> TransitionIn(Ref<PageHandler>) override { return Fade(1, 0); }

 private:
  Task<> Fade(float from, float to);
  Ref<ScreenCover> cover_;
};

// A round hole in the dark closes over the one page and opens over the other.
class SpotlightTransition : public IPageTransition {
 public:
  explicit SpotlightTransition(float duration) : Duration(duration) {}
  float Duration;

  Task<> TransitionOut(Ref<PageHandler>) override { return Move(1, 0, Ease::OutQuad); }
  Task<> TransitionIn(Ref<PageHandler>) override { return Move(0, 1, Ease::InQuad); }

 private:
  Task<> Move(float from, float to, Ease ease);
  Ref<ScreenCover> cover_;
};
