/*
 * Starts levels on the play screen and answers what the board reports while one is played.
 * CreateImpl subscribes to the board's events, OnOpen takes over the parameters and the course,
 * and Init sets up course, attempt, looks and music before it hands a LevelStart to the board. The
 * board calls back through onStanding, and CoBeginLevel then shows the goals and lets play begin.
 * A first start and PlayAgain both go through Init, so useBoosters_ and freeBooster_ must be set
 * before it runs.
 */
#include "play/IngameMain.h"

#include <fmt/format.h>

#include <algorithm>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Text.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Templates.h"
#include "events/shop/service/EventFinds.h"
#include "events/streak/service/WinningStreak.h"
#include "foundation/Guard.h"
#include "foundation/ZDSoundHelper.h"
#include "gamelog/LogHelper.h"
#include "play/BoosterBar.h"
#include "play/LevelTutorial.h"
#include "play/PlayMenu.h"
#include "play/popups/ItemUnlockPopup.h"
#include "play/popups/LevelViews.h"
#include "play/popups/PlayExitPopup.h"
#include "play/popups/ReadyRibbonPopup.h"
#include "player/PlannerBuild.h"
#include "player/Root.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/views/Ornaments.h"
#include "rewards/EarnAndSpend.h"
#include "session/Course.h"
#include "session/Music.h"
#include "session/SceneLoading.h"
#include "ui/screens/PressSound.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/Items.h"

// ---- opening and closing ----

void IngameMain::CreateImpl() {
  PuzzleCtrlEventHandler& level = PuzzleCtrlEventHandler::Current();
  level.onGoalsMet.Add(Ref(this), &IngameMain::OnGoalsMet);
  level.onPuzzlePrevClear.Add(Ref(this), &IngameMain::OnPrevClear);
  level.onPuzzleClear.Add(Ref(this), &IngameMain::OnClear);
  level.onPuzzleFail.Add(Ref(this), &IngameMain::OnFail);
  level.onPlaceBooster.Add(Ref(this), &IngameMain::OnPlaceBooster);
  level.onRemainCount.Add(Ref(this), &IngameMain::OnRemainCount);
  level.onToggleIsSkippable.Add(Ref(this), &IngameMain::ActivateTapToSkip);
  level.onPlayWinningStreak.Add(Ref(this), &IngameMain::OnPlayWinningStreak);
  level.onCrashBlocker.Add(Ref(this), &IngameMain::OnCrashBlocker);
  engine::Device::Current().screenChanged.Add(Ref(this), &IngameMain::FitCamera);
  ApplicationEventHelper::AddListener(*this);
  if (!SoundMaxChannel::HasInstance()) engine::Templates::Make("PlaySounds");
}

void IngameMain::OnOpen(const IngameEnterParams& params) {
  SceneLoading::HideIndicator();
  useBoosters_ = params.useBoosters;
  freeBooster_ = params.freeBoosterStatus;
  // The board is a thing of the world, not of the canvas.
  puzzleCtrl->Object().SetParent({}, SceneObject::Keep::Local);
  // Comes after the board has left the canvas, because it also places the board in the world.
  FitCamera();

  course_ = params.course;
  // A measured course does not begin here: StartAgent calls Init itself and then sets the number
  // of moves.
  if (!course_.IsMeasured()) Init();
  SelectableBlockerManager::Instance().AddBlocker(this);
}

void IngameMain::OnPreExit() {
  // Undoes the AddBlocker of OnOpen; the two must stay paired.
  SelectableBlockerManager::Instance().RemoveBlocker(this);
  Course::SetPlay({});
}

static constexpr float worldOfUnit = Coordinate::worldOfUnit;

void IngameMain::FitCamera() {
  const Ref<engine::Camera> camera = engine::Camera::Main();
  const Ref<engine::Canvas> canvas = SceneUIManager::Instance()->MainCanvas();
  if (!camera || !canvas) return;
  // Screen pixels divided by the pixels of a unit give the height in canvas units, and half of
  // that is turned into world size. 1920 pixels at 1.5 per unit are 1280 units, so the size is 640
  // times worldOfUnit.
  camera->size = engine::Device::Current().facts.screenSize.y / canvas->UnitPixels() / 2 * worldOfUnit;
  canvas->Fit();
  SetCtrlPosition();
}

