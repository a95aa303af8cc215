#pragma once

#include <boost/describe.hpp>
#include <vector>

#include "foundation/Host.h"
#include "puzzle/level/LevelRecords.h"

namespace Data {
struct LevelData;
}
namespace engine {
class Image;
class Particles;
class Text;
}  // namespace engine

class MissionIcon;

// One goal of the level: its picture with the number that is left, or a tick. `count` drops the moment something counts
// and decides whether the goal is met; the number on the screen drops when the picture of that something lands here.
class PuzzleMission : public Component {
 public:
  // What the goal's picture depends on besides the goal.
  struct MissionParameter {
    MissionInfo missionInfo;
    bool containsColorPosition = false;  // the level holds coloured water

    bool DisplayColorPotionSprite() const;
    static bool ContainsColorPotion(const Data::LevelData& level);
  };

  MissionInfo missionInfo;
  int count = 0;

  void Init(const MissionInfo& mission, const MissionParameter& parameter);
  // On the view of a bubble goal: it stays open while that bath goal is.
  void SetBathMission(Ref<PuzzleMission> bath);

  bool IsSuccess() const { return count < 1; }
  // Something that counted is still on its way here.
  bool IsAwaiting() const { return shown_ > count; }
  // Whether that block or layer counts for the goal now.
  bool IsCheckMission(const BlockInfo& block) const;
  bool IsCheckMission(const LayerInfo& layer) const;
  bool IsButterflyMission() const;
  bool IsMarvaneMission() const;

  // Counts what was destroyed at `start`, if it counts. Its picture sets off after `delay` seconds from `offset` beside
  // it, `size` cells large.
  void UpdateMission(const BlockInfo& block, Vec3 start, Vec3 offset, float delay, float size);
  void UpdateMission(const LayerInfo& layer, Vec3 start, Vec3 offset, float delay, float size);
  // The board has more to clear now.
  void IncreaseBubbleMission(int bubbles);
  void IncreaseCloudMission();

  // ---- in popups ----

  // A mark in place of the number: done or missed.
  void SetStatusChange(bool isClear);
  void SetCountChange(int remaining);

 private:
  void Count(const MissionInfo& mission, Vec3 start, float delay, float size);
  bool FliesToGoal() const;
  float TakeTurn(float delay);
  Routine CoFly(MissionInfo mission, Vec3 start, float delay, float size);
  void Land();
  void ShowState();
  void ShowCheck(bool isChecked);
  void ShowNumber(int number);

  int shown_ = 0;         // the number on the screen
  double lastStart_ = 0;  // of an icon on its way
  std::vector<Ref<MissionIcon>> flying_;
  Ref<MissionIcon> icon_;
  Ref<PuzzleMission> bath_;

  // Parts of the template.
  Ref<engine::Text> missionText;
  Ref<engine::Image> check;
  Ref<engine::Particles> starParticle;

  BOOST_DESCRIBE_CLASS(PuzzleMission, (), (), (), (missionText, check, starParticle))
};
