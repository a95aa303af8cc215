/*
 * Plays one stage after another. Opening a stage loads it into the shared current level, sets the
 * board's coordinates and hands the level to the puzzle controller. From then on the controller's
 * events drive the move counter, the booster counts and the ending. Won and lost levels both save
 * their record and end in the same result panel, which also settles the stage that its button
 * opens.
 */
#include "PlayScene.h"

#include <fmt/format.h>

#include "engine/controls/Input.h"
#include "engine/device/Device.h"
#include "engine/device/LifeCycle.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "foundation/ZDSoundHelper.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/LevelGameDataLoader.h"
#include "puzzle/level/Root.h"
#include "puzzle/views/AnimationFiveMove.h"

namespace {

class Level : public Component {
 public:
  void Created() override;
  void Started() override { Open(Root::Data().LastLevel()); }
  void Tick() override;

  void OnClickBooster(int booster);
  void OnClickGo();

 private:
  void Open(int stage);
  void ShowMoves(int left, bool isContinued);
  void OnUseItem(UseItem item, bool isUsed);
  void OnWon(const ScoreInfo& score, int touchCount, const MissionList& missions);
  void OnLost(GameOver reason, const MissionList& missions);
  void ShowResult(int starCount);
  void ShowBoosters();

  // The stage that the result's button opens, counted from 0; ShowResult sets it before the button
  // can be seen.
  int next_ = 0;
  std::array<int, 4> left_{};  // of each booster; every level brings new ones

  // Parts of the template.
  Ref<PuzzleCtrl> game;
  Ref<engine::Text> moves, headline, remark, go;
  Ref<AnimationFiveMove> fiveMoves;
  Ref<SceneObject> curtain, result, sad, stars;
  std::vector<Ref<SceneObject>> earned;
  std::vector<Ref<engine::Text>> boosters;

