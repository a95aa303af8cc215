#include "puzzle/views/PuzzleMission.h"

#include <algorithm>
#include <array>

#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "foundation/Guard.h"
#include "puzzle/level/LevelData.h"
#include "puzzle/views/BlockSound.h"
#include "puzzle/views/MissionIcon.h"
#include "utilities/ObjectPoolManager.h"

namespace {

using enum BlockBlocker;

// Obstacles that come to the goal themselves; the others tick down in place.
constexpr std::array flyingObstacles{BEE, ACORN, BALLOON, STRAWBERRYCLOSE, STRAWBERRYOPEN, CARROT, MARVANE};

bool IsGoal(const MissionInfo& mission, BlockBlocker kind) {
  return mission.missionType == MissionType::BLOCK && mission.type == BlockType::BLOCKER && mission.detailType == kind;
}
bool IsSinkerGoal(const MissionInfo& mission) {
  return mission.missionType == MissionType::BLOCK && mission.type == BlockType::SINKER;
}

// How large an icon swells on its way.
float PeakOf(const MissionInfo& mission, float size) {
  const bool isPlain = mission.missionType == MissionType::BLOCK && mission.type == BlockType::NORMAL;
  if (IsGoal(mission, ACORN)) return 1.1f;
  return (isPlain || IsGoal(mission, STRAWBERRYOPEN) ? 1.0f : 1.4f) * size;
}

void GiveBack(Ref<MissionIcon> icon) {
  if (!icon) return;
  World::Current().tweens.Kill(Ref<engine::Living>(&icon->Object()));
  ObjectPoolManager::Instance()->ReturnObject(&icon->Object());
}

}  // namespace

bool PuzzleMission::MissionParameter::DisplayColorPotionSprite() const {
  return containsColorPosition && missionInfo.type == BlockType::WATER;
}

bool PuzzleMission::MissionParameter::ContainsColorPotion(const Data::LevelData& level) {
  return std::ranges::any_of(level.blockInfo,
                             [](const BlockInfo& block) { return block.Is(BlockType::WATER) && block.blockColor > 0; });
}

void PuzzleMission::Init(const MissionInfo& mission, const MissionParameter& parameter) try {
  StopRoutines();
  for (const auto& icon : std::exchange(flying_, {})) GiveBack(icon);
  if (icon_) GiveBack(icon_);

  bath_ = {};
  missionInfo = mission;
  count = mission.missionCount;
  ShowNumber(count);
  ShowState();

  icon_ = ObjectPoolManager::Instance()->GetObject<MissionIcon>("MissionIcon", &Object());
  SceneObject& object = icon_->Object();
  object.name = "mission";
  object.SetSiblingIndex(0);  // behind the number
  object.SetPosition({});
  object.SetScale(1);
  icon_->SetData(mission, &parameter);
}
FAILS_WITH()

void PuzzleMission::SetBathMission(Ref<PuzzleMission> bath) {
  bath_ = bath;
  ShowNumber(count);
  ShowState();
}

// ---- what counts ----

bool PuzzleMission::IsCheckMission(const BlockInfo& block) const {
  const bool isColor = missionInfo.blockColor == BlockColor::RANDOM || missionInfo.blockColor == block.blockColor;
  return count >= 1 && block.blockType == missionInfo.type && block.detailType == missionInfo.detailType && isColor;
}
bool PuzzleMission::IsCheckMission(const LayerInfo& layer) const {
  return count >= 1 && layer.layerType == missionInfo.type;
}
bool PuzzleMission::IsButterflyMission() const { return IsGoal(missionInfo, BUTTERFLY); }
bool PuzzleMission::IsMarvaneMission() const { return IsGoal(missionInfo, MARVANE); }

void PuzzleMission::UpdateMission(const BlockInfo& block, Vec3 start, Vec3 offset, float delay, float size) {
  if (!IsCheckMission(block)) return;
  MissionInfo flying = missionInfo;
  flying.blockColor = block.blockColor;
  Count(flying, start + offset, delay, size);
}

void PuzzleMission::UpdateMission(const LayerInfo& layer, Vec3 start, Vec3 offset, float delay, float size) {
  if (IsCheckMission(layer)) Count(missionInfo, start + offset, delay, size);
}

