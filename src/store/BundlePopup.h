#pragma once

#include "engine/data/Date.h"
#include "gamelog/Offer.h"
#include "store/OfferQuestions.h"

class BundleView;
class CountdownText;
namespace engine {
class Text;
}

// Sells one bundle. Which one, and in what manner, is a row of a table under the screen's name.
class BundlePopup : public OfferScreen<OfferQuestion> {
 public:
  // An episode's end offers its bundle for some hours.
  static engine::TimeSpan EpisodeMasterLeft();

  void OnPreExit() override;
  void OnBackButton(bool& offPrevUI) override;

  Routine OnClickBuy();
  void OnClickNo() { Close(); }

 private:
  struct Kind;
  static const std::vector<Kind> kinds;

  void OnOpen(const OfferQuestion& question) override;
  void Report(const char* step) const;

  const Kind* kind_ = nullptr;
  std::string referrer_;
  bool isBought_ = false;

  Ref<engine::Text> title;
  Ref<CountdownText> remainTimeText;
  Ref<SceneObject> timeLeft;
  Ref<BundleView> bundle;
  BOOST_DESCRIBE_CLASS(BundlePopup, (UIBase), (OnClickBuy, OnClickNo), (), (title, remainTimeText, timeLeft, bundle))
};
