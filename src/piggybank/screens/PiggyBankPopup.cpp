/*
 * Shows one of three buttons, fills in the bank's figures and sells its coins on request. OnOpen
 * keeps the referrer first, because SetButton hands it to the offer and the sale uses it again
 * later.
 */
#include "piggybank/screens/PiggyBankPopup.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "piggybank/PiggyBankEventSystem.h"
#include "store/Sale.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/AmountText.h"

using Bank = PiggyBankEventSystem;
using Log = LogHelperDataSource;

static constexpr const char* shopItemId = "piggybank";

void PiggyBankPopup::OnOpen(const OfferQuestion& question) {
  referrer_ = question.referrer;
  SetButton();
  SetPiggyBankInfo();
}

void PiggyBankPopup::SetButton() {
  // Read before SetFirstEvent changes the answer below. The first opening thus shows only the OK
  // button, and even a full bank is not for sale until the next one.
  const bool isIntroduced = !Bank::IsFirstOpen();
  const bool isForSale = isIntroduced && Bank::GetCurrentPiggyBankCoin() >= Bank::BuyableCoin;
  buttonOK->SetActive(!isIntroduced);
  buttonDisabled->SetActive(isIntroduced && !isForSale);
  buttonBuy->SetActive(isForSale);
  if (!isIntroduced) Bank::SetFirstEvent();
  if (isForSale) offer_.Begin(Log::ChanceZone::Iap_PiggyBank, Offer::TypeOf(referrer_), shopItemId);
}

void PiggyBankPopup::SetPiggyBankInfo() {
  const int coins = Bank::GetCurrentPiggyBankCoin();
  // Marked on showing, not on buying, so a player who closes the popup is not called back for the
  // same threshold.
  Bank::MarkSteps();
  piggyBankIcon->SetSprite(Bank::GetPiggyBankSprite());
  buyable->SetSprite(Bank::GetBuyableSprite());
  description->SetText(Bank::GetDescription());
  piggyBankCoin->SetText(CountText(coins));
  clearPaper->SetActive(Bank::IsFull());
  progressArea->SetActive(!Bank::IsFull());
  // Without the cast, whole-number division would give 0 until the bank is full; 600 coins give
  // 0.5.
  progressbar->amount = static_cast<float>(coins) / Bank::FullCoin;
}

Routine PiggyBankPopup::OnClickPiggyBankOpen() {
  const Goods coins = co_await Sell(offer_, Key, shopItemId, referrer_);
  // With no goods the popup stays open and the button can be tried again.
  if (!coins.empty()) Close(FlyingHome(coins));
}

void PiggyBankPopup::OnClickFail() { MessageSystem::Instance()->ShowMessage(Message::CollectCoins); }

void PiggyBankPopup::OnClickInfo() { Ask(PiggyBankInfoQuestion{}); }
