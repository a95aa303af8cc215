/*
 * Turns the result of a purchase into a picture, a title and a text, and lists the goods that came
 * with it. Coins get their own counter and the rest goes to the row of icons. It only reads the
 * question's output, so it can show any result.
 */
#include "store/StoreCompletePopup.h"

#include <algorithm>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "store/StoreRewardIcon.h"
#include "wallet/AmountText.h"
#include "wallet/Items.h"

namespace {

struct Outcome {
  const char *picture, *title, *description;
};

// Success is tested first, so a reason counts only when the purchase failed. Reasons without a
// line of their own fall through to the last one, whose empty picture name makes OnOpen hide the
// image.
Outcome OutcomeOf(const PurchaseOutput& output) {
  if (output.ok) return {"lumi_happy", "Success!", "Thank you for your purchase!"};
  if (output.reason == Reason::NetworkNotReachable)
    return {"lumi_offline", "Purchase Failed", "Please check your\ninternet connection."};
  if (output.reason == Reason::ExistingPurchasePending)
    return {"icon_clock", "Payment Pending", "Your items will arrive as soon as\nthe payment is complete."};
  return {"", "Purchase Canceled", "No money was taken from\nyour account."};
}

}  // namespace

void StoreCompletePopup::OnOpen(const StoreCompleteQuestion& question) {
  const Outcome outcome = OutcomeOf(question.output);
  const bool hasPicture = *outcome.picture;
  picture->Object().SetActive(hasPicture);
  if (hasPicture) picture->SetSprite(outcome.picture);
  title->SetText(outcome.title);
  description->SetText(outcome.description);
  ShowGoods(question.output.goods);
}

void StoreCompletePopup::ShowGoods(const Goods& bought) {
  const int count = CountIn(bought, Item::Coins);
  // Empty goods hide the whole box.
  goods->SetActive(count > 0 || std::ranges::any_of(bought, StoreRewardIcon::CanShow, &Goods::value_type::first));
  coins->SetActive(count > 0);
  coinCount->SetText(CountText(count));
  Goods others = bought;
  // ShowRow looks up a sprite for each thing but coins and would throw for an id without one, so
  // those are dropped from a copy first.
  std::erase_if(others, [](const auto& one) { return !StoreRewardIcon::CanShow(one.first); });
  StoreRewardIcon::ShowRow(rewards, others);
}
