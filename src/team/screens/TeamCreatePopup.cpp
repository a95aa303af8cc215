/*
 * Founds a team from the filled form: the input is checked first, then the coins, and only then is
 * the team created. Each early way out leaves the popup open.
 */
#include "team/screens/TeamCreatePopup.h"

#include "engine/draw/Text.h"
#include "outgame/StoreQuestions.h"
#include "team/screens/TeamForm.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

static constexpr int firstBadges = 44;  // of which a new form shows one

void TeamCreatePopup::OnOpen(const TeamCreateQuestion&) {
  for (const Ref<engine::Text>& price : prices) price->SetText(std::to_string(TeamActs::createPrice));
  // Only the first opening fills the form; later ones find the player's input as he left it.
  if (std::exchange(isFilled_, true)) return;
  form->Show({.badge = World::Current().random.Range(1, firstBadges + 1)});
}

void TeamCreatePopup::OnNameChecked(bool isName) {
  createButton->SetActive(isName);
  disableButton->SetActive(!isName);
}

void TeamCreatePopup::OnClickDisableButton() { MessageSystem::Instance()->ShowMessage(Message::TeamNameIsTooShort); }

Routine TeamCreatePopup::OnClickCreate() {
  const TeamActs::Form filled = form->Read();
  if (!TeamActs::MayCreate(filled)) co_return;
  if (Wallet::GetItemCount(Item::Coins) < TeamActs::createPrice) co_return Ask(StoreQuestion{});
  if (!co_await TeamActs::Create(filled, createButton)) co_return;
  // Cleared only after success, so the next opening draws a new badge and empty words.
  isFilled_ = false;
  Close();
}
