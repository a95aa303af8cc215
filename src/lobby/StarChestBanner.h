#pragma once

#include <optional>

#include "outgame/PlateBanner.h"

struct InventoryItem;
namespace engine {
class Image;
class Text;
}  // namespace engine

// The chest that stars fill. It gives under each one that lands, and can be opened when it is full.
class StarChestBanner : public PlateBanner, public IMoveDestination {
 public:
  void OnLobbyEnter() override;
  void OnLobbyExit() override;
  void ForceRefresh() override { Draw(); }
  bool HasPresent() const override;

  // The wallet has more stars than these, but they still fly. It stays so until ShowAll.
  void ManualStarCountUpdate(int count);
  void ShowAll();

  Vec3 GetPosition() const override { return Object().WorldPosition(); }
  // With the count that the chest shows from now on.
  Routine CoShowArriveEffect(int updateStarCount) override;

  Routine OnClickBanner();

 private:
  void OnWalletItemChanged(const InventoryItem& item, int count);
  int ShownCount() const;
  void Draw();

  std::optional<int> landed_;

  Ref<engine::Text> starCount;
  Ref<engine::Image> process;
  BOOST_DESCRIBE_CLASS(StarChestBanner, (PlateBanner), (OnClickBanner), (), (starCount, process))
};
