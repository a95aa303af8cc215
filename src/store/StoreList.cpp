/*
 * Shows the products of StoreShelf in a table, sells them and sends the goods home. Open sets the
 * view and begins the offer, and Refresh reloads the products; the table then asks the callbacks
 * from CreateImpl for the number, size and content of the rows. A tap on a row goes through Buy to
 * Sell or to the video question, and either may end in another Refresh. Close must follow Open,
 * since it ends the offer and empties the products.
 */
#include "store/StoreList.h"

#include "account/SaveYourProgressQuestion.h"
#include "ads/RewardAd.h"
#include "engine/ui/LayoutBox.h"
#include "store/OfferQuestions.h"
#include "store/Sale.h"
#include "store/StoreItem.h"
#include "store/purchase/Mercan.h"
#include "ui/screens/Question.h"
#include "ui/widgets/TableView.h"
#include "utilities/ObjectPoolManager.h"
#include "wallet/Items.h"
#include "wallet/ShopItem.h"

using StoreShelf::View;

void StoreList::CreateImpl() {
  // Pools are shared by name, so a second list finds them there and does not register them again.
  for (const auto& [pattern, count] : {std::pair(storeItemTemplate_Big, 5), std::pair(storeItemTemplate_Small, 9)})
    if (!ObjectPoolManager::Instance()->Contains(pattern->name))
      ObjectPoolManager::Instance()->RegisterPool(pattern->name, pattern, count);

  Mercan::OnLateDelivery().Add(Ref(this), &StoreList::OnLateDelivery);
  tableView->OnGetTotalCellItemCount = [this] {
    // The short view has one row more, for the button to the full list: with 4 products there are
    // 5 rows, and index 4 is the button.
    return static_cast<int>(products_.size()) + (view_ == View::FirstOfPopup);
  };
  tableView->OnGetCellItemSize = [this](int index) { return SizeOf(index); };
  tableView->OnGetCellItem = [this](int index) { return GetRow(index); };
  tableView->OnReleaseCellItem = [this](Ref<SceneObject> row) {
    // This row is the one object itself and not from a pool, so it goes back to its parking place
    // among the patterns.
    if (row == moreOffer)
      moreOffer->SetParent(patterns, SceneObject::Keep::Local);
    else
      ObjectPoolManager::Instance()->ReturnObject(row);
  };
}

void StoreList::Open(View view) {
  using Log = LogHelperDataSource;
  view_ = view;
  offer_.Begin(Log::ChanceZone::Shop, view == View::Page ? Log::ChanceType::Icon_Touch : Log::ChanceType::Lack_of_Coin);
  engine::Layout::Run(Object());  // the list must know how much of it is seen
  Refresh();
}

void StoreList::Close() {
  offer_.End();
  products_.clear();
  tableView->ClearAllCells();
}

// The place in the list stays.
void StoreList::Refresh() {
  products_ = StoreShelf::Products(view_);
  tableView->RefreshAll();
}

// Some things are sold once, and may be paid while the list is open.
void StoreList::OnLateDelivery(const ShopItem&, const Goods&) {
  // Close empties the products, so an empty list means there is nothing on show to renew.
  if (!products_.empty()) Refresh();
}

void StoreList::OnClickMoreOffer() {
  view_ = View::Popup;
  Refresh();
}

// ---- rows ----

const Ref<SceneObject>& StoreList::PatternOf(int index) const {
  // Must come first: the button's index is one past the last product, where `at` would throw.
  if (IsMoreOffer(index)) return moreOffer;
  const std::string& product = products_.at(static_cast<std::size_t>(index));
  // The id alone decides the kind: "lumicoin650" and "freecoin" are small, and a bundle must not
  // have "coin" in its id.
  return product.find("coin") == std::string::npos ? storeItemTemplate_Big : storeItemTemplate_Small;
}

// A pack that stands alone in the last row is as wide as the page.
Vec2 StoreList::SizeOf(int index) const {
  constexpr int inARow = 3;
  const Vec2 size = PatternOf(index)->GetRect().Size();
  // Only the last product can be widened. Seven packs leave 6 before the last, and 6 % 3 = 0 makes
  // it wide; with six there are 5 before it, 5 % 3 = 2, and it keeps its size.
  if (PatternOf(index) != storeItemTemplate_Small || index + 1 < std::ssize(products_)) return size;
  int packsBefore = 0;
  while (packsBefore < index && PatternOf(index - packsBefore - 1) == storeItemTemplate_Small) ++packsBefore;
  return packsBefore % inARow == 0 ? Vec2{storeItemTemplate_Big->GetRect().Size().x, size.y} : size;
}

Ref<SceneObject> StoreList::GetRow(int index) {
  if (IsMoreOffer(index)) return moreOffer;
  const SceneObject& pattern = *PatternOf(index);
  const Ref<SceneObject> row = ObjectPoolManager::Instance()->GetObject(pattern.name, tableView->content);
  // Before SetData, because a coin row chooses its layout by its size.
  row->GetRect().SetSize(SizeOf(index));
  const Ref<StoreItem> item = row->Get<StoreItem>();
  item->buyBtnCallback = [this](const std::string& shopItemId) { Buy(shopItemId); };
  item->SetData(products_[static_cast<std::size_t>(index)]);
  return row;
}

// ---- buying ----

void StoreList::Buy(const std::string& shopItemId) {
  shopItemId == StoreShelf::freeCoins ? CoEarnCoins() : CoBuy(shopItemId);
}

// The id is taken by value, since the row that passed it may be refilled while the purchase is
// waiting.
Routine StoreList::CoBuy(std::string shopItemId) {
  // Read before the wait, as the view may change during it.
  const bool isPage = view_ == View::Page;
  const auto bought = [self = Ref(this)] {
    if (self) self->Refresh();  // some things are sold once
  };
  Goods goods = co_await Sell(offer_, isPage ? "ShopMain" : "StorePopup", shopItemId, "Banner", bought);
  // Over other screens only coins and lives have a counter to fly to.
  if (!isPage)
    std::erase_if(goods,
                  [](const auto& item) { return item.first != Item::Coins && item.first != Item::UnlimitedLives; });
  // Nothing bought, or nothing that can fly here; the question about saving is skipped too.
  if (goods.empty()) co_return;
  co_await Asked(RewardAnimationQuestion{.rewards = FlyingHome(goods)});
  if (SaveYourProgressQuestion::IsDue()) Ask(SaveYourProgressQuestion{});
}

Routine StoreList::CoEarnCoins() {
  co_await Asked(FreeCoinQuestion{});
  // Until the day's limit is reached the free coins stay on the shelf, so the list would not
  // change.
  if (RewardAd::GetDailyFreeCoinCount() >= RewardAd::freeCoinsADay) Refresh();
}
