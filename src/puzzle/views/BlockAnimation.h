#pragma once

#include <functional>

#include "foundation/Host.h"
#include "puzzle/level/LevelRecords.h"
#include "utilities/Point.h"

// Every short effect on the board. Each call puts one there, at a place in the world, and forgets it: the effect plays,
// sounds and removes itself.
namespace BlockAnimation {

// The size of a block in cells, and that of a layer.
float BlockSize();
float LayerSize();

// What a hit on such a block looks like, for all kinds where the record says enough. A rafflesia, a flytrap and a hive
// show it with their last hit. Gives false for kinds that have nothing to show, or whose effect depends on the goals.
bool Crash(const BlockInfo& info, Point cell, Vec3 position);
bool Crash(const LayerInfo& info, Vec3 position);

// ---- blocks ----

void NormalCrash(Vec3 position, BlockColor color);
void WaterCrash(Vec3 position, const BlockInfo& info);

// ---- specials and boosters ----

void RocketCrash(Vec3 position, BlockItem item, bool useItem);
void BombCrash(Vec3 position, BlockItem item);
void BombxBombCrash(Vec3 position);
void BombRocketCrash(Point cell, Vec3 position);
void DrillCrash(Vec3 position);
// A pinwheel that goes off after it has gathered its colour for `crushTime` seconds, its beam to one of those blocks,
// and two pinwheels at once.
void CubeStateCrash(Vec3 position, float crushTime, BlockColor color);
void CubeBeam(Vec3 position, Vec3 targetPosition, float delay, float crushTime);
void CubeDoubleCrash(Vec3 position);
// The flash in which a special appears. It moves with `object`, if there is one.
void ComposesCrash(Vec3 position, Ref<SceneObject> object = {});

// ---- obstacles ----

void AcornCrash(Vec3 position);
void AppleCrash(Vec3 position);
void BathCrash(Vec3 position);
void BrickCrash(Vec3 position, const BlockInfo& info);
void BroochCrash(Vec3 position, bool isSound);
void ButterflyChestCrash(Vec3 position);
void CarrotCrash(Vec3 position, int life);
void CloudCrash(Vec3 position);
void CloudCreate(Vec3 position, DirectionType direction);
void CrystalBallCrash(Vec3 position);
void CrystalBallOn(Vec3 position);
void CrystalCrash(Vec3 position, BlockColor color);
void FlytrapCrash(Vec3 position);
void HiveCrash(Vec3 position);
void HoneyjarCrash(Vec3 position, int life);
void HyarangeaCrash(Vec3 position, const BlockInfo& info);
void JamCrash(Vec3 position, const BlockInfo& info);
void MarvaneCrash(Vec3 position);
void MushroomCrash(Vec3 position, BlockColor color);
void MushroomHouseCrash(Vec3 position);
void RafflesiaCrash(Vec3 position);
void StoneCrash(Vec3 position);
void StrawberryCrash(Vec3 position);
void TeddyBearCrash(Vec3 position);
void TreasureChestCrash(Vec3 position);

// ---- layers ----

void BubbleCrash(Vec3 position);
void CageCrash(Vec3 position);
// Dust that moves to another cell.
void DustChange(Vec3 startPosition, Vec3 endPosition);

// ---- the bonus of a won level ----

// A spark flies from the counter of moves to the block that it changes.
void BonusTime(Ref<SceneObject> root, Vec3 startPosition, Vec3 endPosition, float time);
// The player skips: all sparks on their way are gone.
void ClearBonusTimeEffect();

}  // namespace BlockAnimation
