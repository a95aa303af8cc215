/*
 * Shows a letter with its goods and, if the letter has something to take, waits for that to finish
 * before it closes by way of OnClickLater. Pictures are borrowed from the object pool while the
 * letter is open and go back in OnPostExit.
 */
#include "presents/LetterPopup.h"

#include <fmt/format.h>

#include "engine/controls/ScrollView.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "rewards/RewardItemHandler.h"
#include "ui/screens/PressSound.h"
#include "utilities/ObjectPoolManager.h"
#include "wallet/ItemSpriteName.h"
#include "wallet/MercanScriptable.h"

static std::string NameOf(const std::string& id) {
  MercanScriptable& catalogue = MercanScriptable::Instance();
  if (const InventoryItem* item = catalogue.GetInventoryItemByID(id)) return item->name;
  // Looks among the shop's products only when no inventory item has the id; an id unknown to both
  // is shown as it is.
  const ShopItem* product = catalogue.GetShopItemByID(id);
  return product ? product->name : id;
}

void LetterPopup::OnOpen(const LetterQuestion& letter) {
  letter_ = letter;
  // Lets go of the task of a former letter, as the popup can be opened again.
  taking_.reset();
  title->SetText(letter.title);
  words->SetText(letter.words);
  words->Object().SetActive(!letter.words.empty());
  ShowGoods(letter.goods);
  ok->SetActive(true);
  waiting->SetActive(false);
  mail->Play("arrive");
}

// What has no picture is named.
void LetterPopup::ShowGoods(const Goods& all) {
  std::string named;
  for (const auto& [id, count] : all) {
    if (ItemSpriteName::GetItemName(id).empty()) {
      // One line for each of the goods, its name followed by " x 3" for a count of 3; the line
      // break goes before all but the first.
      named += fmt::format("{}{} x {}", named.empty() ? "" : "\n", NameOf(id), count);
      continue;
    }
    const auto picture = ObjectPoolManager::Instance()->GetObject<RewardItemHandler>("RewardItem", goods);
    // Remembered so that OnPostExit can give back exactly what was borrowed.
    pictures_.push_back(&picture->Object());
    picture->SetItemIcon(id, count);
  }
  others->SetText(named);
  others->Object().SetActive(!named.empty());
  goods->SetActive(!pictures_.empty());
}

void LetterPopup::OnPostExit() {
  // The list is emptied before the loop begins, so no picture can be returned twice and the next
  // letter starts with none.
  for (const Ref<SceneObject>& picture : std::exchange(pictures_, {}))
    ObjectPoolManager::Instance()->ReturnObject(picture);
}

Routine LetterPopup::OnClickOk() {
  if (letter_.take) {
    // With the button hidden, it cannot be pressed for a second take() while the first one runs.
    ok->SetActive(false);
    waiting->SetActive(true);
    taking_ = std::make_shared<Task<::Answer>>(letter_.take());
    // The condition holds a share in the task of its own, so the task outlives a reset of taking_
    // while this still waits.
    co_await Until([taking = taking_] { return taking->IsDone(); });
  }
  OnClickLater();
}

void LetterPopup::OnBackButton(bool&) {
  const PressSound sound;
  OnClickLater();
}
