#pragma once

#include "events/league/ChampionsLeagueQuestions.h"
#include "ui/screens/Question.h"

namespace engine {
class Text;
}

// The champions league speaks: a season has begun, or what one has to do for it.
class ChampionsLeagueNoticePopup : public Screen<ChampionsLeagueNoticeQuestion> {
 public:
  void OnClickInfo() { Ask(ChampionsLeagueInfoQuestion{}); }

 private:
  void OnOpen(const ChampionsLeagueNoticeQuestion& question) override;

  Ref<engine::Text> contentText;
  BOOST_DESCRIBE_CLASS(ChampionsLeagueNoticePopup, (UIBase), (OnClickInfo), (), (contentText))
};

// How the league goes.
class DuvudezozEziredOvurPopup : public Screen<ChampionsLeagueInfoQuestion> {
 public:
  void OnBackButton(bool&) override {}  // it wants to be read
  void OnClickClose() { Close(); }

 private:
  BOOST_DESCRIBE_CLASS(DuvudezozEziredOvurPopup, (UIBase), (OnClickClose), (), ())
};
