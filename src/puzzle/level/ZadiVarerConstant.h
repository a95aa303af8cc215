/*
 * Groups the puzzle's numbers into nested plain structs, each with its default beside the field
 * and a Boost.Describe list that makes the field visible to reflection. The groups meet as four
 * members of one table, which Instance() hands out and Save() stores through the base.
 * BlockAnimation, for one, reads times and sizes from it whenever an effect starts. A new field
 * needs both its declaration and an entry in the list of its struct, or code that walks the
 * described members passes it by.
 */
#pragma once

#include "foundation/SettingsAsset.h"

// The puzzle's tuning table: durations, sizes, points and the motion of falling blocks. Readers ask Instance() at the
// moment of use; a stored table overrides the built-in values.
struct ZadiVarerConstant : BidirectionalScriptableBase<ZadiVarerConstant> {
  static constexpr std::string_view assetPath = "Serialization/ZadiVarerConstant";

  // Waits of a turn, in seconds; the angle is in degrees.
  struct TurnTiming {
    float boosterFirstDelay = 0.2f;
    float boosterGap = 0.3f;
    float clearPreDelay = 0.5f;
    float composedNormalMatchDuration = 0.3f;
    float gameOverWaitingDuration = 1;
    float gameOverWaitingDurationByTouchLimit = 1;
    float cloudSetDuration = 0.4f;
    float chameleonWSetDuration1 = 0.2f;
    float chameleonWSetDuration2 = 0.2f;
    float colorPotSetDuration1 = 0.2f;
    float colorPotSetDuration2 = 0.2f;
    float shuffleGap = 0.1f;
    float jewelBlastDelay = 0.2f;
    float clearChangeBlockDelay = 1.5f;
    float changeItemGap = 0.2f;
    float changeItemMiddleDelay = 1.31f;
    float clearPostDelay = 0.2f;
    float mapMoveDuration = 0.5f;
    float crushAnimationDuration = 0.5f;
    float rotateDurationWhenInvalidTouchArea = 0.5f;
    float rotateAngleWhenInvalidTouchArea = 30;
    // The four lists are bases, public, protected and private members. Boost.Describe takes the
    // names from the identifiers, so renaming a field also changes the name that reflection
    // reports.
    BOOST_DESCRIBE_CLASS(TurnTiming, (),
                         (boosterFirstDelay, boosterGap, clearPreDelay, composedNormalMatchDuration,
                          gameOverWaitingDuration, gameOverWaitingDurationByTouchLimit, cloudSetDuration,
                          chameleonWSetDuration1, chameleonWSetDuration2, colorPotSetDuration1, colorPotSetDuration2,
                          shuffleGap, jewelBlastDelay, clearChangeBlockDelay, changeItemGap, changeItemMiddleDelay,
                          clearPostDelay, mapMoveDuration, crushAnimationDuration, rotateDurationWhenInvalidTouchArea,
                          rotateAngleWhenInvalidTouchArea),
                         (), ())
  };

