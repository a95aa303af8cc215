#pragma once

#include <boost/describe.hpp>

#include "foundation/TSNBehaviour.h"

class BannerBase;
struct EventRow;
namespace engine {
class Image;
class Text;
}  // namespace engine

// A row of the events page: the event's sign, what it is about, and a button that opens it.
class EventsListItem : public TSNBehaviour {
 public:
  bool IsEventRunning() const;
  bool IsRewardable() const;
  void UpdateUI(bool isRewardable);

  // The page came into view, or left it.
  void OnEnter();
  void OnExit();

  void OnClickOpen();

 private:
  void CreateImpl() override;
  Routine CoCountDown();

  const EventRow* row_ = nullptr;
  Ref<BannerBase> sign_;  // nothing for an event that has none of its own yet
  Routine countdown_;

  Ref<engine::Image> bg, descriptionBg, openButton;
  Ref<engine::Text> titleText, descriptionText, timerText;
  BOOST_DESCRIBE_CLASS(EventsListItem, (), (OnClickOpen), (),
                       (bg, descriptionBg, openButton, titleText, descriptionText, timerText))
};
