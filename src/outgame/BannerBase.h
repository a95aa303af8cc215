#pragma once

#include <boost/describe.hpp>

#include "foundation/TSNBehaviour.h"

// A small sign in the lobby, or in a row of the events page, that stands for one event or offer. It decides by itself
// whether it is shown, draws how the event stands, and opens it.
class BannerBase : public TSNBehaviour {
 public:
  // Whether a sign stands in the lobby, or a row on the events page: its event or offer is there, and the game has the
  // screen that it opens.
  static bool IsOffered(const char* screen, bool isThere);

  // The lobby came into view: the banner listens to its event and draws itself. Then it left the view.
  virtual void OnLobbyEnter() { ForceRefresh(); }
  virtual void OnLobbyExit() { Object().SetActive(false); }
  // The same for a banner that stands in a row of the events page.
  virtual void OnEventsEnter() { OnLobbyEnter(); }
  virtual void OnEventsExit() { OnLobbyExit(); }
  // Draws itself anew, and comes or goes. The lobby asks for it whenever a screen above it has closed.
  virtual void ForceRefresh() {}
  // Shows what the last level brought to the event, if anything. So many other signs have begun already.
  virtual Routine CoCollect(int /*begunBefore*/) { return {}; }

 protected:
  // One that comes fades in. The lobby ends that at once for those that it opens with.
  void Show(bool isShown);
  // It gives a little under what lands on it.
  Routine CoGive();

 private:
  BOOST_DESCRIBE_CLASS(BannerBase, (), (), (), ())
};

// Something that stars and rewards can fly to.
class IMoveDestination {
 public:
  virtual Vec3 GetPosition() const = 0;  // in the world
  // One has landed; `data` is what it brings.
  virtual Routine CoShowArriveEffect(int data) = 0;

 protected:
  virtual ~IMoveDestination() = default;
};