  BOOST_DESCRIBE_CLASS(Level, (), (OnClickBooster, OnClickGo), (),
                       (game, moves, headline, remark, go, fiveMoves, curtain, result, sad, stars, earned, boosters))
};

// The board's cells are 0.588 of the world wide; nine of them and the rail fill a phone's width.
constexpr float viewWidth = 5.92f, viewHeight = 10.52f;
// The position is the booster's number: 2 stands for COL here, for its count in left_ and for its
// label in boosters, so the three must keep the same order.
constexpr std::array items{UseItem::DRILL, UseItem::ROW, UseItem::COL, UseItem::SHUFFLE};

void FitCamera() {
  const Vec2 screen = engine::Device::Current().facts.screenSize;
  // Half the height to be shown, which grows on narrow screens until the full width fits. At 1080
  // by 2400 the width needs 5.92 * 2400 / 1080, about 13.16, so the size is 6.58; at 3 by 4 it
  // needs only 7.89, so 10.52 wins and the size is 5.26.
  engine::Camera::Main()->size = std::max(viewHeight, viewWidth * screen.y / screen.x) / 2;
}

void Level::Created() {
  FitCamera();
  engine::Device::Current().screenChanged.Add(Ref(this), std::function<void()>(FitCamera));
  PuzzleCtrlEventHandler::onRemainCount.Add(Ref(this), &Level::ShowMoves);
  PuzzleCtrlEventHandler::onUseItem.Add(Ref(this), &Level::OnUseItem);
  PuzzleCtrlEventHandler::onPuzzleClear.Add(Ref(this), &Level::OnWon);
  PuzzleCtrlEventHandler::onPuzzleFail.Add(Ref(this), &Level::OnLost);
  ZDSoundHelper::PlayBGM("play");
}

void Level::Open(int stage) {
  const auto loaded = Data::LevelGameDataLoader::LoadLevelGameData(stage);
  // Returns before anything shared is changed, so a stage that does not load leaves the current
  // level, the coordinates and the counts as they were.
  if (!loaded) return;
  Data::LevelData& level = Root::Data().currentLevel;
  level.Set(Root::Data().levelData[static_cast<std::size_t>(stage)], *loaded);
  Coordinate::width = level.width;
  Coordinate::height = level.height;
  Coordinate::sizeX = Coordinate::size = 0.588f;
  Coordinate::sizeY = 0.57f;
  left_.fill(3);
  ShowBoosters();
  // Counts as continued, so that a level with a limit of exactly 5 does not open with the
  // five-moves animation.
  ShowMoves(level.touchLimit, true);
  game->LoadLevel(level, 0, {}, false, [this] { game->SetCloseReadyRibbon(); });
}

void Level::Tick() {
  if (engine::Input::Current().WentUp(engine::Key::Back)) engine::LifeCycle::Current().Quit();
}

void Level::ShowMoves(int left, bool isContinued) {
  moves->SetText(std::to_string(left));
  if (left == 5 && !isContinued) fiveMoves->Play();
}

// ---- boosters ----

void Level::ShowBoosters() {
  for (std::size_t i = 0; i < left_.size(); ++i) boosters[i]->SetText(std::to_string(left_[i]));
}

// Only starts the item. The count falls in OnUseItem, when the controller's event arrives, not
// with the click.
void Level::OnClickBooster(int booster) {
  if (left_[static_cast<std::size_t>(booster)] == 0 || game->IsTouchBlocker()) return;
  switch (items[static_cast<std::size_t>(booster)]) {
    case UseItem::DRILL: game->UseItemDrill(); break;
    case UseItem::ROW: game->UseItemRow(); break;
    case UseItem::COL: game->UseItemCol(); break;
    default: game->UseItemShuffle();
  }
}

void Level::OnUseItem(UseItem item, bool) {
  // The item's place in the list is the index of its count: COL is found at 2 and lowers left_[2].
  // This holds for the four listed items only.
  --left_[static_cast<std::size_t>(std::ranges::find(items, item) - items.begin())];
  ShowBoosters();
}

// ---- the end ----

void Level::OnWon(const ScoreInfo& score, int, const MissionList&) {
  Data::LevelData& level = Root::Data().currentLevel;
  Data::LevelRecord& record = level.record();
  record.isClear = true;
  // The best result stays: one star after an earlier three leaves three.
  record.starCount = std::max(record.starCount, score.star);
  record.bestScore = std::max(record.bestScore, score.score);
  level.SaveContext();
  // The list has its own entry for this stage. It loads what was just saved, so the save must come
  // first.
  Root::Data().levelData[static_cast<std::size_t>(level.stage)].LoadContext();
  remark->SetText(fmt::format("{} points", score.score));
  ShowResult(score.star);
}

void Level::OnLost(GameOver, const MissionList&) {
  Data::LevelData& level = Root::Data().currentLevel;
  ++level.record().failCount;
  level.SaveContext();
  remark->SetText("So close! Lumi believes in you.");
  ShowResult(0);
}

void Level::ShowResult(int starCount) {
  // No stars means a lost level, which is how OnLost asks for the sad panel and for the same stage
  // again.
  const bool isWon = starCount > 0;
  const int stage = Root::Data().currentLevel.stage;
  next_ = isWon ? Root::Data().LastLevel() : stage;
  // Stages count from 0 but players from 1, so stage 0 reads "Level 1".
  headline->SetText(fmt::format("Level {}", stage + 1));
  go->SetText(isWon ? "Next" : "Try again");
  stars->SetActive(isWon);
  sad->SetActive(!isWon);
  // With two stars, indices 0 and 1 are shown and later ones hidden, which also clears what an
  // earlier result left visible.
  for (std::size_t i = 0; i < earned.size(); ++i) earned[i]->SetActive(static_cast<int>(i) < starCount);
  curtain->SetActive(true);
  result->SetActive(true);
  // Set back at each showing, or the second result would start at full size and not grow.
  result->SetScale(0.6f);
  ScaleTo(result, 1, 0.35f).Eased(Ease::OutBack);
  ZDSoundHelper::Play(isWon ? "popup" : "popdown");
}

void Level::OnClickGo() {
  curtain->SetActive(false);
  result->SetActive(false);
  Open(next_);
}

}  // namespace

void RegisterPlayScene() { engine::Register<Level>("Level"); }
