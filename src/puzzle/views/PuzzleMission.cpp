/*
 * Shows one goal of a level, with its icon, the number left and a check mark, and flies collected
 * pieces to it. Two counts are kept: left_ takes the new value as soon as something is collected,
 * while shown_ is the number on display and drops by one with each landing. Init must come first,
 * as it makes the icon that flights aim at; it also calls off flights of the goal before. Icons
 * come from a pool and go back to it through one helper.
 */
#include "puzzle/views/PuzzleMission.h"

#include <algorithm>
#include <array>

#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "foundation/Guard.h"
#include "puzzle/level/LevelData.h"
#include "puzzle/level/ObstacleRules.h"
#include "puzzle/views/BlockSound.h"
#include "puzzle/views/MissionIcon.h"
#include "utilities/ObjectPoolManager.h"

namespace {

using enum BlockBlocker;

bool IsGoal(const MissionInfo& mission, BlockBlocker kind) {
  return mission.missionType == MissionType::BLOCK && mission.type == BlockType::BLOCKER && mission.detailType == kind;
}
bool IsSinkerGoal(const MissionInfo& mission) {
  return mission.missionType == MissionType::BLOCK && mission.type == BlockType::SINKER;
}

// Of such a block only the mark flies.
bool IsPlain(const MissionInfo& mission) {
  return mission.missionType == MissionType::BLOCK && mission.type == BlockType::NORMAL;
}

// How large an icon swells on its way.
float PeakOf(const MissionInfo& mission, float size) {
  // A plain block's mark ignores the size. Other icons start at 0.85 times the size, so most of
  // them swell to 1.4 times it before they shrink to the goal.
  if (IsPlain(mission)) return 0.85f;
  if (IsGoal(mission, ACORN) || IsGoal(mission, COLORPOTION) || IsGoal(mission, BUTTERFLY)) return 1.1f;
  return (IsGoal(mission, STRAWBERRYOPEN) ? 1.0f : 1.4f) * size;
}

void GiveBack(Ref<MissionIcon> icon) {
  if (!icon) return;
  // Tweens must end before the icon returns to the pool, or they would go on moving it for its
  // next user.
  World::Current().tweens.Kill(Ref<engine::Living>(&icon->Object()));
  ObjectPoolManager::Instance()->ReturnObject(&icon->Object());
}

}  // namespace

bool PuzzleMission::MissionParameter::DisplayColorPotionSprite() const {
  return containsColorPotion && missionInfo.type == BlockType::WATER;
}

bool PuzzleMission::MissionParameter::ContainsColorPotion(const Data::LevelData& level) {
  return std::ranges::any_of(level.blockInfo,
                             [](const BlockInfo& block) { return block.Is(BlockType::WATER) && block.blockColor > 0; });
}

void PuzzleMission::Init(const MissionInfo& mission, const MissionParameter& parameter, std::size_t goals) try {
  // The routines stop first, so that no flight wakes up later to return an icon that is given back
  // here, or to count down the new goal.
  StopRoutines();
  for (const auto& icon : std::exchange(flying_, {})) GiveBack(icon);
  if (icon_) GiveBack(icon_);

  bath_ = {};
  mission_ = mission;
  left_ = mission.missionCount;
  ShowNumber(left_);
  ShowCheck(false);  // no goal is met before the first tap

  if (const auto form = Get<engine::Animator>())  // in a level that nobody sees there is none
    form->Play(goals <= 2 ? "large" : "small");
  icon_ = ObjectPoolManager::Instance()->GetObject<MissionIcon>("MissionIcon", picture);
  SceneObject& object = icon_->Object();
  object.name = "mission";
  object.SetPosition({});
  object.SetScale(1);
  icon_->SetData(mission, &parameter);
}
FAILS_WITH()

void PuzzleMission::SetBathMission(Ref<PuzzleMission> bath) {
  // Both are shown again because a bath changes their meaning: a count of 0 becomes blank, and the
  // check mark waits until the bath's own count is used up.
  bath_ = bath;
  ShowNumber(left_);
  ShowState();
}

void PuzzleMission::Collect(int left, BlockColor color, Vec3 start, float delay, float size) {
  left_ = left;
  // Without a flight the goal counts down at once; start, delay and size are not used.
  if (!FliesToGoal()) {
    Land();
    starParticle->Play();
    return;
  }
  // A copy, so that the icon in flight has the colour of the collected block while the goal keeps
  // its own.
  MissionInfo flying = mission_;
  flying.blockColor = +color;
  CoFly(flying, start, delay, size);
}

void PuzzleMission::ShowLeft(int left) {
  left_ = left;
  ShowNumber(left);
  ShowState();
}

// ---- the way to the goal ----

bool PuzzleMission::FliesToGoal() const {
  if (mission_.missionType != MissionType::BLOCK) return false;
  return mission_.type == BlockType::NORMAL || mission_.type == BlockType::SINKER ||
         (mission_.type == BlockType::BLOCKER && ::FliesToGoal(BlockBlocker(mission_.detailType)));
}

// Those that pop together set off one after the other.
float PuzzleMission::TakeTurn(float delay) {
  constexpr float gap = 0.03f;
  // Each start is at least 0.03 seconds after the last one. If three are collected at the same
  // moment without delay, and none before them is close, they wait 0, 0.03 and 0.06 seconds.
  const double now = World::Current().clock.GameSeconds(), due = std::max(now + delay, lastStart_ + gap);
  lastStart_ = due;
  return static_cast<float>(due - now);
}

