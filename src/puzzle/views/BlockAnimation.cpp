/*
 * Turns each hit, blast or flight on the board into an effect object that plays a list of moments,
 * each with a part, a time in seconds and perhaps a sound. Most calls go through Burst or Show to
 * Make, which creates the object, and Place, which sets its depth and scale; popping blocks and
 * dust come from the pool instead. Times and sizes are read from the tuning table at every call.
 * The sparks of the bonus are also listed in the current world, so that a skip can remove them.
 */
#include "puzzle/views/BlockAnimation.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <string>
#include <vector>

#include "foundation/Guard.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/ZadiVarerConstant.h"
#include "puzzle/views/BlockKinds.h"
#include "puzzle/views/BlockSound.h"
#include "puzzle/views/BoardEffect.h"
#include "puzzle/views/Widget.h"
#include "utilities/ObjectPoolManager.h"

namespace {

using BlockSound::NameOf;
using Moments = std::vector<BoardEffect::Moment>;
using enum BlockBlocker;

// Asked anew for every effect, so no copy of the table is kept here.
const ZadiVarerConstant::Timing& Timing() { return ZadiVarerConstant::Instance().timing; }

// Effects stand on whole depths, so that those of neighbouring cells do not cut into each other. Some stand in front of
// all others.
enum class Depth { Board, Front };

// A depth of 3.7 becomes 3 on the board and -7 in front, as smaller depths are nearer to the
// viewer. The scale is set outright, so a caller that wants another size must change it
// afterwards.
Ref<BoardEffect> Place(Ref<SceneObject> effect, Vec3 position, float scale, Depth depth = Depth::Board) {
  effect->SetPosition({position.x, position.y, std::floor(position.z) - (depth == Depth::Front ? 10.0f : 0.0f)});
  effect->SetScale(scale);
  return effect->Get<BoardEffect>();
}

Ref<BoardEffect> Make(const std::string& name, Vec3 position, Depth depth = Depth::Board) {
  return Place(Widget::Create(name), position, Coordinate::Now().sizeX * BlockAnimation::BlockSize(), depth);
}

// The try covers the whole body, so a failure while making or starting the effect ends in the
// handler below. Arguments are worked out before that, in the caller.
void Show(const std::string& name, Vec3 position, Moments moments, Depth depth = Depth::Board) try {
  Make(name, position, depth)->Play(std::move(moments));
}
FAILS_WITH()

// The usual effect: one burst, one sound.
void Burst(const std::string& name, Vec3 position, float seconds, std::string_view sound = {},
           Depth depth = Depth::Board) {
  Show(name, position, {{"play", seconds, sound}}, depth);
}

// The sparks of the bonus that are on their way.
struct BonusTimes {
  std::vector<Ref<SceneObject>> sparks;
};
// Kept by the world, so that worlds side by side do not share their sparks.
std::vector<Ref<SceneObject>>& Sparks() { return World::Current().Own<BonusTimes>().sparks; }

}  // namespace

