/*
 * Opens the waiting letters one after another and shows what they paid. ShowAll first lets goods
 * fly that arrived late, then hands each letter from TakeNext to Show, which asks through the
 * popup and deals with its answer. When a popup closes before its payment is through,
 * LandOnceTaken puts the goods into landed_, where the next ShowAll finds them.
 */
#include "presents/Letters.h"

#include <algorithm>
#include <utility>

#include "account/VantorHelper.h"
#include "presents/LetterPopup.h"
#include "rewards/RewardAnimation.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/ItemSpriteName.h"
#include "wallet/Items.h"

void Letters::Start() {
  VantorHelper::OnAccountChanged().Add([] { Instance() = {}; });
}

Letter Letters::TakeNext() {
  // Pairs compare from the left and false comes before true, so letters without goods go first.
  // Among equals min_element picks the one handed in earliest.
  const auto rank = [](const Letter& letter) { return std::pair(!letter.goods.empty(), letter.from); };
  const auto next = std::ranges::min_element(waiting_, {}, rank);
  Letter letter = std::move(*next);
  waiting_.erase(next);
  return letter;
}

// Holds the task by value, so it lives on in this coroutine after Show has returned.
static Task<> LandOnceTaken(Task<Answer> taking) { Letters::Instance().Land((co_await taking).goods); }

// What has no picture is counted all the same.
static Task<> Fly(Goods goods) {
  std::erase_if(goods, [](const auto& item) { return ItemSpriteName::GetItemName(item.first).empty(); });
  if (!goods.empty()) co_await Asked(RewardAnimationQuestion{.rewards = FlyingHome(goods)});
}

// Nothing but words, also where they speak of a button that comes with them: however the letter is closed, it was read.
static bool IsTakenByReading(const Letter& letter) {
  return std::ranges::all_of(letter.goods, [](const auto& item) { return item.first == Item::LogUpload; });
}

Task<> Letters::ShowAll() {
  // Emptied before the wait: what lands during the flight stays for the next visit.
  co_await Fly(std::exchange(landed_, {}));
  while (!waiting_.empty() && !SceneUIManager::Instance()->isSceneChanging) co_await Show(TakeNext());
}

Task<> Letters::Show(Letter letter) {
  LetterQuestion question{.title = letter.title, .words = letter.words, .goods = letter.goods};
  if (IsTakenByReading(letter)) {
    // Without words the goods stay in the question, or the letter would have nothing but its
    // title.
    if (!letter.words.empty()) question.goods.clear();
    co_await Asked(question);
    letter.take().Forget();
    co_return;
  }
  question.take = letter.take;
  const LetterQuestion::Answer taking = co_await Asked(question);
  if (!taking) co_return;
  if (!taking->IsDone()) {
    LandOnceTaken(std::move(*taking)).Forget();
    co_return;
  }
  const Answer answer = co_await *taking;
  if (!answer.goods.empty())
    co_await Fly(answer.goods);
  else if (answer.said == Said::Nothing)
    MessageSystem::Instance()->ShowMessage("There is no answer yet.\nYour present will come later!");
  else
    MessageSystem::Instance()->ShowMessage("This present was\nopened already.");
}