  // With them, how long each destroy effect stays. Numbers are stages of one effect.
  struct Timing : TurnTiming {
    float normalCrashWaitingTime = 1.5f;
    float broochCrashWaitingTime = 1.5f;
    float cageCrashWaitingTime = 1.5f;
    // Each hit on a brick is an effect of its own: leaf, flower and stones all stay this long.
    float brickCrashWaitingTime = 2;
    // Serves the lid and the opening jar alike; each is shown by a separate hit.
    float jamCrashWaitingTime = 2;
    // The three stages run one after another, so two bombs together take 0.36 + 1.7 + 1 = 3.06
    // seconds by default.
    float bombXCrashWaitingTime1 = 0.36f;
    float bombXCrashWaitingTime2 = 1.7f;
    float bombXCrashWaitingTime3 = 1;
    // A short flash, then the burst: 0.2 + 1.5 = 1.7 seconds in all. The sound comes with the
    // burst.
    float bombCrashWaitingTime1 = 0.2f;
    float bombCrashWaitingTime2 = 1.5f;
    // For the row booster. The column booster has its own time below, and a rocket that goes off
    // without a booster takes the third, whatever its direction.
    float rocketCrashWaitingTimeUseItem = 1.2f;
    float rocketColCrashWaitingTimeUseItem = 3;
    float rocketCrashWaitingTimeNoItem = 2.2f;
    // The shot follows the first stage, so the whole effect takes 1.03 + 1.1 = 2.13 seconds.
    float bombRocketCrashWaitingTime1 = 1.03f;
    float bombRocketCrashWaitingTime2 = 1.1f;
    // Half a second of swing before the hit, which brings the sound of the hammer.
    float drillCrashWaitingTime1 = 0.5f;
    float drillCrashWaitingTime2 = 1;
    float hyarangeaCrashWaitingTime = 2;
    float acornCrashWaitingTime = 3;
    float mushroomCrashWaitingTime = 3;
    float mushroomHouseCrashWaitingTime = 3;
    float appleCrashWaitingTime = 2;
    float crystalCrashWaitingTime = 1.5f;
    float bubbleCrashWaitingTime = 1.5f;
    // One time for both pictures, that of water and that of the hole.
    float waterCrashWaitingTime = 2;
    float rafflesiaCrashWaitingTime = 1.5f;
    float treasureCrashWaitingTime = 1.5f;
    float cloudCrashWaitingTime = 1.5f;
    float cloudCreateWaitingTime = 0.5f;
    // Not a stage but a deduction: the gathering stage lasts the crush time less this value. With
    // a crush time of 2 it lasts 1.5 seconds. The crush time has to be the longer of the two, or
    // the stage gets a negative length.
    float cubeStateCrashFirstDecrasingTime = 0.5f;
    float cubeStateCrashWaitingTime = 1.6f;
    float marvaneCrashWaitingTime = 1.5f;
    float carrotCrashWaitingTime = 1.5f;
    float honeyJarCrashWaitingTime = 1.5f;
    float flytrapCrashWaitingTime = 2;
    // How long the beam takes to grow to its full length. How long it stays is settled by the
    // caller's crush time.
    float cubeBeamWaitingTime = 0.3f;
    float strawberryCrashWaitingTime = 1;
    // These three are added up and played as one stage: 0.05 + 1.25 + 2 = 3.3 seconds.
    float cubeDoubleCrashWaitingTime1 = 0.05f;
    float cubeDoubleCrashWaitingTime2 = 1.25f;
    float cubeDoubleCrashWaitingTime3 = 2;
    // Sets both the flight of the dust and the length of its effect, so the two end together.
    float dustChangeWaitingTime = 0.833f;
    float composesCrashWaitingTime = 0.6f;
    float bathCrashWaitingTime = 1.5f;
    float butterflyChestCrashWaitingTime = 1.5f;
    float hiveCrashWaitingTime = 2;
    float crystalBallOnWaitingTime = 1.5f;
    float crystalBallCrashWaitingTime = 1.5f;
    float stoneCrashWaitingTime = 1.5f;
    // Lists only the fields added here. Those of TurnTiming come in through the base list, so a
    // reader must ask for inherited members to see them.
    BOOST_DESCRIBE_CLASS(
        Timing, (TurnTiming),
        (normalCrashWaitingTime, broochCrashWaitingTime, cageCrashWaitingTime, brickCrashWaitingTime,
         jamCrashWaitingTime, bombXCrashWaitingTime1, bombXCrashWaitingTime2, bombXCrashWaitingTime3,
         bombCrashWaitingTime1, bombCrashWaitingTime2, rocketCrashWaitingTimeUseItem, rocketColCrashWaitingTimeUseItem,
         rocketCrashWaitingTimeNoItem, bombRocketCrashWaitingTime1, bombRocketCrashWaitingTime2, drillCrashWaitingTime1,
         drillCrashWaitingTime2, hyarangeaCrashWaitingTime, acornCrashWaitingTime, mushroomCrashWaitingTime,
         mushroomHouseCrashWaitingTime, appleCrashWaitingTime, crystalCrashWaitingTime, bubbleCrashWaitingTime,
         waterCrashWaitingTime, rafflesiaCrashWaitingTime, treasureCrashWaitingTime, cloudCrashWaitingTime,
         cloudCreateWaitingTime, cubeStateCrashFirstDecrasingTime, cubeStateCrashWaitingTime, marvaneCrashWaitingTime,
         carrotCrashWaitingTime, honeyJarCrashWaitingTime, flytrapCrashWaitingTime, cubeBeamWaitingTime,
         strawberryCrashWaitingTime, cubeDoubleCrashWaitingTime1, cubeDoubleCrashWaitingTime2,
         cubeDoubleCrashWaitingTime3, dustChangeWaitingTime, composesCrashWaitingTime, bathCrashWaitingTime,
         butterflyChestCrashWaitingTime, hiveCrashWaitingTime, crystalBallOnWaitingTime, crystalBallCrashWaitingTime,
         stoneCrashWaitingTime),
        (), ())
  };