// The icon jumps out of the burst to its own side, and then swings to its goal. A heroine first drops through her gate.
Routine PuzzleMission::CoFly(MissionInfo mission, Vec3 start, float delay, float size) {
  // The turn is taken before the wait, so icons set off in the order in which they were collected.
  const float turn = TakeTurn(delay);
  if (turn > 0.001f) co_await Seconds(turn);
  const bool isSinker = IsSinkerGoal(mission);
  const float ease = IsGoal(mission, BUTTERFLY) ? 2 : 1;  // it flutters, where others are thrown
  const float fallTime = isSinker ? 0.15f : 0, jumpTime = 0.2f * ease, flightTime = 0.42f * ease;

  const auto icon = ObjectPoolManager::Instance()->GetObject<MissionIcon>("MissionIcon", &Object());
  flying_.push_back(icon);
  const Ref<SceneObject> object = &icon->Object();
  object->name = "missionIcon";
  icon->SetData(mission, nullptr);
  engine::Random& random = World::Current().random;
  // The small random part keeps icons that cross on their way from lying at the same depth.
  const float depth = Object().WorldPosition().z - random.Range(0.9f, 1.0f);
  const Vec3 from = AtDepth((start - Vec3{0, isSinker ? 0.3f : 0, 0}).XY(), depth);
  const Vec3 to = AtDepth(icon_->Object().WorldPosition().XY(), depth);
  const float side = random.Range(-1.0f, 1.0f);
  const Vec3 jump = from + Vec3{side * 0.3f, random.Range(0.05f, 0.35f), 0};
  // Not quite halfway to the goal, pushed further to the side to which the icon jumped, so that
  // icons from one burst fan out.
  const Vec3 bend = jump + (to - jump) * 0.45f + Vec3{side * 0.9f, 0, 0};
  object->SetWorldPosition(AtDepth(start.XY(), depth));
  object->SetScale(IsPlain(mission) ? 0.6f : 0.85f * size);  // as large as a block, or as its mark

  const Sequence flight = Sequence::Begin();
  if (isSinker) {
    BlockSound::Play(static_cast<BlockSinker>(mission.detailType), 0);
    flight.Append(MoveInWorldTo(object, from, fallTime));
  }
  // Times are counted from the start of the sequence. Most icons jump until 0.2 and arrive at
  // 0.62; a sinker falls until 0.15, jumps until 0.35 and arrives at 0.77; a butterfly jumps until
  // 0.4 and arrives at 1.24.
  flight.Insert(fallTime, MoveInWorldTo(object, jump, jumpTime).Eased(Ease::OutCubic));
  flight.Insert(fallTime, ScaleTo(object, PeakOf(mission, size), jumpTime).Eased(Ease::OutBack));
  flight.Insert(fallTime + jumpTime, FollowPath(object, {jump, bend, to}, flightTime).Eased(Ease::InSine));
  const float landing = picture->Scale().x * (IsPlain(mission) ? 0.8f : 1);  // as large as the goal's own drawing
  flight.Insert(fallTime + jumpTime, ScaleTo(object, landing, flightTime));
  // Ties the whole flight to the icon, the same key by which GiveBack kills it.
  flight.Named(Ref<engine::Living>(object));
  co_await flight.Ended();

  GiveBack(icon);
  std::erase(flying_, icon);
  Land();
  starParticle->Play();
  const Ref<SceneObject> goal = &icon_->Object();
  // An earlier landing may still be pulsing the goal's icon; two scalings at once would pull
  // against each other.
  World::Current().tweens.Kill(Ref<engine::Living>(goal));
  ScaleTo(goal, 1, 0.2f).From(Vec3{1.2f, 1.2f, 1}).Eased(Ease::OutQuad);
}

void PuzzleMission::Land() {
  ShowState();
  // Counts from the number on display, not from left_: if two pieces bring left_ from 5 to 3, the
  // text goes to 4 and then to 3 as they land.
  ShowNumber(shown_ - 1);
  if (shown_ == 0) BlockSound::Play("all_collect");
}

// ---- what it shows ----

// A bubble goal waits for the bath that will spread more of them.
void PuzzleMission::ShowState() { ShowCheck(left_ < 1 && !(bath_ && bath_->left_ > 0)); }

void PuzzleMission::ShowCheck(bool isChecked) {
  missionText->Object().SetActive(!isChecked);
  check->Object().SetActive(isChecked);
}

void PuzzleMission::ShowNumber(int number) {
  shown_ = number;
  const bool isToCome = number == 0 && (bath_ || mission_.missionCount == 0);  // the first bubble
  missionText->SetText(isToCome ? "" : std::to_string(number));
}

void PuzzleMission::SetStatusChange(bool isClear) try {
  // The check mark's place is used for both outcomes, so it is shown even for a missed goal; the
  // picture tells them apart.
  ShowCheck(true);
  check->SetSprite(isClear ? "icon_completed" : "icon_missed");
  check->Object().SetScale(isClear ? 1.25f : 1);
}
FAILS_WITH()

void PuzzleMission::SetCountChange(int remaining) {
  // Goes by the given number alone: left_ stays as it was, and a bath does not hold back the check
  // mark.
  ShowNumber(remaining);
  ShowCheck(remaining < 1);
}
