#pragma once

#include <boost/describe.hpp>

#include "foundation/TSNBehaviour.h"

class ColorContainer;
class CountdownText;
class EventSign;
class LiveEvent;
namespace engine {
class Image;
class Text;
}  // namespace engine

// A row of the events page: the event's sign, what it is about, and a button that opens it.
class EventsListItem : public TSNBehaviour {
 public:
  // Of this event, for as long as the row stands.
  void Tell(LiveEvent& event);

  // The page came into view, or left it.
  void OnEnter();
  void OnExit();

  // Comes or goes with its event, as it stands now. False for a row that is not there.
  bool Refresh();
  // Something can be taken.
  bool IsFull() const { return isFull_; }

  void OnClickOpen();

 private:
  LiveEvent* event_ = nullptr;
  Ref<EventSign> sign_;
  bool isFull_ = false;

  Ref<engine::Image> bg, descriptionBg, openButton;
  Ref<engine::Text> titleText, descriptionText, openText;
  Ref<ColorContainer> colorContainer;  // the title's while it goes on and once it is full, then the description's
  Ref<CountdownText> timerText;
  Ref<SceneObject> signPlace, taken;
  BOOST_DESCRIBE_CLASS(EventsListItem, (), (OnClickOpen), (),
                       (bg, descriptionBg, openButton, titleText, descriptionText, openText, colorContainer, timerText,
                        signPlace, taken))
};
