#pragma once

#include <boost/describe.hpp>

#include "foundation/TSNBehaviour.h"
#include "gamelog/Offer.h"
#include "store/StoreShelf.h"
#include "wallet/Goods.h"

class StoreItem;
struct ShopItem;
class TableView;

// What the store sells, in a list that stands on its page and in its popup: bundles in full width, coins three in a
// row. Whatever is bought here flies home.
class StoreList : public TSNBehaviour {
 public:
  // The player comes, and leaves: one chance to sell.
  void Open(StoreShelf::View view);
  void Close();

  void OnClickMoreOffer();

 private:
  void CreateImpl() override;
  void Refresh();
  void OnLateDelivery(const ShopItem& product, const Goods& goods);
  bool IsMoreOffer(int index) const { return index == static_cast<int>(products_.size()); }
  const Ref<SceneObject>& PatternOf(int index) const;
  Vec2 SizeOf(int index) const;
  Ref<SceneObject> GetRow(int index);

  void Buy(const std::string& shopItemId);
  Routine CoBuy(std::string shopItemId);
  Routine CoEarnCoins();

  StoreShelf::View view_{};
  std::vector<std::string> products_;
  Offer offer_;

  Ref<TableView> tableView;
  Ref<SceneObject> storeItemTemplate_Big, storeItemTemplate_Small, moreOffer, patterns;
  BOOST_DESCRIBE_CLASS(StoreList, (), (OnClickMoreOffer), (),
                       (tableView, storeItemTemplate_Big, storeItemTemplate_Small, moreOffer, patterns))
};
