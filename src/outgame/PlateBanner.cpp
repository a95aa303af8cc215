/*
 * Dresses a banner by its state: the sprites and opacity of plate and picture, and the progress
 * bar.
 */
#include "outgame/PlateBanner.h"

#include "engine/draw/Image.h"
#include "engine/ui/Animator.h"

void PlateBanner::Sway() { picture->Play("sway"); }

void PlateBanner::SetPlate(bool glows) {
  plate->SetSprite(glows ? "bg_banner_piggyBank_full" : "banner_event_collection");
  plate->Object().alpha = picture->Object().alpha = glows ? 1 : 0.8f;
}

void PlateBanner::FillBar(const Ref<engine::Image>& bar, float share) {
  // A share of 0.99 still takes the ordinary bar.
  bar->SetSprite(share < 1 ? "bar_progress_collection_banner" : "bar_banner_progress_completed");
  bar->amount = share;
}
