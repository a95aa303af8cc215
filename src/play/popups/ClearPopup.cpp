/*
 * Celebrates a won level and lets the player leave once a new friend has been met. OnOpen puts
 * each part into its starting look, with the buttons at scale 0, and then starts routines that run
 * side by side for the score, the stars and, after the last level, the finale. CoAnimation brings
 * the stars first, then the finds, and the buttons at the end; only a new friend makes the buttons
 * wait for the finds. While newFriend_ holds a value, closing and opening the chest are both
 * refused.
 */
#include "play/popups/ClearPopup.h"

#include <fmt/format.h>

#include <array>

#include "account/SaveYourProgressQuestion.h"
#include "album/CollectionManager.h"
#include "album/screens/AlbumQuestions.h"
#include "album/screens/CollectionAnimationHandler.h"
#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Templates.h"
#include "foundation/ZDSoundHelper.h"
#include "outgame/OpenAndCollect.h"
#include "player/PlannerBuild.h"
#include "player/Root.h"
#include "presents/ChestQuestions.h"
#include "session/Course.h"
#include "ui/screens/BadgeManager.h"
#include "wallet/AmountText.h"

// Stages count from 0, so with 20 levels to an episode stage 19 belongs to episode 0 and stage 20
// to episode 1.
static int EpisodeOf(const Data::LevelData& level) { return level.stage / PlannerBuild::levelsPerEpisode; }

// All levels of its episode are won, and the chest waits.
static bool HasEpisodeChest(const Data::LevelData& level) {
  // EpisodePopup looks up the same badge path, so the two must change together.
  return Course::Current().keepsRecord &&
         BadgeManager::Instance().HasBadge(BadgeType::RedDot, fmt::format("level/episode/{}", EpisodeOf(level)));
}

// With some levels one more friend comes near. The first one is met in the album.
static std::optional<int> TakeNewFriend() {
  CollectionManager& album = CollectionManager::Instance();
  if (album.CollectionList().empty() || !album.At(0).isOpened) return {};
  // This asks the album to unlock and is more than a query, so OnOpen calls it once and keeps the
  // result.
  return album.UnlockNewCollection();
}

// Lumi, or one of the friends who are with her.
static int SomebodyWhoHasCome() {
  // Key 0 is in from the start, so the draw always has a candidate; the loop leaves it out so that
  // it does not count twice.
  std::vector<int> here{0};
  for (const Collection& one : CollectionManager::Instance().CollectionList())
    if (one.IsComplete() && one.key != 0) here.push_back(one.key);
  return here[static_cast<std::size_t>(World::Current().random.Range(0, static_cast<int>(here.size())))];
}

void ClearPopup::OnOpen(const ClearQuestion& question) {
  const Data::LevelData& level = Root::Data().currentLevel;
  levelNumber->SetText(fmt::format("Level {}", question.won.number));
  DressHard(bgOut, titleBG, goalHardLevel);
  ShowGoals(missions, level, [](PuzzleMission& view, std::size_t) { view.SetStatusChange(true); });
  for (std::size_t i = 0; i < stars.size(); ++i) {
    stars[i]->SetActive(static_cast<int>(i) < question.won.prevStar);
    stars[i]->SetScale(1);
  }
  const bool isLast = Course::Current().keepsRecord && question.won.number == PlannerBuild::LastLevelNumber();
  cheering->Object().SetActive(!isLast);
  cheering->Show(SomebodyWhoHasCome());
  finale->SetActive(isLast);
  if (isLast) CoFinale();
  ShowMissing(question.won);
  ShowFound(question.won.finds);
  // Has to be set before CoAnimation starts, which reads it to decide whether the buttons wait.
  newFriend_ = TakeNewFriend();
  ShowButtons(HasEpisodeChest(level));
  for (const Ref<SceneObject>& button : {btnNext, btnLater, episode}) button->SetScale(0);
  CoAnimation(question.won.prevStar, question.won.star);
  CoCountUp(question.won.score);
}

// A star that was missed, unless it was far away.
void ClearPopup::ShowMissing(const LevelWon& won) {
  const std::vector<int>& stars = Root::Data().currentLevel.starCondition;
  // The list counts from 0, so the number of stars won is also the index of the next condition:
  // with 2 stars and 4500 of 5000 points for the third, the share is 0.9. With all stars won it is
  // 1, and the hint stays hidden.
  const auto next = static_cast<std::size_t>(won.star);
  const float share = next < stars.size() ? static_cast<float>(won.score) / static_cast<float>(stars[next]) : 1;
  missing->SetActive(share < 1);
  missingShare->amount = share;
}

