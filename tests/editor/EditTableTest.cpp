/*
 * Runs the editor's scene with simulated input on a copy of the game's levels and checks the open
 * level, its files and the scene on show. The fixture copies the assets, points Resources and the
 * folder for files at temporary places, starts the services, loads the scene and starts the editor
 * last. Tests aim the mouse with PixelOf and use the keys with Press and Hold. Run steps the world
 * in frames of 0.02 seconds, so input is followed by a Run before its effect is checked.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "config/LocalizationHelper.h"
#include "editor/EditDesk.h"
#include "editor/Editor.h"
#include "editor/Palette.h"
#include "engine/controls/TextInput.h"
#include "engine/device/Alerts.h"
#include "engine/device/Device.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/LayoutBox.h"
#include "engine/ui/Templates.h"
#include "platform/GroundFloor.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/level/Coordinate.h"
#include "session/Course.h"
#include "startup/Classes.h"
#include "tests/Assets.h"
#include "tests/editor/DrawnLevels.h"
#include "ui/screens/SceneUIManager.h"

using engine::Input;
using engine::Key;

namespace {

// The whole editor on a copy of the game's levels, with a designer's hands.
class EditTable : public testing::Test {
 protected:
  EditTable() {
    namespace fs = std::filesystem;
    // Art is left out of the copy, and CopyLevels brings the levels without their drafts.
    // Templates read the real folder, while Resources, and with it what the editor saves, uses the
    // copy.
    for (const fs::directory_entry& entry : fs::directory_iterator("assets"))
      if (const std::string name = entry.path().filename(); name != "art" && name != "levels")
        fs::copy(entry.path(), assets / name, fs::copy_options::recursive);
    CopyLevels(assets / "levels");
    static const bool isKnown = (OpenDrawings(), RegisterClasses(), RegisterEditor(), true);
    (void)isKnown;
    engine::Templates::Open("assets");
    engine::Resources::Open(assets.Path());
    // The temporary folder has to be set before the preferences are opened and written to.
    engine::Files::SetFolder(own.Path());
    engine::Preferences::Open();
    // This preference counts from 1, so 81 opens stage 80.
    engine::Preferences::SetText("EditLevel", "81");
    engine::Device::Current().facts.screenSize = {1280, 720};
    LocalizationHelper::Initialize();
    engine::Layout::Begin();
    engine::Templates::AddScenes();
    engine::Pointer::Current();
    GroundFloor::StartServices();
    world.LoadScene("IngameV2_Edit");
    Run(0.1);
    StartEditor();
    Run(0.5);
  }
  ~EditTable() override { engine::Resources::Open("assets"); }

  void Run(double seconds) {
    // The margin of 0.001 absorbs the rounding of the added steps, so that 0.04 seconds are two
    // frames and not three.
    for (double time = 0; time < seconds - 0.001; time += 0.02) world.Step(0.02);
  }
  void Hold(Key key, double seconds) {
    Input::Current().KeyDown(key);
    Run(seconds);
    Input::Current().KeyUp(key);
    Run(0.04);
  }
  // The key is down for one frame and up for two, so that pressing it again counts as a new press.
  void Press(Key key) { Hold(key, 0.02); }
  Vec2 PixelOf(Point cell) {
    return engine::Canvas::ToScreen(*world.Find("Board"), Coordinate::PuzzleToWorld(cell).XY());
  }

  // Members are destroyed in reverse order, so the world is gone before the two folders are.
  const TemporaryFolder assets, own;
  World world;
  OpenLevel& level = OpenLevel::Current();
};

}  // namespace

TEST_F(EditTable, PaintsWhatTheMouseDoes) {
  const Point brooch{2, 0};
  Input::Current().TouchMove(PixelOf(brooch));
  Run(0.02);
  // The right button erases below the pointer, which is why the mouse was moved to the cell first.
  Press(Key::MouseRight);
  EXPECT_EQ(level.Faults().size(), 1u) << "two are wanted";
  EXPECT_TRUE(level.IsChanged());

  const auto isBrooch = [](const Palette::Kind& kind) { return kind.name == "BROOCH"; };
  Palette::Current().Take(
      static_cast<std::size_t>(std::ranges::find_if(Palette::Kinds(), isBrooch) - Palette::Kinds().begin()));
  Input::Current().Tap(PixelOf(brooch));
  Run(0.06);
  EXPECT_TRUE(level.Faults().empty());
  // Painting back what was erased makes the level equal to the saved one, and that counts as
  // unchanged, in spite of two edits.
  EXPECT_FALSE(level.IsChanged());

  // A hand so fast that a frame sees only both ends of its way.
  Input::Current().TouchDown(PixelOf({0, 5}));
  Run(0.02);
  Input::Current().TouchMove(PixelOf({6, 5}));
  Run(0.02);
  Input::Current().TouchUp(PixelOf({6, 5}));
  Run(0.04);
  // Blocks lie column by column, 6 to a column, so {x, 5} is at x * 6 + 5. The stroke has to fill
  // cells 1 to 5, over which no frame saw the pointer.
  for (std::size_t x = 0; x < 7; ++x) EXPECT_TRUE(level.Level().blockInfo[x * 6 + 5].Is(BlockBlocker::BROOCH)) << x;

  // Over the brushes it paints nothing that they hide.
  for (int i = 0; i < 2; ++i) Press(Key::Up);
  // The way down from {3, 4} ends below the brushes: {3, 3}, at index 21, is painted, but {3, 0},
  // at index 18, is not.
  Input::Current().TouchDown(PixelOf({3, 4}));
  Run(0.02);
  Input::Current().TouchMove(PixelOf({3, 0}));
  Run(0.02);
  Input::Current().TouchUp(PixelOf({3, 0}));
  Run(0.04);
  EXPECT_TRUE(level.Level().blockInfo[3 * 6 + 3].Is(BlockBlocker::BROOCH));
  EXPECT_FALSE(level.Level().blockInfo[3 * 6].Is(BlockBlocker::BROOCH));
}

TEST_F(EditTable, ObeysItsKeys) {
  const Data::LevelGameData before = level.Level();
  // Three Lefts with the right shift take the width from 7 to 4, with the left shift from 4 back
  // to 7. The level must then equal the first one, so the columns return with what was in them.
  for (const Key shift : {Key::RightShift, Key::LeftShift}) {
    Input::Current().KeyDown(shift);
    for (int i = 0; i < 3; ++i) Press(Key::Left);
    EXPECT_EQ(level.Level().width, shift == Key::RightShift ? 4 : 7);
    Input::Current().KeyUp(shift);
    Run(0.02);
  }
  EXPECT_EQ(level.Level(), before);
  Input::Current().KeyDown(Key::LeftControl);
  Press(Key::Z);
  EXPECT_EQ(level.Stage(), 80) << "the hand meant another program's";
  Input::Current().KeyUp(Key::LeftControl);
  Press(Key::X);
  EXPECT_EQ(level.Stage(), 81);
  // One step back comes with the press and six more while the key is held: 81 - 7 = 74.
  Hold(Key::Z, 0.92);
  EXPECT_EQ(level.Stage(), 81 - 1 - 6) << "once, and after a while ten times a second";
}

TEST_F(EditTable, SavesWhatWasTypedLast) {
  engine::Alerts::Current().answerer = [](const engine::Alert&) { return true; };  // it has no author
  engine::TextInput& field = world.Make("Field").Add<engine::TextInput>();
  // The typed number reaches the level when the editing ends, not while the text is set.
  field.ended.Add([this](const std::string& text) {
    level.Change([&text](Data::LevelGameData& now) { now.touchLimit = std::stoi(text); });
  });
  field.BeginEditing();
  field.SetText("17");
  Press(Key::X);
  EXPECT_EQ(level.Stage(), 80) << "a letter is no command";
  // The test doesn't end the editing itself. Saving has to do so before it writes, or the 17 would
  // miss the file.
  Input::Current().KeyDown(Key::LeftControl);
  Press(Key::S);
  Run(0.1);
  EXPECT_FALSE(level.IsChanged());
  EXPECT_NE(engine::Files::Read(assets / "levels/80.json")->find("\"touchLimit\": 17"), std::string::npos);
}

TEST_F(EditTable, PlaysTheDraftAtOnceAndComesBack) {
  level.Change([](Data::LevelGameData& now) { now.touchLimit = 9; });
  // Kept to show that the nine moves are played from the draft and that neither playing nor coming
  // back saves them.
  const auto file = engine::Files::Read(assets / "levels/80.json");
  Press(Key::A);
  Run(0.2);
  const Ref<PuzzleCtrl> played = world.FindFirst<PuzzleCtrl>();
  ASSERT_TRUE(played);
  EXPECT_EQ(played->touchLimit, 9);
  EXPECT_FALSE(played->IsTouchBlocker()) << "the first tap counts";
  Press(Key::Back);
  Run(0.3);
  EXPECT_FALSE(world.FindFirst<PuzzleCtrl>());
  EXPECT_EQ(SceneUIManager::Instance()->CurrentSceneName(), "IngameV2_Edit");
  EXPECT_TRUE(level.IsChanged());
  EXPECT_EQ(engine::Files::Read(assets / "levels/80.json"), file);

  // At its end it can be looked at before it goes.
  Press(Key::A);
  Run(0.2);
  // The board outlives the end of the course: after one second it is still there, after two it is
  // gone.
  Course::Current().leave(true);
  Run(1);
  EXPECT_TRUE(world.FindFirst<PuzzleCtrl>());
  Run(1);
  EXPECT_FALSE(world.FindFirst<PuzzleCtrl>());
}

TEST_F(EditTable, FitsTheBoardIntoAnyWindow) {
  level.Open(115);  // 9 x 15 cells, larger than the window in play
  // The sizes are wide, narrow and nearly square; the last is the one the fixture began with, so
  // the board must also find its way back.
  for (const Vec2 window : {Vec2{2560, 1440}, {600, 1000}, {1000, 900}, {1280, 720}}) {
    engine::Device::Current().facts.screenSize = window;
    Run(0.1);
    const engine::Box room = EditDesk::Instance()->BoardRoom();
    EXPECT_GT(room.height, window.y / 3);
    for (const Point corner : {Point{0, 0}, {level.Level().width - 1, level.Level().height - 1}})
      EXPECT_TRUE(room.Contains(PixelOf(corner))) << window.x << ": " << corner.ToString();
  }
}
