#pragma once

#include "benchmarks/Bench.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/draw/Graphic.h"
#include "engine/ui/LayoutBox.h"
#include "engine/ui/Templates.h"
#include "outgame/OutgameMain.h"
#include "platform/GroundFloor.h"
#include "player/Root.h"
#include "startup/Classes.h"
#include "startup/DirectorStart.h"
#include "tests/Assets.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/screens/Screens.h"
#include "ui/widgets/TableView.h"

// The lobby of a player who has won twelve levels, settled.
struct Lobby {
  Lobby() {
    static const bool isKnown = (OpenDrawings(), RegisterClasses(), true);
    benchmark::DoNotOptimize(isKnown);
    engine::Files::SetFolder(folder.Path());
    engine::Preferences::Open();
    engine::Device::Current().facts.deviceId = "a tester's";
    Root::SetPostfix("MASTER");
    Root::SetStaticInstance(Root::LoadBinary());
    for (std::size_t stage = 0; stage < 12; ++stage) Root::Data().levelData.at(stage).record().isClear = true;
    engine::Layout::Begin();
    engine::Templates::AddScenes();
    GroundFloor::StartServices();
    world.LoadScene("OutgameV2");
    Frames(3);
    StartScreens();
    StartDirector();
    Ask(OutgameEnterParams{});
    Frames(120);
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) world.Step(1 / 60.0);
  }

  const TemporaryFolder folder;
  World world;
};

// A frame of a fast scroll through a whole list, to its end and from its beginning again. The first pass makes all the
// objects that it will ever need.
inline void MeasureScroll(benchmark::State& state, Lobby& lobby, const Ref<TableView>& list, double limit) {
  const auto objects = [&] { return lobby.world.FindAll<engine::Graphic>(true).size(); };
  const float end = list->content->GetRect().Size().y - list->Object().GetRect().Size().y;
  float place = 0;
  const auto scroll = [&] {
    place = place > end ? 0 : place + 165;
    list->content->GetRect().SetAnchoredPosition({0, place});
    lobby.Frames(1);
  };
  do scroll();
  while (place > 0);
  const std::size_t before = objects();
  for (auto _ : state) scroll();
  AtMost(state, limit);
  FigureAtMost(state, "objects made", static_cast<double>(objects() - before), 0);
}
