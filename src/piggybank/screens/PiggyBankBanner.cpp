/*
 * Redraws the banner from the piggy bank's present state at each ForceRefresh, and opens the popup
 * on a click, naming the banner as the referrer.
 */
#include "piggybank/screens/PiggyBankBanner.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "outgame/OpenAndCollect.h"
#include "piggybank/PiggyBankEventSystem.h"
#include "store/OfferQuestions.h"
#include "wallet/AmountText.h"

// Used both to ask whether the offer is on and to open it, so the banner stands for the very popup
// that it opens.
static constexpr const char* screen = "PiggyBankPopup";

void PiggyBankBanner::ForceRefresh() {
  const bool isFull = PiggyBankEventSystem::IsFull();
  Show(IsOffered(screen, PiggyBankEventSystem::IsOpenEvent()));
  SetPlate(isFull);
  piggy->SetSprite(PiggyBankEventSystem::GetPiggyBankSprite());
  coinText->SetText(isFull ? "Full!" : CountText(PiggyBankEventSystem::GetCurrentPiggyBankCoin()));
}

void PiggyBankBanner::OnClickBanner() {
  OpenAndCollect(OfferQuestion{.screen = screen, .referrer = "Banner"}).Forget();
}
