/*
 * Fades the coin and its words together: in at once, out over one and a half seconds.
 */
#include "rewards/RewardCoinItemHandler.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"

static void Fade(const Ref<engine::Image>& icon, const Ref<engine::Text>& words, float alpha, float seconds) {
  engine::FadeTo(icon, alpha, seconds);
  engine::FadeTo(words, alpha, seconds);
}

void RewardCoinItemHandler::FadeIn() { Fade(coinIcon, plusText, 1, 0); }
void RewardCoinItemHandler::FadeOut() { Fade(coinIcon, plusText, 0, 1.5f); }
