#include "piggybank/screens/PiggyBankBanner.h"

#include "engine/data/Text.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "outgame/OpenAndCollect.h"
#include "piggybank/PiggyBankEventSystem.h"
#include "store/OfferQuestions.h"

static constexpr const char* screen = "PiggyBankPopup";

void PiggyBankBanner::ForceRefresh() {
  const bool isFull = PiggyBankEventSystem::IsFull();
  Show(IsOffered(screen, PiggyBankEventSystem::IsOpenEvent()));
  SetPlate(isFull);
  piggy->SetSprite(PiggyBankEventSystem::GetPiggyBankSprite());
  const std::int64_t coins = PiggyBankEventSystem::GetCurrentPiggyBankCoin();
  coinText->SetText(isFull ? "Full!" : engine::NumberText(coins, "#,##0"));
}

void PiggyBankBanner::OnClickBanner() {
  OpenAndCollect(OfferQuestion{.screen = screen, .referrer = "Banner"}).Forget();
}