// The board stands halfway between the bars. So does the picture behind it, which is only as large as the room that
// they leave: its moon and its lamps show on every screen.
void IngameMain::SetCtrlPosition() {
  World::Current().arranges();
  const float top = topPoint->WorldPosition().y, bottom = bottomPoint->WorldPosition().y, middle = (top + bottom) / 2;
  puzzleCtrl->Object().SetPosition({0, middle, 0});

  constexpr float behindBars = 80;
  engine::Rect& picture = bg->Object().GetRect();
  // The bars' distance is in world size, so it is divided by worldOfUnit to compare with the
  // picture's canvas units.
  const Vec2 room{Object().GetRect().Size().x, (top - bottom) / worldOfUnit + behindBars};
  picture.SetAnchoredPosition({0, middle / worldOfUnit});
  // The larger ratio wins, so the picture covers the room both ways and may overhang in one. For a
  // room of 1000 by 1500 and a picture of 800 by 1500 the ratios are 1.25 and 1; at 1.25 the
  // picture is 1000 by 1875.
  bg->Object().SetScale(std::max(room.x / picture.Size().x, room.y / picture.Size().y));
}

// Whoever watches an agent play cannot meddle, but answers what has opened over its board.
bool IngameMain::IsAllowSelectable(const std::string&) {
  return !agent_ || SceneUIManager::Instance()->CurrentUICount() > 1;
}

void IngameMain::OnBackButton(bool&) {
  // An armed booster swallows the press. Without an attempt, LeaveWithoutAttempt has already
  // called the course's own way out, so the menu stays as it is.
  if (boosterBar->IsArmed() || LeaveWithoutAttempt(false)) return;
  const PressSound sound;
  menu->IsOpen() ? menu->OnCloseFloatingButtons() : menu->OnClickMenu();
}

// ---- the start of a level ----

// Ordinary levels have two pieces in turn.
static const char* MusicOf(const Data::LevelData& level) {
  // The league is asked first, so a hard level played there still gets the league's music.
  if (Course::Current().isLeague) return "champs_play";
  if (IsHardLevel()) return "play_hard";
  return level.stage % 2 == 0 ? "play" : "play2";
}

// After some failures, the level gets easier colours.
static bool IsEasy() {
  const Data::LevelData& level = Root::Data().currentLevel;
  const Course& course = Course::Current();
  // Without an attempt no failures are looked up: the course decides, or the level is one that is
  // easy after none. Nothing is logged for it either.
  if (!course.isAttempt) return course.isEasy || level.IsEasyAfter(0);
  if (!level.IsEasyAfter(Root::Data().CurrentEntry().record().failCount)) return false;
  AnalyticsHelper::LogEvent("EasyModeLevel", fmt::format("Level_{}", level.stage + 1));
  return true;
}

void IngameMain::Init() try {
  Data::Root& root = Root::Data();
  const Data::LevelData& level = root.currentLevel;
  // At stage -1 the level with index 0 is chosen, and if that fails nothing starts. `level` is a
  // reference to currentLevel, so the lines below read the level as it is by then.
  if (level.stage == -1 && !ChooseLevel(0)) return;

  transaction_ = LogHelper::GetTransactionId();
  // Must come before all that asks Course::Current(): the attempt, the skin, the music and IsEasy.
  Course::SetPlay(agent_ ? Course::Measured() : course_);
  const bool isAttempt = Course::Current().isAttempt;
  // The old attempt is dropped in every case. Where the course knows none, the new one is not
  // begun, and boosters and bears are then not counted.
  attempt_ = {};
  if (isAttempt) attempt_.Begin(puzzleCtrl);
  ClearWay();
  tutorial->Begin();
  SetHardLevelUI();
  Music::Play(MusicOf(level));
  remainCount->SetText(std::to_string(level.touchLimit));

  LevelStart start{.level = level, .isEasy = IsEasy(), .boosters = useBoosters_, .hasFreeBooster = freeBooster_};
  start.isShownRound = isAttempt;
  start.onStanding = [this] { CoBeginLevel(); };
  // Only an attempt is given bears and the winning streak. An agent's level goes to the board
  // without them.
  if (isAttempt) {
    start.level = EventFinds::WithBears(level);
    if (WinningStreak::IsAtStake()) start.winningStreak = WinningStreak::Length();
  }
  puzzleCtrl->LoadLevel(start);
}
FAILS_WITH()

