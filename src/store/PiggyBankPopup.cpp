/*
 * Shows how full the piggy bank is and sells what it holds. SetButton picks the button and begins
 * the offer, and SetPiggyBankInfo fills in the rest. The bought amount does not come from the
 * answer of Sell but from a number kept in Bank, which the click clears before the sale and reads
 * after it.
 */
#include "store/PiggyBankPopup.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "gamelog/LogHelper.h"
#include "rewards/PiggyBankEventSystem.h"
#include "store/Sale.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/MercanScriptable.h"

using Bank = PiggyBankEventSystem;
using Log = LogHelperDataSource;

static constexpr const char* shopItemId = "piggybank";

void PiggyBankPopup::OnOpen(const OfferQuestion& question) {
  referrer_ = question.referrer;
  SetButton();
  SetPiggyBankInfo();
}

void PiggyBankPopup::SetButton() {
  // One button of three is active: OK at the first opening, the disabled one below BuyableCoin,
  // and the buy button from that amount on.
  const bool isIntroduced = !Bank::IsFirstOpen();
  const bool isForSale = isIntroduced && Bank::GetCurrentPiggyBankCoin() >= Bank::BuyableCoin;
  buttonOK->SetActive(!isIntroduced);
  buttonDisabled->SetActive(isIntroduced && !isForSale);
  buttonBuy->SetActive(isForSale);
  // The state was read above, before this call, so the first opening still shows its OK button.
  if (!isIntroduced) Bank::SetFirstEvent();
  // The offer begins only when it can be bought; the other two states begin none.
  if (isForSale) offer_.Begin(Log::ChanceZone::Iap_PiggyBank, Offer::TypeOf(referrer_), shopItemId);
}

void PiggyBankPopup::SetPiggyBankInfo() {
  const int coins = Bank::GetCurrentPiggyBankCoin();
  Bank::MarkSteps();
  piggyBankIcon->SetSprite(Bank::GetPiggyBankSprite());
  description->SetText(Bank::GetDescription());
  piggyBankCoin->SetText(std::to_string(coins));
  timeLeft->SetActive(Bank::RemainTime().ticks > 0);
  clearPaper->SetActive(Bank::IsFull());
  progressArea->SetActive(!Bank::IsFull());
  progressbar->amount = static_cast<float>(coins) / Bank::FullCoin;
}

static void LogCoins(const std::string& referrer, int coins) {
  // One id joins both entries, the purchase and the coins that it brought.
  const std::string transaction = LogHelper::GetTransactionId();
  const Log::Where where = referrer == "Popup" ? Log::Where::Popup : Log::Where::Banner;
  LogHelper::CustomMercanBuyLog(transaction, Log::Status::Buy, where, shopItemId, 1,
                                MercanScriptable::Instance().GetShopItemByID(shopItemId)->price);
  LogHelper::CustomMercanLog(transaction, Log::Status::Earn_iap, where, "lumicoin", static_cast<float>(coins));
}

Routine PiggyBankPopup::OnClickPiggyBankOpen() {
  // Removes what an earlier sale may have left, which would otherwise count as bought now.
  Bank::SetBuyCoin(0);
  co_await Sell(offer_, Key, shopItemId, referrer_, {}, true);
  const int coins = Bank::GetBuyCoin();
  // Still zero means that nothing was bought, so nothing is logged and the popup stays open.
  if (coins == 0) co_return;
  Bank::SetBuyCoin(0);
  LogCoins(referrer_, coins);
  Close({{.itemId = "lumicoin", .itemCount = coins}});
}

void PiggyBankPopup::OnClickFail() { MessageSystem::Instance()->ShowMessage(Message::CollectCoins); }

void PiggyBankPopup::OnClickInfo() { Ask(PiggyBankInfoQuestion{}); }
