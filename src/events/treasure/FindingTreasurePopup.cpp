/*
 * Shows the treasure map, unfolds newly found pieces and pays out the boxes on them. OnOpen starts
 * CoSetPieceUI, which lays out the pieces seen before, opens small boxes still waiting there, then
 * unfolds the new pieces one by one. shown_ counts the pieces on view and so decides when the map
 * is complete. isBusy_ holds off the buttons and the back button meanwhile. The big box waits for
 * its own button, or for the popup to be closed.
 */
#include "events/treasure/FindingTreasurePopup.h"

#include <fmt/format.h>

#include <algorithm>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "events/treasure/TreasureBoxes.h"
#include "events/treasure/service/TreasureHuntManager.h"
#include "foundation/ZDSoundHelper.h"
#include "presents/ChestQuestions.h"
#include "ui/screens/PressSound.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/Items.h"

// An index into the pieces, as are 0 and 8, where the small boxes lie.
static constexpr int bigBox = 4;

static TreasureHuntManager& Hunt() { return TreasureHuntManager::Instance(); }
static const TreasureHuntInfo::PieceInfo& Piece(int index) {
  return Hunt().info.pieceList.at(static_cast<std::size_t>(index));
}

// Boxes come last, the big one last of all.
static std::vector<int> ReArrangePieceIdx(std::vector<int> pieces) {
  // Found pieces 8, 4, 2, 0, 5 come out as 2, 5, 0, 8, 4: the sort is stable, so plain pieces keep
  // their order.
  const auto rank = [](int piece) { return piece == bigBox ? 3 : piece == 8 ? 2 : piece == 0 ? 1 : 0; };
  std::ranges::stable_sort(pieces, {}, rank);
  return pieces;
}

// Which pieces were seen before: "1/0/0/…".
static std::string GetPieceListToString() {
  std::string text;
  for (const TreasureHuntInfo::PieceInfo& piece : Hunt().info.pieceList)
    text += fmt::format("{}{}", text.empty() ? "" : "/", piece.opened > 0 ? 1 : 0);
  return text;
}

void FindingTreasurePopup::OnOpen(const TreasureHuntQuestion& question) {
  // The loops and Piece() below go up to pieceCount, so a shorter list is refused before anything
  // is shown.
  if (Hunt().info.pieceList.size() < TreasureHuntManager::pieceCount) throw std::runtime_error("there is no whole map");
  TreasureBoxes::NoteSeason();
  engine::Preferences::SetText("TreasureHunt_LastPoppedTime", std::to_string(Hunt().info.eventEndTime));
  AnalyticsHelper::LogEvent("HiddenTreasure_open", Hunt().info.seasonUId, question.referrer, GetPieceListToString());
  CoSetPieceUI();
}

// What unfolded here counts as found until the server is asked for the map again.
void FindingTreasurePopup::OnPreExit() {
  StopRoutines();
  if (hasUnfolded_) Hunt().RequestGetTreasureHuntState().Forget();
}

// ---- the map ----

Routine FindingTreasurePopup::CoSetPieceUI() {
  std::vector<int> found, leftShut;
  shown_ = 0;
  hasUnfolded_ = false;
  SetBusy(true);
  SetSubTitle(0);
  // An `opened` above 0 means seen before, and exactly 0 means found but not yet unfolded. With
  // any other value the piece just stays hidden.
  for (int i = 0; i < TreasureHuntManager::pieceCount; ++i) {
    const TreasureHuntInfo::PieceInfo& piece = Piece(i);
    const bool isShown = piece.opened > 0;
    onPieces.at(static_cast<std::size_t>(i))->SetActive(isShown);
    if (isShown) ++shown_;
    if (piece.opened == 0) found.push_back(i);
    // A small box can still wait on a piece that was seen before, for instance when its opening
    // failed. The big one is left out because it has its own button.
    if (isShown && i != bigBox && piece.HasWaitingBox()) leftShut.push_back(i);
    if (piece.treasureBox != TreasureBoxType::None) SetTreasureBox(i, piece.isRewarded);
  }
  RefreshRewardProgress(false);
  completeMap->Play(IsComplete() ? "shine" : "hidden");

  // Comes after the loop, so that the whole map is laid out before the first box makes the player
  // wait.
  for (const int piece : leftShut) co_await CoShowRewardPopup(piece);
  if (!found.empty()) co_await CoGetPieceAnimation(ReArrangePieceIdx(std::move(found)));
  if (!IsComplete() && !Hunt().IsEventRemainTime()) SetSubTitle(2);
  SetBusy(false);
}

void FindingTreasurePopup::SetBusy(bool isBusy) {
  isBusy_ = isBusy;
  cross->SetActive(!isBusy);
  btnOpen->SetActive(!isBusy && CanOpenBigBox());
  btnContinue->SetActive(!isBusy && !CanOpenBigBox());
  // Also runs when busy, but CoShowRewardPopup plays "rock" after it. When an opening has failed,
  // this sets the big box beckoning again.
  if (CanOpenBigBox()) treasureBigBox->Play("beckon");
}

bool FindingTreasurePopup::IsComplete() const { return shown_ >= TreasureHuntManager::pieceCount; }
bool FindingTreasurePopup::CanOpenBigBox() const { return IsComplete() && Piece(bigBox).HasWaitingBox(); }

const Ref<engine::Animator>& FindingTreasurePopup::BoxOn(int piece) const {
  // Any piece but the big one and 0 ends at the second small box, so ask only for pieces that have
  // a box.
  return piece == bigBox ? treasureBigBox : piece == 0 ? treasureSmallBox1 : treasureSmallBox2;
}

