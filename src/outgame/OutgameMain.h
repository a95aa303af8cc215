#pragma once

#include "engine/controls/Pointer.h"
#include "outgame/OutgameEnterParams.h"
#include "outgame/OutgamePageBase.h"
#include "ui/screens/Question.h"

class FoldingMenu;
class TSNToggle;
namespace engine {
class Image;
}

// The screen between levels. Its pages lie side by side and follow the finger; a bar of tabs stands below them. It
// stands at the bottom of its scene, and asks before the game ends.
class OutgameMain : public Screen<OutgameEnterParams>, public engine::IDrag {
 public:
  // The one that is open, or nothing.
  static Ref<OutgameMain> Current();

  // ---- pages ----

  // Beyond the ends lies the last one.
  void GoTo(int targetIndex, bool withAnim);
  void GoTo(OutgamePageType page, bool withAnim) { GoTo(static_cast<int>(page), withAnim); }
  int ActivatePageIndex() const { return activatePageIdx_; }
  bool HasMenuOut() const;
  // The first of a class, or nothing.
  template <class T>
  Ref<T> GetPage() const {
    for (const Ref<OutgamePageBase>& page : pages)
      if (const Ref<T> found = page->Get<T>()) return found;
    return {};
  }

  // ---- what other screens look for here ----

  // For rewards that have no counter.
  Ref<SceneObject> GetIngameRewardItemTarget() const;
  // Into the album of friends.
  Ref<SceneObject> CollectionBtn() const { return rightBtn; }
  void SetCollectionNewBadge();

  // ---- the champions league: the lobby in other clothes ----

  void SwitchToChampionsLeagueMode(std::function<void()> finCallback = {});
  void SwitchToNormalMode(bool withoutAnim);

  // ---- controls ----

  void OnClickBottomMenu(int toggleIdx);
  // From the menu, which folds.
  void OnClickEpisode();
  void OnClickLeaderboard();
  void OnClickSetting();
  void OnClickLives();
  void OnBeginDrag(const engine::PointerEvent& event) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnEndDrag(const engine::PointerEvent& event) override;
  void OnBackButton(bool& offPrevUI) override;
  void OnPostExit() override;
  void LateFrameTick() override;

 private:
  void CreateImpl() override;
  void OnOpen(const OutgameEnterParams& params) override;
  Routine CoFirstUpdate();
  Routine CoPrepareDrawings();
  void DressForLeague();

  const Ref<OutgamePageBase>& Page(OutgamePageType type) const;
  const Ref<OutgamePageBase>& Lobby() const { return Page(OutgamePageType::Lobby); }
  float Width() const;
  void LayOutPages();
  void MoveRow(float x);

  float percentThreshold = 0.2f;  // of the width, for a drag to turn the page
  float animDuration = 0.2f;
  int activatePageIdx_ = static_cast<int>(OutgamePageType::Lobby);
  int pointerId_ = -1;
  float laidOutWidth_ = 0;
  Tween slide_;

  // Parts of the template.
  std::vector<Ref<OutgamePageBase>> pages;
  std::vector<Ref<TSNToggle>> toggles;
  std::vector<Ref<SceneObject>> tabIcons;
  Ref<SceneObject> content, bottomMenuBar, pageIndicator, rightTopMenus;
  Ref<engine::Image> lobbyIcon;
  Ref<SceneObject> rightBtn, mailBtn, collectionNewBadge;
  Ref<FoldingMenu> menu;
  Ref<SceneObject> episodeBtn;  // not in the league

  BOOST_DESCRIBE_CLASS(OutgameMain, (UIBase),
                       (OnClickBottomMenu, OnClickEpisode, OnClickLeaderboard, OnClickSetting, OnClickLives), (),
                       (percentThreshold, animDuration, pages, toggles, tabIcons, content, bottomMenuBar, pageIndicator,
                        rightTopMenus, lobbyIcon, rightBtn, mailBtn, collectionNewBadge, menu, episodeBtn))
};