// As long as the episode's chest waits, it comes first.
void ClearPopup::ShowButtons(bool hasChest) {
  for (const Ref<SceneObject>& part : {episode, btnLater}) part->SetActive(hasChest);
  btnNext->SetActive(!hasChest);
  ShowDataSync();
}

// There is no room for both.
void ClearPopup::ShowDataSync() {
  // Reads whether the chest is shown, so ShowButtons must switch that part first.
  dataSync->SetActive(!episode->IsActiveItself() && SaveYourProgressQuestion::IsDue());
}
void ClearPopup::OnClickDataSync() { Ask(SaveYourProgressQuestion{}, Ref(this), &ClearPopup::ShowDataSync); }

void ClearPopup::ShowFound(const std::vector<Find>& all) {
  found->SetActive(!all.empty());
  found->SetScale(0);
  // The list is emptied before the old views are destroyed, so CoLand meets only those of this
  // win.
  for (const Ref<SceneObject>& shownBefore : std::exchange(finds_, {})) World::Current().Destroy(*shownBefore);
  for (const Find& one : all) {
    const Ref<SceneObject> view = finds_.emplace_back(engine::Templates::Copy(*find, found));
    view->GetBelow<engine::Image>(true).at(0)->SetSprite(one.sprite);
    view->GetBelow<engine::Text>(true).at(0)->SetText(fmt::format("+{}", one.count));
    view->SetScale(0);
  }
}

static std::string ScoreText(int points) { return "Score " + CountText(points); }

Routine ClearPopup::CoCountUp(int points) {
  constexpr float seconds = 0.8f;
  for (float time = 0; time < seconds; time += World::Current().clock.Delta()) {
    score->SetText(ScoreText(static_cast<int>(static_cast<float>(points) * time / seconds)));
    co_await NextFrame();
  }
  // The loop ends before it reaches the full time, so the exact score is set here.
  score->SetText(ScoreText(points));
}

Routine ClearPopup::CoFinale() {
  static constexpr std::array keys{1, 2, 3, 4, 0};  // as they stand there
  for (std::size_t i = 0; i < keys.size(); ++i) everybody.at(i)->Show(keys[i]);
  // Steps of two through five friends reach them all: 0, 2, 4, 1, 3. The loop has no end of its
  // own; OnPreExit stops it.
  for (std::size_t turn = 0;; turn = (turn + 2) % everybody.size()) {
    everybody[turn]->OnClickCollection();
    co_await Seconds(0.45f);
  }
}

Routine ClearPopup::CoNewFriend() {
  if (newFriend_) co_await Asked(NewFriendQuestion{.place = *newFriend_});
  // From here on CloseWith lets the player go.
  newFriend_.reset();
}

Routine ClearPopup::CoAnimation(int prevStar, int star) {
  co_await Seconds(0.4f);
  // Going from 1 star to 3 pops in places 1 and 2, with the sounds clear_star2 and clear_star3;
  // without new stars the loop is skipped.
  for (int i = prevStar; i < star; ++i) {
    const auto place = static_cast<std::size_t>(i);
    stars.at(place)->SetActive(true);
    ScaleTo(stars[place], 2, 0.2f);
    co_await Seconds(0.2f);
    ScaleTo(stars[place], 1, 0.2f).Eased(Ease::OutBack);
    particle.at(place)->Play();
    cheering->OnClickCollection();
    ZDSoundHelper::Play(fmt::format("clear_star{}", i + 1));
    co_await Seconds(0.2f);
  }
  // Started without waiting; only a new friend makes the routine wait, so that the question does
  // not cover the finds.
  Routine landing = CoLand();
  if (newFriend_) {
    co_await landing;
    co_await CoNewFriend();
  }
  for (const Ref<SceneObject>& part : {episode, btnNext, btnLater}) ScaleTo(part, 1, 0.5f).Eased(Ease::OutBack);
}

// Nobody has to wait for what else was found.
Routine ClearPopup::CoLand() {
  ScaleTo(found, 1, 0.2f);
  for (const Ref<SceneObject>& one : finds_) {
    ScaleTo(one, 1, 0.3f).Eased(Ease::OutBack);
    ZDSoundHelper::Play("getPiece");
    co_await Seconds(0.3f);
  }
}

Routine ClearPopup::OnClickGetPackageClear() {
  if (newFriend_) co_return;
  // Taken away before the chest opens, so it cannot be pressed again, and the next button takes
  // its place.
  ShowButtons(false);
  co_await OpenAndCollect(
      ChestOpenQuestion{.type = ChestType::PACKCLEAR, .index = EpisodeOf(Root::Data().currentLevel)});
}

void ClearPopup::CloseWith(ClearType answer) {
  if (!newFriend_) Close(answer);
}