void FindingTreasurePopup::SetTreasureBox(int piece, bool isRewarded) {
  const char* state = isRewarded ? "opened" : "asleep";
  BoxOn(piece)->Play(state);
  if (piece != bigBox) return;
  progressTreasureBox->Play(state);
  if (isRewarded) SetSubTitle(1);
}

void FindingTreasurePopup::SetSubTitle(std::size_t index) {
  for (std::size_t i = 0; i < subtitles.size(); ++i) subtitles[i]->SetActive(i == index);
}

void FindingTreasurePopup::RefreshRewardProgress(bool isAnimated) {
  const float share = static_cast<float>(shown_) / TreasureHuntManager::pieceCount;
  const auto showEnd = [this] {
    progress->SetSprite(IsComplete() ? "bar_progress_findingTreasure_completed" : "bar_progress_findingTreasure");
    progressText->SetText(IsComplete() ? "Completed" : fmt::format("{}/{}", shown_, TreasureHuntManager::pieceCount));
  };
  if (isAnimated) {
    // The number changes at once, while the finished look and "Completed" wait until the bar has
    // filled.
    progressText->SetText(fmt::format("{}/{}", shown_, TreasureHuntManager::pieceCount));
    FillTo(progress, share, 1).OnComplete(showEnd);
  } else {
    progress->amount = share;
    showEnd();
  }
}

Routine FindingTreasurePopup::CoGetPieceAnimation(std::vector<int> found) {
  constexpr float delay = 0.5f, unfolding = 0.3f;
  // Set before the first wait, so that leaving midway still makes OnPreExit ask for the map.
  hasUnfolded_ = true;
  co_await Seconds(delay);
  for (const int piece : found) {
    const auto place = static_cast<std::size_t>(piece);
    onPiecesParticle.at(place)->Play();
    co_await Seconds(delay);
    ZDSoundHelper::Play("getPiece");
    onPieces.at(place)->SetActive(true);
    onPieces.at(place)->SetScale(0);
    ScaleTo(onPieces.at(place), 1, unfolding).Eased(Ease::OutBack);
    co_await Seconds(unfolding);
    ++shown_;
    RefreshRewardProgress(true);
    co_await Seconds(delay);
    // The next piece unfolds only when this box is done with. The big box is left to its button,
    // even though its piece comes last.
    if (piece != bigBox && Piece(piece).HasWaitingBox()) co_await CoShowRewardPopup(piece);
  }
  if (!IsComplete()) co_return;
  ZDSoundHelper::Play("treasureHuntComplete");
  stars->Play();
  // The wait lasts as long as "appear" plays; "shine" would cut it short otherwise.
  co_await Seconds(completeMap->Play("appear"));
  completeMap->Play("shine");
}

// ---- the boxes ----

// It shakes until the server has answered.
Routine FindingTreasurePopup::CoShowRewardPopup(int piece) {
  constexpr float shake = 1;
  SetBusy(true);
  // The request starts before the shaking, so both run side by side. The box shakes in whole
  // seconds and at least once: an answer after 1.3 seconds is taken up after 2.
  Task<Goods> opening = TreasureBoxes::Open(piece);
  do {
    BoxOn(piece)->Play("rock");
    ZDSoundHelper::Play("starchest_shake", 0.4f);
    co_await Seconds(shake);
  } while (!opening.IsDone());
  const Goods goods = co_await opening;
  if (goods.empty()) {
    // Read only after the answer. If the box now counts as rewarded, it is shown open; otherwise
    // it stays shut and can be tried again.
    const bool isOpened = Piece(piece).isRewarded;
    if (isOpened) SetTreasureBox(piece, true);
    MessageSystem::Instance()->ShowMessage(isOpened ? "This box was opened\non another device."
                                                    : "The box is stuck.\nTry again later!");
    co_return;
  }
  const ChestType type = piece == bigBox ? ChestType::TREASURE_FINAL : ChestType::TREASURE_BONUS;
  co_await Asked(ChestOpenQuestion{.type = type, .paid = goods});
  SetTreasureBox(piece, true);

  // Coins and unlimited lives keep the target that FlyingHome gave them; everything else flies to
  // the button at the bottom.
  std::vector<RewardAnimationData> rewards = FlyingHome(goods);
  for (RewardAnimationData& reward : rewards)
    if (reward.itemId != Item::Coins && reward.itemId != Item::UnlimitedLives) reward.to = bottomButtonNode;
  co_await Asked(RewardAnimationQuestion{.rewards = std::move(rewards)});
}

Routine FindingTreasurePopup::OnClickOpen() {
  if (isBusy_) co_return;
  co_await CoShowRewardPopup(bigBox);
  // CoShowRewardPopup sets busy and never clears it, so whoever calls it must. CoSetPieceUI does
  // so at its end, and OnClosePopup closes instead.
  SetBusy(false);
}

// Nobody leaves the big box behind.
Routine FindingTreasurePopup::OnClosePopup() {
  if (isBusy_) co_return;
  // Waits for the box and its rewards before closing, and closes too if nothing was paid.
  if (CanOpenBigBox()) co_await CoShowRewardPopup(bigBox);
  Close();
}

void FindingTreasurePopup::OnBackButton(bool&) {
  // OnClosePopup checks this as well; here it comes first so that no PressSound is made for a
  // press that does nothing.
  if (isBusy_) return;
  const PressSound sound;
  OnClosePopup();
}
