#pragma once

#include "gamelog/Offer.h"
#include "store/OfferQuestions.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// Shows the piggy bank, and sells its coins once there are enough. The first time it only introduces itself.
class PiggyBankPopup : public OfferScreen<OfferQuestion> {
 public:
  Routine OnClickPiggyBankOpen();
  void OnClickFail();
  void OnClickInfo();

 private:
  void OnOpen(const OfferQuestion& question) override;
  void SetButton();
  void SetPiggyBankInfo();

  std::string referrer_;

  Ref<SceneObject> buttonBuy, buttonDisabled, buttonOK, clearPaper, progressArea;
  Ref<engine::Image> piggyBankIcon, progressbar, buyable;
  Ref<engine::Text> piggyBankCoin, description;
  BOOST_DESCRIBE_CLASS(PiggyBankPopup, (UIBase), (OnClickPiggyBankOpen, OnClickFail, OnClickInfo), (),
                       (buttonBuy, buttonDisabled, buttonOK, clearPaper, progressArea, piggyBankIcon, progressbar,
                        buyable, piggyBankCoin, description))
};

// How the piggy bank works.
struct PiggyBankInfoQuestion {
  const char* screen = "PiggyBankInfoPopup";
};