// An attempt begins or ends: what the player had open over the board goes, also the question whether to leave.
void IngameMain::ClearWay() {
  tutorial->Stop();
  menu->Fold();
  SceneUIManager::Instance()->RequestPopUI(PlayExitQuestion{}.screen);
  boosterBar->Refresh();
}

void IngameMain::StartAgent(int moves) {
  // Init writes the level's own limit to the counter, so the agent's number has to follow it.
  Init();
  puzzleCtrl->touchLimit = moves;
  OnRemainCount(moves, false);
}

// The level waits until the player has seen its goals, and the booster that it brings.
Routine IngameMain::CoBeginLevel() {
  // Without an attempt nothing is asked, and the board is released at once.
  if (Course::Current().isAttempt) co_await CoPresentLevel();
  puzzleCtrl->SetCloseReadyRibbon();
  boosterBar->Refresh();
}

Routine IngameMain::CoPresentLevel() {
  co_await Asked(ReadyRibbonQuestion{});
  attempt_.SetReady();
  // Finds the first booster that is new here and still locked, so one start introduces at most
  // one. It is unlocked before its popup opens.
  const auto brought =
      std::ranges::find_if(playBoosters, [](const PlayBooster& one) { return one.IsNew() && !one.IsUnlocked(); });
  if (brought == playBoosters.end()) co_return;
  brought->Unlock();
  co_await Asked(ItemUnlockQuestion{.booster = &*brought}, Turn::Queued);
}

void IngameMain::PlayAgain(const BoosterSlots& useBoosters, bool freeBooster) {
  useBoosters_ = useBoosters;
  // Callers that leave the argument out pass false, so a free booster does not carry over from the
  // try before.
  freeBooster_ = freeBooster;
  Init();
}

void IngameMain::SetHardLevelUI() {
  struct Skin {
    const char *background, *info, *top, *bottom, *progress;
  };
  static constexpr Skin usual{"bg_play", "bg_info", "bg_ingame_top", "bg_ingame_bottom", "bg_prgress_star"},
      hard{"bg_play_hard", "bg_info_hard", "bg_ingame_top_hard", "bg_ingame_bottom_hard", "bg_prgress_star_hard"},
      league{"bg_play_league", "bg_cl_info", "bg_ingame_cl_top", "bg_ingame_cl_bottom", "bg_prgress_cl_star"};
  const bool isLeague = Course::Current().isLeague;
  const bool isHard = IsHardLevel();
  // The league's skin goes before the hard one, while the hard goal sign below depends on the
  // level alone.
  const Skin& skin = isLeague ? league : isHard ? hard : usual;
  // `skin` refers to one of the three constants, so comparing addresses tells which was chosen.
  // Only the usual background goes through PlannerBuild with the stage.
  bg->SetSprite(&skin == &usual ? PlannerBuild::InGarden(skin.background, Root::Data().currentLevel.stage)
                                : skin.background);
  moveBG->SetSprite(skin.info);
  goalBG->SetSprite(skin.info);
  topUIBG->SetSprite(skin.top);
  bottomUIBG->SetSprite(skin.bottom);
  progressBG->SetSprite(skin.progress);
  hardGoal->SetActive(isHard);
}

// ---- while it is played ----

