/*
 * Presents the star chest as a live event: its row, its sign and the screen that a press opens.
 * Whether the chest is full decides all three, yet row and press ask Present, while SignWith
 * compares the number it is given, so the banner can draw a count that differs from the wallet's.
 */
#include "events/stars/StarChest.h"

#include <fmt/format.h>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "events/stars/StarChestBanner.h"
#include "outgame/CountdownText.h"
#include "outgame/OpenAndCollect.h"
#include "player/Root.h"
#include "presents/ChestQuestions.h"
#include "presents/Present.h"
#include "session/Director.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

StarChest::StarChest()
    : LiveEvent({"StarChest", "Btn_StarChestBanner", ChestNoticeQuestion{}.screen,
                 &Data::UserRecord::isStarRewardTutorialComplete}) {}

void StarChest::RegisterClasses() { engine::Register<StarChestBanner>("StarChestBanner"); }

Task<> StarChest::Open(From) {
  if (Present::IsStarChestFull()) return OpenAndCollect(ChestOpenQuestion{});
  return OpenAndCollect(ChestNoticeQuestion{});
}

LiveEvent::Row StarChest::GetRow() const {
  // Asked once, so that the mark and the button's word agree.
  const bool isFull = Present::IsStarChestFull();
  return {.title = "Star Reward",
          .description = "Collect 20 stars and open the chest!",
          .isFull = isFull,
          .button = isFull ? "Open" : "Show"};
}

LiveEvent::Sign StarChest::GetSign() const { return SignWith(Wallet::GetItemCount(Item::Stars)); }

LiveEvent::Sign StarChest::SignWith(int stars) {
  constexpr int size = Director::STARCHEST_COUNT;
  const bool isFull = stars >= size;
  // The cast comes before the division; whole numbers would give 0 until the chest is full.
  return {.share = static_cast<float>(stars) / size,
          .text = isFull ? "Full!" : fmt::format("{}/{}", stars, size),
          .drawing = isFull ? "Btn_StarChestBanner_full" : "",
          .isFull = isFull};
}

std::optional<std::string> StarChest::Guide() const {
  return Present::IsStarChestFull() ? std::optional<std::string>("") : std::nullopt;
}