namespace BlockAnimation {

float BlockSize() { return ZadiVarerConstant::Instance().size.blockSize; }
float LayerSize() { return ZadiVarerConstant::Instance().size.layerSize; }

bool Crash(const BlockInfo& info, Point cell, Vec3 position) {
  // The row of the kind holds a function or null; null means that nothing is shown and the caller
  // gets false.
  const CrashEffect crash = KindOf(info).crash;
  if (crash) crash(position, info, cell);
  return crash != nullptr;
}
bool Crash(const LayerInfo& info, Vec3 position) {
  const auto crash = KindOf(info).crash;
  if (crash) crash(position);
  return crash != nullptr;
}

// ---- blocks ----

// Dozens pop at once, so these are used again and again.
void NormalCrash(Vec3 position, BlockColor color) try {
  // A random colour has no pool of its own.
  if (color == BlockColor::RANDOM) return;
  // The number of the colour is the index, so the order must follow BlockColor. A number above 6
  // makes at() throw, which ends in the handler.
  static const std::array<std::string, 7> pools{"",
                                                "NormalCrashBlue",
                                                "NormalCrashRed",
                                                "NormalCrashPink",
                                                "NormalCrashYellow",
                                                "NormalCrashGreen",
                                                "NormalCrashOrange"};
  const Ref<SceneObject> effect =
      ObjectPoolManager::Instance()->GetObject(pools.at(static_cast<std::size_t>(+color)), {});
  Place(effect, position, Coordinate::Now().sizeX * BlockSize())->Play({{"play", Timing().normalCrashWaitingTime}});
}
FAILS_WITH()

void WaterCrash(Vec3 position, const BlockInfo& info) {
  // Whatever is not water counts as empty water, for the picture as well as the sound.
  const auto kind = info.Is(BlockType::WATER) ? BlockType::WATER : BlockType::EMPTYWATER;
  Show("WaterCrash", position,
       {{kind == BlockType::WATER ? "water" : "hole", Timing().waterCrashWaitingTime, NameOf(kind, 0)}});
}

// ---- specials and boosters ----

void RocketCrash(Vec3 position, BlockItem item, bool useItem) {
  if (useItem && item == BlockItem::COL)
    return Show("RocketCrash", position, {{"barrel", Timing().rocketColCrashWaitingTimeUseItem, NameOf(item, 1)}});
  if (useItem && item == BlockItem::ROW)
    return Show("RocketCrash", position, {{"cart", Timing().rocketCrashWaitingTimeUseItem, NameOf(item, 1)}});
  // Also reached with a booster that is neither a column nor a row; such an item shows both
  // directions.
  const char* part = item == BlockItem::COL ? "col" : item == BlockItem::ROW ? "row" : "colrow";
  Show("RocketCrash", position, {{part, Timing().rocketCrashWaitingTimeNoItem, NameOf(item, 0)}});
}

void BombCrash(Vec3 position, BlockItem item) try {
  const Ref<BoardEffect> effect = Make("BombCrash", position);
  // Doubles what Place has set: in a cell of width 1 the scale goes from 0.85 to 1.7. Both sizes
  // share the times and the sound of the plain bomb.
  if (item == BlockItem::BIGBOMB) effect->Object().SetScale(effect->Object().Scale() * 2);
  effect->Play({{"flash", Timing().bombCrashWaitingTime1},
                {"burst", Timing().bombCrashWaitingTime2, NameOf(BlockItem::BOMB, 0)}});
}
FAILS_WITH()

void BombxBombCrash(Vec3 position) {
  // The first sound comes with the swelling, after 0.36 seconds, and the second with the burst,
  // after 2.06.
  Show("BombxBombCrash", position,
       {{"play", Timing().bombXCrashWaitingTime1},
        {"swell", Timing().bombXCrashWaitingTime2, NameOf(BlockItem::BIGBOMB, 0)},
        {"burst", Timing().bombXCrashWaitingTime3, NameOf(BlockItem::BIGBOMB, 1)}});
}

void BombRocketCrash(Point, Vec3 position) {
  Show("BombRocketCrash", position,
       {{"play", Timing().bombRocketCrashWaitingTime1, NameOf(BlockItem::BIGCOLROW, 0)},
        {"shot", Timing().bombRocketCrashWaitingTime2, NameOf(BlockItem::COLROW, 0)}});
}

void DrillCrash(Vec3 position) try {
  const Ref<BoardEffect> effect = Make("DrillCrash", position);
  if (position.x < 0) effect->Object().SetRotation({0, 180, 0});  // it strikes from the board's middle
  effect->Play({{"play", Timing().drillCrashWaitingTime1}, {"hit", Timing().drillCrashWaitingTime2, "item_hammer"}});
}
FAILS_WITH()

void CubeStateCrash(Vec3 position, float crushTime, BlockColor color) try {
  const Ref<BoardEffect> effect = Make("CubeStateCrash", position, Depth::Front);
  effect->Begin(ColorName(+color));
  // With a crush time of 2 the gathering lasts 1.5 seconds and the bang starts half a second
  // before the blocks go. Crush times must be longer than that deduction.
  effect->Play({{"active", crushTime - Timing().cubeStateCrashFirstDecrasingTime, NameOf(BlockItem::POP, 0)},
                {"pang", Timing().cubeStateCrashWaitingTime}});
}
FAILS_WITH()

void CubeBeam(Vec3 position, Vec3 targetPosition, float delay, float crushTime) try {
  const Vec2 way = (targetPosition - position).XY();
  // The extra 1 survives the rounding: for a pinwheel at 3.7 the beam stands at -6 and the
  // pinwheel at -7.
  const Ref<BoardEffect> effect = Make("CubeBeam", position + Vec3{0, 0, 1}, Depth::Front);  // under the pinwheel
  SceneObject& object = effect->Object();
  // From radians to degrees: a target straight above gives 90, one to the left 180.
  object.SetAngle(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
  // The line is measured in units of its scaled parent. A distance of 3.4 at a scale of 0.85 needs
  // a length of 4.
  const float length = way.Length() / object.Scale().x;
  const Ref<SceneObject> line = object.Find("Line");
  engine::Rect& shape = line->GetRect();
  const Vec2 full{length, shape.Size().y};
  // With the pivot at the left edge the line grows from the pinwheel towards the target, not to
  // both sides.
  shape.SetPivot({0, 0.5f});
  shape.SetWidth(0);
  line->SetPosition({});
  ResizeTo(line, full, Timing().cubeBeamWaitingTime).Delayed(delay);
  // The far end is put in its place at once; only the line grows.
  object.Find("End")->SetPosition({length, 0, 0});
  // The two times add up to the crush time, so the beam ends with the gathering. The delay must
  // not be the longer one.
  effect->Play({{"", delay}, {"play", crushTime - delay}});
}
FAILS_WITH()

void CubeDoubleCrash(Vec3 position) {
  const float seconds = Timing().cubeDoubleCrashWaitingTime1 + Timing().cubeDoubleCrashWaitingTime2 +
                        Timing().cubeDoubleCrashWaitingTime3;
  Burst("CubeDoubleCrash", position, seconds, NameOf(BlockItem::BIGPOP, 0), Depth::Front);
}

void ComposesCrash(Vec3 position, Ref<SceneObject> object) try {
  const Ref<BoardEffect> effect = Make("ComposesCrash", position, Depth::Front);
  // Keeping the world placement leaves the size and place from Make as they are, whatever the
  // scale of the new parent.
  if (object) effect->Object().SetParent(object, SceneObject::Keep::World);
  effect->Play({{"play", Timing().composesCrashWaitingTime}});
}
FAILS_WITH()

// ---- obstacles ----

void AcornCrash(Vec3 position) { Burst("AcornCrash", position, Timing().acornCrashWaitingTime, NameOf(ACORN, 0)); }
void AppleCrash(Vec3 position) { Burst("AppleCrash", position, Timing().appleCrashWaitingTime, NameOf(APPLE, 0)); }
void BathCrash(Vec3 position) { Burst("BathCrash", position, Timing().bathCrashWaitingTime); }

// Growth falls off silently; the stones themselves are heard.
void BrickCrash(Vec3 position, const BlockInfo& info) {
  const float seconds = Timing().brickCrashWaitingTime;
  // The life is what the hit has left: 2 shows the flower, 1 the leaf, and any other value the
  // stones.
  if (info.blockLife == 1) return Show("BrickCrash", position, {{"leaf", seconds}});
  if (info.blockLife == 2) return Show("BrickCrash", position, {{"flower", seconds}});
  // The kind comes from the detail type; it picks the sound too. Only colour bricks use the
  // block's colour.
  const auto kind = static_cast<BlockBlocker>(info.detailType);
  const std::string stones = kind == METALBRICK ? "metal" : kind == COLORBRICK ? ColorName(info.blockColor) : "stone";
  Show("BrickCrash", position, {{stones, seconds, NameOf(kind, 0)}});
}

void BroochCrash(Vec3 position, bool) { Burst("BroochCrash", position, Timing().broochCrashWaitingTime); }
void ButterflyChestCrash(Vec3 position) {
  Burst("ButterflyChestCrash", position, Timing().butterflyChestCrashWaitingTime, NameOf(BUTTERFLY, 0));
}

void CarrotCrash(Vec3 position, int life) {
  // The leaves show while life is left, the carrot itself at 0. Both make the same sound.
  Show("CarrotCrash", position, {{life > 0 ? "leaf" : "carrot", Timing().carrotCrashWaitingTime, NameOf(CARROT, 0)}},
       Depth::Front);
}

void CloudCrash(Vec3 position) { Burst("CloudCrash", position, Timing().cloudCrashWaitingTime, NameOf(CLOUD, 1)); }

void CloudCreate(Vec3 position, DirectionType direction) {
  // The order must follow the values of DirectionType, which serve as the index.
  static const std::vector<std::string> ways{"", "down", "up", "left", "right"};
  Show("CloudCreate", position,
       {{ways.at(static_cast<std::size_t>(+direction)), Timing().cloudCreateWaitingTime, NameOf(CLOUD, 0)}});
}

void CrystalBallCrash(Vec3 position) {
  Burst("CrystalBallCrash", position, Timing().crystalBallCrashWaitingTime, NameOf(CRYSTAL, 0));
}
void CrystalBallOn(Vec3 position) {
  Burst("CrystalBallOn", position, Timing().crystalBallOnWaitingTime, NameOf(CRYSTAL, 0));
}
void CrystalCrash(Vec3 position, BlockColor color) {
  Show("CrystalCrash", position, {{ColorName(+color), Timing().crystalCrashWaitingTime}});
}
void FlytrapCrash(Vec3 position) {
  Burst("FlytrapCrash", position, Timing().flytrapCrashWaitingTime, {}, Depth::Front);
}
void HiveCrash(Vec3 position) {
  Burst("HiveCrash", position, Timing().hiveCrashWaitingTime, NameOf(HIVE, 0), Depth::Front);
}

// First the glass breaks, then somebody eats the bread.
void HoneyjarCrash(Vec3 position, int life) {
  // The life left is also the number of the sound, so the bread takes sound 0 and the glass the
  // number of the lives that remain.
  Show("HoneyjarCrash", position,
       {{life > 0 ? "glass" : "bread", Timing().honeyJarCrashWaitingTime, NameOf(HONEYJAR, life)}}, Depth::Front);
}

void HyarangeaCrash(Vec3 position, const BlockInfo& info) {
  // Only the coloured kind uses its colour; the sound is the same for both.
  const std::string petals = info.Is(COLORHYARANGEA) ? ColorName(info.blockColor) : "any";
  Show("HyarangeaCrash", position, {{petals, Timing().hyarangeaCrashWaitingTime, NameOf(HYARANGEA, 0)}});
}

// The lid comes off, then the jar opens.
void JamCrash(Vec3 position, const BlockInfo& info) {
  // Hits that leave more than one life show nothing here. At 1 the lid flies, below that the jar
  // opens.
  if (info.blockLife > 1) return;
  const std::string color = ColorName(info.blockColor);
  const float seconds = Timing().jamCrashWaitingTime;
  if (info.blockLife == 1) return Show("JamCrash", position, {{"lid_" + color, seconds, NameOf(JAM, 0)}});
  Show("JamCrash", position, {{color, seconds, NameOf(JAM, 1)}});
}

void MarvaneCrash(Vec3 position) {
  Burst("MarvaneCrash", position, Timing().marvaneCrashWaitingTime, NameOf(MARVANE, 1));
}
void MushroomCrash(Vec3 position, BlockColor color) {
  Show("MushroomCrash", position, {{ColorName(+color), Timing().mushroomCrashWaitingTime, NameOf(MUSHROOM, 0)}});
}
void MushroomHouseCrash(Vec3 position) {
  Burst("MushroomHouseCrash", position, Timing().mushroomHouseCrashWaitingTime, NameOf(MUSHROOM, 1));
}
void RafflesiaCrash(Vec3 position) {
  Burst("RafflesiaCrash", position, Timing().rafflesiaCrashWaitingTime, NameOf(RAFFLESIA, 1));
}
void StoneCrash(Vec3 position) { Burst("StoneCrash", position, Timing().stoneCrashWaitingTime, NameOf(HARP, 0)); }
void StrawberryCrash(Vec3 position) {
  Burst("StrawberryCrash", position, Timing().strawberryCrashWaitingTime, NameOf(STRAWBERRYOPEN, 0));
}
// The time stands here and not in the table, so a stored table does not change it.
void TeddyBearCrash(Vec3 position) { Burst("TeddyBearCrash", position, 1.5f); }
void TreasureChestCrash(Vec3 position) {
  Burst("TreasureChestCrash", position, Timing().treasureCrashWaitingTime, NameOf(COLORPOT, 0));
}

// ---- layers ----

void BubbleCrash(Vec3 position) {
  Burst("BubbleCrash", position, Timing().bubbleCrashWaitingTime, NameOf(LayerType::BUBBLE, 0));
}
void CageCrash(Vec3 position) {
  Burst("CageCrash", position, Timing().cageCrashWaitingTime, NameOf(LayerType::CAGE, 0));
}

void DustChange(Vec3 startPosition, Vec3 endPosition) try {
  const Ref<SceneObject> dust = ObjectPoolManager::Instance()->GetObject("DustPool", {});
  // Scaled by the full width of the cell, without the block size.
  const Ref<BoardEffect> effect = Place(dust, startPosition, Coordinate::Now().sizeX);
  // Read back after Place has rounded the depth, so that the flight starts and ends at the same
  // one.
  const Vec3 start = dust->Position(), end = AtDepth(endPosition.XY(), start.z);
  const float seconds = Timing().dustChangeWaitingTime;
  // The middle point lies 1 higher and 20 nearer to the viewer: from (0, 0, 3) to (4, 0, 3) it is
  // (2, 1, -17).
  FollowPath(dust, {start, (start + end) / 2 + Vec3{0, 1, -20}, end}, seconds).Eased(Ease::InOutSine);
  effect->Play({{"fly", seconds}});
}
FAILS_WITH()

// ---- the bonus of a won level ----

void BonusTime(Ref<SceneObject> root, Vec3 startPosition, Vec3 endPosition, float time) try {
  const Ref<BoardEffect> effect = Make("BonusTime", startPosition);
  const Ref<SceneObject> spark = &effect->Object();
  // References to sparks that are gone turn false; dropping them here keeps the list from growing
  // through a long bonus.
  std::erase_if(Sparks(), [](Ref<SceneObject> flown) { return !flown; });
  Sparks().push_back(spark);
  spark->SetParent(root, SceneObject::Keep::World);
  // Brings back the exact depth, which Place had rounded down.
  spark->SetWorldPosition(startPosition);

  const Vec3 end = AtDepth(endPosition.XY(), startPosition.z);
  // Drawn from the world's own generator, so each spark also moves on the sequence for whoever
  // draws next.
  const Vec3 aside{World::Current().random.Range(-2.0f, 2.0f), 0, 0};
  // The spark arrives 0.2 seconds before its effect ends: a time of 1 gives a flight of 0.8. The
  // time must be longer than 0.2.
  FollowPath(spark, {startPosition, (startPosition + end) / 2 + aside, end}, time - 0.2f).Eased(Ease::InOutSine);
  effect->Play({{"play", time}});
}
FAILS_WITH()

void ClearBonusTimeEffect() {
  // The list is emptied before the first spark is destroyed, so a second call finds nothing to do.
  // Sparks that have already gone are passed over.
  for (const Ref<SceneObject>& spark : std::exchange(Sparks(), {}))
    if (spark) World::Current().Destroy(*spark);
}

}  // namespace BlockAnimation
