#pragma once

#include <boost/describe.hpp>

#include "foundation/TSNBehaviour.h"

struct OutgameEnterParams;

// The pages between levels, from left to right. Their numbers are those of their tabs.
enum class OutgamePageType : int { Store, Events, Lobby, Team, Collection };
BOOST_DESCRIBE_ENUM(OutgamePageType, Store, Events, Lobby, Team, Collection)

// One of the pages that lie side by side. It is entered while any of it can be seen, and switched off otherwise.
class OutgamePageBase : public TSNBehaviour {
 public:
  virtual void OnEnter() {}
  virtual void OnExit() {}
  // The row has come to rest on this page.
  virtual void OnGoTo() {}
  bool IsEntered() const { return isEntered_; }

  // ---- what the row of pages asks of the lobby, which it does not know ----

  // With which the player comes, before the page is entered.
  virtual void SetParam(const OutgameEnterParams&) {}
  virtual void Refresh(bool /*needBannerRefresh*/) {}
  virtual void HideBannerAndPlayButton() {}
  virtual void ShowBannerAndPlayButton() {}
  // Where rewards fly that have no counter.
  virtual Ref<SceneObject> GetRewardTarget() const { return {}; }

  // ---- for the row of pages ----

  // Enters or leaves, by the places of the row and of its window.
  void OnDrag(float rowX, float windowWidth);
  void OnOutgameExit();

 private:
  bool isEntered_ = false;
  Ref<SceneObject> canvas;  // all that is seen of the page
  BOOST_DESCRIBE_CLASS(OutgamePageBase, (), (), (), (canvas))
};