void IngameMain::OnRemainCount(int count, bool isContinue) {
  // A continue can itself bring the count to five, from 0 to 5, and that is no moment for a
  // warning.
  if (count == 5 && attempt_.IsOpen() && !isContinue) MessageSystem::Instance()->ShowMessage(Message::FiveMovesLeft);
  // A move may be made while earlier ones are still counted up. The old routine would then write
  // its numbers over the new count, so it is stopped, and its label is hidden here because it can
  // no longer do so itself.
  bringingMoves_.Stop();
  moreMoves->Object().SetActive(false);
  // The start is read back from the counter, and text that is no number counts as 0. It is held
  // below the new count so that at least one move is shown coming in: from 0 to 5 the label says
  // +5, but if the counter already shows 5 it starts at 4 and says +1.
  if (isContinue)
    bringingMoves_ = CoBringMoves(std::min(engine::ParseInt(remainCount->GetText()).value_or(0), count - 1), count);
  else
    remainCount->SetText(std::to_string(count));
}

// What a continue has brought flies from where its button was, and is counted one by one.
Routine IngameMain::CoBringMoves(int before, int count) {
  const Ref<SceneObject> flying = &moreMoves->Object(), counter = &remainCount->Object();
  moreMoves->SetText(fmt::format("+{}", count - before));
  flying->GetRect().SetAnchoredPosition({0, -150});
  flying->SetActive(true);
  flying->SetScale(0);
  ScaleTo(flying, 1, 0.25f).Eased(Ease::OutBack);
  // Growing takes 0.25 of these seconds; for the rest the label stands still to be read.
  co_await Seconds(0.45f);
  // Not awaited: it shrinks during the flight below, which takes equally long.
  ScaleTo(flying, 0.5f, 0.5f);
  co_await MoveInWorldTo(flying, counter->WorldPosition(), 0.5f).Eased(Ease::InBack).Ended();
  flying->SetActive(false);
  for (int shown = before + 1; shown <= count; ++shown) {
    remainCount->SetText(std::to_string(shown));
    // A punch lasts 0.3 seconds but the next comes after 0.12. The running one is completed first,
    // so that the new one does not start from a swollen scale.
    World::Current().tweens.Complete(counter);
    PunchScale(counter, {0.3f, 0.3f, 0}, 0.3f, 3);
    ZDSoundHelper::Play("coin_get");
    co_await Seconds(0.12f);
  }
}

// One from the wallet is spent once it stands on the board; the others were free.
void IngameMain::OnPlaceBooster(std::size_t slot) {
  // The order is that of the slots in BoosterSlots. An index beyond them makes at() throw.
  static constexpr std::array ids{Item::Rocket, Item::Bomb, Item::Windmill};
  if (!attempt_.IsOpen()) return;
  const std::string id = ids.at(slot);
  if (useBoosters_.at(slot) == BoosterType::ITEM) {
    Spend(Where::ReadyBooster, {{id, 1}}, {}, transaction_);
    return;
  }
  // Uses that cost nothing are logged under the same transaction, with a prefix that keeps them
  // apart from wallet items.
  LogHelper::CustomMercanLog(transaction_, LogHelperDataSource::Status::Use, LogHelperDataSource::Where::ReadyBooster,
                             "infinity_" + id, 1);
  AnalyticsHelper::LogEvent("af_item_use", ANALYTICS_TYPE::APPSFLYER, {{"af_item_use", "1"}});
}

// A bear is free.
void IngameMain::OnCrashBlocker(BlockBlocker kind) {
  // Stops at what the shop still takes: if it wants two, a third bear is not counted. While the
  // shop is closed it wants none. CoWin reads the number after a win.
  if (kind == BlockBlocker::TEDDYBEAR && attempt_.IsOpen() && attempt_.bears < EventFinds::WantedBears())
    ++attempt_.bears;
}

void IngameMain::ActivateTapToSkip(bool isOn) { tapToSkip->SetActive(isOn); }

void IngameMain::OnPlayWinningStreak(const std::string& animationName) {
  winningStreakAnimation->Object().SetActive(true);
  winningStreakAnimation->Play(animationName);
}

void IngameMain::OnWinningStreakAnimationEventCallback(int evData) {
  ZDSoundHelper::Play("find_marshmallow");
  // The board gets the event's number unchanged, with the place where the animation stands at that
  // moment.
  puzzleCtrl->OnWinningStreakAnimationEventCallback(winningStreakAnimation->Object().WorldPosition(), evData);
}
