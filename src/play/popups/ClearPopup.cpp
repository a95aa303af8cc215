#include "play/popups/ClearPopup.h"

#include <fmt/format.h>

#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Templates.h"
#include "foundation/ZDSoundHelper.h"
#include "outgame/OpenAndCollect.h"
#include "player/PlannerBuild.h"
#include "player/Root.h"
#include "rewards/ChestQuestions.h"
#include "rewards/CollectionManager.h"
#include "rewards/screens/AlbumQuestions.h"
#include "session/Course.h"
#include "ui/screens/BadgeManager.h"

static int EpisodeOf(const Data::LevelData& level) { return level.stage / PlannerBuild::levelsPerEpisode; }

// All levels of its episode are won, and the chest waits.
static bool HasEpisodeChest(const Data::LevelData& level) {
  return Course::Current().keepsRecord &&
         BadgeManager::Instance().HasBadge(BadgeType::RedDot, fmt::format("level/episode/{}", EpisodeOf(level)));
}

// With some levels one more friend comes near. The first one is met in the album.
static std::optional<int> TakeNewFriend() {
  CollectionManager& album = CollectionManager::Instance();
  if (album.CollectionList().empty() || !album.At(0).isOpened) return {};
  return album.UnlockNewCollection();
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
  btnNext->SetScale(0);
  ShowFound(question.won.finds);
  newFriend_ = TakeNewFriend();
  episode->SetActive(HasEpisodeChest(level));
  CoAnimation(question.won.prevStar, question.won.star);
  CoCountUp(question.won.score);
}

void ClearPopup::ShowFound(const std::vector<Find>& all) {
  found->SetActive(!all.empty());
  found->SetScale(0);
  for (const Ref<SceneObject>& shownBefore : std::exchange(finds_, {})) World::Current().Destroy(*shownBefore);
  for (const Find& one : all) {
    const Ref<SceneObject> view = finds_.emplace_back(engine::Templates::Copy(*find, found));
    view->GetBelow<engine::Image>(true).at(0)->SetSprite(one.sprite);
    view->GetBelow<engine::Text>(true).at(0)->SetText(fmt::format("+{}", one.count));
    view->SetScale(0);
  }
}

Routine ClearPopup::CoCountUp(int points) {
  constexpr float seconds = 0.8f;
  for (float time = 0; time < seconds; time += World::Current().clock.Delta()) {
    score->SetText(std::to_string(static_cast<int>(static_cast<float>(points) * time / seconds)));
    co_await NextFrame();
  }
  score->SetText(std::to_string(points));
}

Routine ClearPopup::CoNewFriend() {
  if (newFriend_) co_await Asked(NewFriendQuestion{.place = *newFriend_});
  newFriend_.reset();
}

Routine ClearPopup::CoAnimation(int prevStar, int star) {
  co_await Seconds(0.4f);
  for (int i = prevStar; i < star; ++i) {
    const auto place = static_cast<std::size_t>(i);
    stars.at(place)->SetActive(true);
    ScaleTo(stars[place], 2, 0.2f);
    co_await Seconds(0.2f);
    ScaleTo(stars[place], 1, 0.2f).Eased(Ease::OutBack);
    particle.at(place)->Play();
    ZDSoundHelper::Play(fmt::format("clear_star{}", i + 1));
    co_await Seconds(0.2f);
  }
  ScaleTo(found, 1, 0.2f);
  for (const Ref<SceneObject>& one : finds_) {
    ScaleTo(one, 1, 0.3f).Eased(Ease::OutBack);
    ZDSoundHelper::Play("getPiece");
    co_await Seconds(0.3f);
  }
  co_await CoNewFriend();
  ScaleTo(btnNext, 1, 0.5f).Eased(Ease::OutBack);
}

Routine ClearPopup::OnClickGetPackageClear() {
  if (newFriend_) co_return;
  episode->SetActive(false);
  co_await OpenAndCollect(
      ChestOpenQuestion{.type = ChestType::PACKCLEAR, .index = EpisodeOf(Root::Data().currentLevel)});
}

void ClearPopup::CloseWith(ClearType answer) {
  if (!newFriend_) Close(answer);
}