void PuzzleMission::Count(const MissionInfo& mission, Vec3 start, float delay, float size) {
  --count;
  if (FliesToGoal()) {
    CoFly(mission, start, delay, size);
  } else {
    Land();
    starParticle->Play();
  }
}

void PuzzleMission::IncreaseBubbleMission(int bubbles) {
  if (bubbles <= 0 || missionInfo.type != LayerType::BUBBLE) return;
  count = bubbles;
  ShowNumber(count);
  ShowState();
}

void PuzzleMission::IncreaseCloudMission() {
  if (count <= 0 || !IsGoal(missionInfo, CLOUD)) return;
  ShowNumber(++count);
}

// ---- the way to the goal ----

bool PuzzleMission::FliesToGoal() const {
  if (missionInfo.missionType != MissionType::BLOCK) return false;
  return missionInfo.type == BlockType::NORMAL || missionInfo.type == BlockType::SINKER ||
         std::ranges::any_of(flyingObstacles, [&](BlockBlocker kind) { return IsGoal(missionInfo, kind); });
}

// The icon swells where the thing was, hangs there for a moment and shoots to its goal. A heroine first drops through
// her gate and then floats up.
Routine PuzzleMission::CoFly(MissionInfo mission, Vec3 start, float delay, float size) {
  if (delay > 0) co_await Seconds(delay);
  const bool isSinker = IsSinkerGoal(mission);
  const float fallTime = isSinker ? 0.15f : 0, swellTime = 0.3f, flightTime = 0.6f;

  const auto icon = ObjectPoolManager::Instance()->GetObject<MissionIcon>("MissionIcon", &Object());
  flying_.push_back(icon);
  const Ref<SceneObject> object = &icon->Object();
  object->name = "missionIcon";
  icon->SetData(mission, nullptr);
  const float depth = Object().WorldPosition().z - World::Current().random.Range(0.9f, 1.0f);
  const Vec3 from = AtDepth((start - Vec3{0, isSinker ? 0.3f : 0, 0}).XY(), depth);
  const Vec3 to = AtDepth(icon_->Object().WorldPosition().XY(), depth);
  object->SetWorldPosition(AtDepth(start.XY(), depth));
  object->SetScale(0.85f * size);  // as large as a block

  const Sequence flight = Sequence::Begin();
  if (isSinker) {
    BlockSound::Play(static_cast<BlockSinker>(mission.detailType), 0);
    flight.Append(MoveInWorldTo(object, from, fallTime));
  }
  flight.Insert(fallTime, MoveInWorldTo(object, to, flightTime).Eased(isSinker ? Ease::OutCubic : Ease::InQuint));
  flight.Insert(fallTime, ScaleTo(object, PeakOf(mission, size), swellTime));
  flight.Insert(fallTime + swellTime, ScaleTo(object, icon_->Object().Scale(), flightTime - swellTime));
  flight.Named(Ref<engine::Living>(object));
  co_await flight.Ended();

  GiveBack(icon);
  std::erase(flying_, icon);
  Land();
  starParticle->Play();
}

void PuzzleMission::Land() {
  ShowState();
  ShowNumber(shown_ - 1);
  if (shown_ == 0) BlockSound::Play("all_collect");
}

// ---- what it shows ----

// A bubble goal waits for the bath that will spread more of them.
void PuzzleMission::ShowState() { ShowCheck(IsSuccess() && !(bath_ && !bath_->IsSuccess())); }

void PuzzleMission::ShowCheck(bool isChecked) {
  missionText->Object().SetActive(!isChecked);
  check->Object().SetActive(isChecked);
}

void PuzzleMission::ShowNumber(int number) {
  shown_ = number;
  missionText->SetText(std::to_string(number));
}

void PuzzleMission::SetStatusChange(bool isClear) try {
  ShowCheck(true);
  check->SetSprite(isClear ? "icon_completed" : "icon_missed");
  check->Object().SetScale(isClear ? 1.25f : 1);
}
FAILS_WITH()

void PuzzleMission::SetCountChange(int remaining) {
  ShowNumber(remaining);
  ShowCheck(remaining < 1);
}