  // Scales of the views within their cells.
  struct Size {
    // Multiplied by the width of a cell: at a width of 2 an effect gets a scale of 1.7.
    float blockSize = 0.85f;
    // The effects of bubbles and cages are scaled by blockSize, so this value does not reach them.
    float layerSize = 0.86f;
    BOOST_DESCRIBE_CLASS(Size, (), (blockSize, layerSize), (), ())
  };

  // Points. The last two are given for each move that is left.
  struct Score {
    int normalBlock = 10;
    int water = 500;
    int col = 200;
    int row = 200;
    int bomb = 500;
    int pop = 1000;
    int colrow = 600;
    int bigcolrow = 1100;
    int bigbomb = 1000;
    int extendcolrow = 1300;
    int extendbomb = 1500;
    int bigpop = 8000;
    int smallSinker = 2500;
    int bigSinker = 10000;
    int hyarangea = 500;
    int brick = 500;
    int bee = 1000;
    int cloud = 500;
    int rafflesia = 500;
    int colorbrick = 500;
    int acorn = 250;
    int colorpotion = 250;
    int balloon = 500;
    int jam = 500;
    int colorhyarangea = 500;
    int flytrap = 500;
    int hive = 5000;
    int mushroom = 1000;
    int metalbrick = 1000;
    int apple = 500;
    int carrot = 500;
    int carrotempty = 10;
    int bubble = 500;
    int cage = 10;
    int cagearound = 10;
    int honeyjar = 500;
    int strawberryclose = 500;
    int strawberryopen = 500;
    int marvane = 500;
    int skipScoreTouchLimitMultiplyValue1 = 2000;
    int skipScoreTouchLimitMultiplyValue2 = 200;
    BOOST_DESCRIBE_CLASS(Score, (),
                         (normalBlock, water, col, row, bomb, pop, colrow, bigcolrow, bigbomb, extendcolrow, extendbomb,
                          bigpop, smallSinker, bigSinker, hyarangea, brick, bee, cloud, rafflesia, colorbrick, acorn,
                          colorpotion, balloon, jam, colorhyarangea, flytrap, hive, mushroom, metalbrick, apple, carrot,
                          carrotempty, bubble, cage, cagearound, honeyjar, strawberryclose, strawberryopen, marvane,
                          skipScoreTouchLimitMultiplyValue1, skipScoreTouchLimitMultiplyValue2),
                         (), ())
  };

  // How blocks fall, in air and in water.
  struct GeneralValues {
    float missionRootPivot = 0.77f;
    // Air and water have a pair each, so one can be tuned without touching the other.
    float blockLimitTimeNormal = 0.7f;
    float blockGravityScaleNormal = 1;
    float blockLimitTimeInWater = 0.4f;
    float blockGravityScaleInWater = 0.5f;
    BOOST_DESCRIBE_CLASS(GeneralValues, (),
                         (missionRootPivot, blockLimitTimeNormal, blockGravityScaleNormal, blockLimitTimeInWater,
                          blockGravityScaleInWater),
                         (), ())
  };

  Timing timing;
  Size size;
  Score score;
  GeneralValues generalValues;

  // Hides the base's function of the same name. The definition must therefore name the base, or it
  // would call itself without end. The reference is writable, so readers that only look should
  // bind it as const, as BlockAnimation does.
  static ZadiVarerConstant& Instance();
  // Passes on the base's result; the caller has to look at it to learn how the saving went.
  bool Save() const;

  BOOST_DESCRIBE_CLASS(ZadiVarerConstant, (), (timing, size, score, generalValues), (), ())
};
