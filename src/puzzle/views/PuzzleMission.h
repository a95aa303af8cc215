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

// The picture of a goal with the number that is left, or a tick. The number drops when the picture of what counted
// lands here.
class PuzzleMission : public Component {
 public:
  // What the goal's picture depends on besides the goal.
  struct MissionParameter {
    MissionInfo missionInfo;
    bool containsColorPotion = false;  // the level holds coloured water

    bool DisplayColorPotionSprite() const;
    static bool ContainsColorPotion(const Data::LevelData& level);
  };

  // `goals` stand in its row: one or two have room for a large picture with the number beside it.
  void Init(const MissionInfo& mission, const MissionParameter& parameter, std::size_t goals);
  // On the view of a bubble goal: it stays open while that bath goal is.
  void SetBathMission(Ref<PuzzleMission> bath);

  // Something that counted is still on its way here.
  bool IsAwaiting() const { return shown_ > left_; }

  // Something counted, so that this is left. Its picture sets off after `delay` seconds from `start`, `size` cells
  // large.
  void Collect(int left, BlockColor color, Vec3 start, float delay, float size);
  // The board has more to clear now.
  void ShowLeft(int left);

  // ---- in popups ----

  // A mark in place of the number: done or missed.
  void SetStatusChange(bool isClear);
  void SetCountChange(int remaining);

 private:
  bool FliesToGoal() const;
  float TakeTurn(float delay);
  Routine CoFly(MissionInfo mission, Vec3 start, float delay, float size);
  void Land();
  void ShowState();
  void ShowCheck(bool isChecked);
  void ShowNumber(int number);

  MissionInfo mission_;
  int left_ = 0;
  int shown_ = 0;         // the number on the screen
  double lastStart_ = 0;  // of an icon on its way
  std::vector<Ref<MissionIcon>> flying_;
  Ref<MissionIcon> icon_;
  Ref<PuzzleMission> bath_;

  // Parts of the template.
  Ref<SceneObject> picture;
  Ref<engine::Text> missionText;
  Ref<engine::Image> check;
  Ref<engine::Particles> starParticle;

  BOOST_DESCRIBE_CLASS(PuzzleMission, (), (), (), (picture, missionText, check, starParticle))
};
