#pragma once

#include <array>

#include "store/OfferQuestions.h"
#include "ui/screens/Question.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// Sells three pieces of one tool or booster for coins.
class ItemStorePopup : public Screen<ItemStoreQuestion> {
 public:
  void OnClickItem();

 private:
  struct Tool;
  static const std::array<Tool, 7> tools;

  void OnOpen(const ItemStoreQuestion& question) override;

  const Tool* tool_ = nullptr;

  Ref<engine::Text> title, desc, price;
  Ref<engine::Image> icon;
  BOOST_DESCRIBE_CLASS(ItemStorePopup, (UIBase), (OnClickItem), (), (title, desc, price, icon))
};
