#include "startup/DirectorStart.h"

#include "engine/device/Device.h"
#include "foundation/Guard.h"
#include "puzzle/level/Root.h"
#include "session/Director.h"
#include "session/Music.h"
#include "utilities/QualitySettingHandler.h"

namespace {

// All devices draw at the same rate, whatever quality the slower ones get.
void SetUpDevice() {
  QualitySettingHandler::Initialize();
  LowMemoryHandler::Initialize();
  engine::Device::Current().settings.frameRate = 60;
}

// The newest level can be played even if the win before it was saved by a version that forgot to say so.
void UnlockLastLevel() {
  Data::Root& root = Root::Data();
  Data::LevelRecordData& last = root.levelData.at(static_cast<std::size_t>(root.LastLevel()));
  if (!last.record().locked) return;
  last.record().locked = false;
  last.SaveContext();
}

}  // namespace

// A step that fails takes no other along.
void StartDirector() {
  static constexpr void (*steps[])() = {
      SetUpDevice,
      [] { Music::ApplyOptions(); },
      UnlockLastLevel,
      [] { Director::Instance().SetTodaySessionCount(); },
  };
  for (const auto step : steps) try {
      step();
    } catch (...) {
      LogCaught(std::source_location::current());
    }
}
