#pragma once

#include "calendar/CalendarQuestion.h"
#include "gamelog/Offer.h"

class DailyCalendarItem;
namespace engine {
class Text;
}

// The seven days of the calendar. Whoever stayed away too long goes on for a video, or starts over. Otherwise every way
// out leads through the chest of the day.
class LumisCalendarPopup : public OfferScreen<CalendarQuestion> {
 public:
  void OnBackButton(bool& offPrevUI) override;

  void OnClickGet();
  void OnClickClose() { OnClickGet(); }
  void OnClickResetDay1();
  Routine OnClickGoOnRewardAD();

 private:
  void OnOpen(const CalendarQuestion& question) override;
  void DrawDays();
  void ActiveButton();
  void DeActiveButton();
  Routine CoGainDailyReward();

  bool isBroken_ = false, isBusy_ = false;

  std::vector<Ref<DailyCalendarItem>> rewardItems;
  Ref<SceneObject> openButton, closeButton, resetButton, goButton;
  Ref<engine::Text> words, goText;
  BOOST_DESCRIBE_CLASS(LumisCalendarPopup, (UIBase), (OnClickGet, OnClickClose, OnClickResetDay1, OnClickGoOnRewardAD),
                       (), (rewardItems, openButton, closeButton, resetButton, goButton, words, goText))
};
