#pragma once

#include <optional>

#include "ui/screens/Question.h"
#include "wallet/Goods.h"

class CountdownText;
namespace engine {
class Text;
}

// Pieces of the star rush for screens other than the lobby's.

// Its entry: whether one can be joined, runs, or waits with its prize. The host decides what opens.
class RushButton : public Component {
 public:
  enum class State { None, Joinable, InProgress, Claim };
  State CurrentState() const { return state_; }

  Event<> ShowRushJoinPopup, ShowRushPopup;

  void Created() override;
  void Enabled() override { CoAwaitEnd(); }
  void OnClickButton();

 private:
  void Refresh();
  Routine CoAwaitEnd();

  State state_ = State::None;

  Ref<SceneObject> button, timerRoot, greenLabel;
  Ref<engine::Text> greenLabelText, place;
  Ref<CountdownText> timeLeft;
  BOOST_DESCRIBE_CLASS(RushButton, (), (OnClickButton), (),
                       (button, timerRoot, greenLabel, greenLabelText, place, timeLeft))
};

// A line of a prize: so many of an item, or minutes for which it is free.
struct RewardInfo {
  enum class RewardType : int { COUNT, TIME };
  RewardType type = RewardType::COUNT;
  std::string itemId;
  int count = 0;

  // With its picture: "<sprite=icon_Life_infinite> 30m".
  std::string Words() const;
  static std::vector<RewardInfo> Of(const Goods& goods);
};

// What the player has won in a rush that is over. A tap takes it.
class RushGainRewardPopupCore : public Component {
 public:
  // What was paid, for the host to let fly; nothing while the server does not answer, and then another tap may try.
  Event<const std::optional<Goods>&> OnClickTap;

  void Setup();
  Routine OnClick();

 private:
  bool isTaking_ = false;

  Ref<engine::Text> place, prize;
  BOOST_DESCRIBE_CLASS(RushGainRewardPopupCore, (), (OnClick), (), (place, prize))
};

// Says that a rush goes on. It has no row in the table of screens; a game that wants it adds one.
struct StarRushAlertQuestion {
  const char* screen = "StarRushAlertPopup";
};
class StarRushAlertPopup : public Screen<StarRushAlertQuestion> {
  BOOST_DESCRIBE_CLASS(StarRushAlertPopup, (UIBase), (), (), ())
};
