#pragma once

#include "foundation/SingletonBehaviour.h"
#include "spare/pages/ScreenCover.h"

// Darkens the whole screen over a given time, and clears it again. It stays through scene changes, and begins dimmed.
class GUISceneFader : public SingletonBehaviour<GUISceneFader> {
 public:
  void Init() override {
    cover_ = ScreenCover::Make("[GUISceneFader]");
    World::Current().Keep(*cover_->Object().Parent());
    cover_->color = {0, 0, 0, 0.3f};
  }
  Color& FadeColor() const { return cover_->color; }
  Tween FadeIn(float sec) const { return FadeOut(sec, 0); }
  // In black, whatever colour it had. A new fade takes the place of one that runs.
  Tween FadeOut(float sec, float alpha) const {
    World::Current().tweens.Kill(cover_);
    cover_->color = {0, 0, 0, cover_->color.a};
    return FadeTo(cover_, alpha, sec).Eased(Ease::Linear);
  }

 private:
  Ref<ScreenCover> cover_;
};
