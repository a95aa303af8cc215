#include <cmath>
#include <string>

#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "foundation/ZDSoundHelper.h"
#include "puzzle/views/BlockChild.h"
#include "puzzle/views/BlockKinds.h"
#include "puzzle/views/BlockSound.h"

// The views of blocks that are one picture in several states. Nobody but the block itself knows them: their templates
// hold the states as clips, and each class says which of them a record asks for.

using enum BlockBlocker;

class StateView : public BlockChild {
 protected:
  void Show(const std::string& clip) { Get<engine::Animator>()->Play(clip); }
  // One that loops. Those on the board do not move in step.
  void Loop(const std::string& clip) {
    const float share = static_cast<float>(Object().Id()) * 0.618f;
    Get<engine::Animator>()->Play(clip, share - std::floor(share));
  }
};

// ---- specials ----

class FireRocketIdleHandler : public StateView {
 public:
  void SetData(const BlockInfo& info, bool) override { Loop(info.Is(BlockItem::COL) ? "Vertical" : "Horizontal"); }
};

class BombIdleHandler : public StateView {
 public:
  void SetData(const BlockInfo&, bool) override { Loop("idle"); }
};

class CubeIdleHandler : public StateView {
 public:
  void SetData(const BlockInfo& info, bool) override {
    Show(ColorName(info.blockColor));
    Loop("idle");
  }
};

// ---- obstacles ----

class BeeHandler : public StateView {
 public:
  void SetData(const BlockInfo&, bool) override { Loop("idle"); }
};

class TeddyBearIdleHandler : public StateView {
 public:
  void SetData(const BlockInfo&, bool) override { Loop("idle"); }
};

// A picture for each life, and a jolt when it loses one.
class WearingView : public StateView {
 public:
  void SetData(const BlockInfo& info, bool isFirst) override {
    const int before = std::exchange(life_, info.blockLife);
    if (life_ == before && !isFirst) return;
    Show("life" + std::to_string(life_));
    if (isFirst) return;
    BlockSound::Play(sound_);
    Show("hit");
  }

 protected:
  explicit WearingView(std::string_view sound = {}) : sound_(sound) {}

 private:
  int life_ = 0;
  std::string_view sound_;
};

// The growth on a brick.
class VinesHandler : public WearingView {};
class HoneyjarHandler : public WearingView {};
class HiveHandler : public WearingView {
 public:
  HiveHandler() : WearingView(BlockSound::NameOf(HIVE, 0)) {}
};
class RafflesiaHandler : public WearingView {
 public:
  RafflesiaHandler() : WearingView(BlockSound::NameOf(RAFFLESIA, 0)) {}
};

// It gapes when it is hit, and shuts its mouth again when it is left alone for a turn.
class FlytrapHandler : public StateView {
 public:
  void SetData(const BlockInfo& info, bool isFirst) override {
    const int before = std::exchange(life_, info.blockLife);
    const bool isShut = life_ >= 1;
    if (isFirst) return Loop(isShut ? "life2" : "life1");
    if (life_ == before) return;
    BlockSound::Play(FLYTRAP, isShut ? 0 : 1);
    Show(isShut ? "goLife2" : "goLife1");
  }

 private:
  int life_ = 0;
};

class StrawberryHandler : public StateView {
 public:
  void SetData(const BlockInfo& info, bool) override {
    const bool isOpen = info.Is(STRAWBERRYOPEN);
    if (isOpen) ZDSoundHelper::PlayOnce(BlockSound::NameOf(STRAWBERRYOPEN, 0));  // many wake at once
    Show(isOpen ? "open" : "close");
  }
};

class WaterIdleHandler : public StateView {
 public:
  void SetData(const BlockInfo& info, bool) override {
    if (!info.Is(BlockType::WATER)) return Show("empty");
    Show(ColorName(info.blockColor));
    Loop("full");
  }
};

// It is the plain tile of its colour; the template shows what gives it away.
class ChameleonHandler : public BlockChild {
 public:
  void SetData(const BlockInfo&, bool) override {}
};

// ---- the heroines ----

class LumiHandler : public StateView {
 public:
  void SetData(const BlockInfo&, bool) override { SetWater(false); }
  void SetWater(bool isWater) override {
    isWater_ = isWater;
    Loop(isWater_ ? "waterIdle" : "idle");
  }
  void ShowWay(MoveDirectionType direction) override {
    if (direction == MoveDirectionType::NONE) return SetWater(isWater_);
    Show(direction == MoveDirectionType::UP ? "up" : "down");
  }

 private:
  bool isWater_ = false;
};
class SmallLumiHandler : public LumiHandler {};
class BigLumiHandler : public LumiHandler {};

// ---- for the templates ----

BOOST_DESCRIBE_STRUCT(FireRocketIdleHandler, (), ())
BOOST_DESCRIBE_STRUCT(BombIdleHandler, (), ())
BOOST_DESCRIBE_STRUCT(CubeIdleHandler, (), ())
BOOST_DESCRIBE_STRUCT(BeeHandler, (), ())
BOOST_DESCRIBE_STRUCT(TeddyBearIdleHandler, (), ())
BOOST_DESCRIBE_STRUCT(VinesHandler, (), ())
BOOST_DESCRIBE_STRUCT(HoneyjarHandler, (), ())
BOOST_DESCRIBE_STRUCT(HiveHandler, (), ())
BOOST_DESCRIBE_STRUCT(RafflesiaHandler, (), ())
BOOST_DESCRIBE_STRUCT(FlytrapHandler, (), ())
BOOST_DESCRIBE_STRUCT(StrawberryHandler, (), ())
BOOST_DESCRIBE_STRUCT(WaterIdleHandler, (), ())
BOOST_DESCRIBE_STRUCT(ChameleonHandler, (), ())
BOOST_DESCRIBE_STRUCT(SmallLumiHandler, (), ())
BOOST_DESCRIBE_STRUCT(BigLumiHandler, (), ())

void RegisterBlockStates() {
  engine::Register<FireRocketIdleHandler>("FireRocketIdleHandler");
  engine::Register<BombIdleHandler>("BombIdleHandler");
  engine::Register<CubeIdleHandler>("CubeIdleHandler");
  engine::Register<BeeHandler>("BeeHandler");
  engine::Register<TeddyBearIdleHandler>("TeddyBearIdleHandler");
  engine::Register<VinesHandler>("VinesHandler");
  engine::Register<HoneyjarHandler>("HoneyjarHandler");
  engine::Register<HiveHandler>("HiveHandler");
  engine::Register<RafflesiaHandler>("RafflesiaHandler");
  engine::Register<FlytrapHandler>("FlytrapHandler");
  engine::Register<StrawberryHandler>("StrawberryHandler");
  engine::Register<WaterIdleHandler>("WaterIdleHandler");
  engine::Register<ChameleonHandler>("ChameleonHandler");
  engine::Register<SmallLumiHandler>("SmallLumiHandler");
  engine::Register<BigLumiHandler>("BigLumiHandler");
}
