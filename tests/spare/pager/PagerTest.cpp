/*
 * Drives a pager, its dots and a grid of cells by stepping a world in frames of 0.02 seconds. Open
 * builds the pager from a template written on the spot, Drag plays a finger on it, and the signals
 * changed and arrived are gathered as text, which Told hands out and empties. A change is told at
 * once and an arrival when the pages have come to rest, so the tests can tell a glide that ended
 * from one that was dropped.
 */
#include "spare/pager/Pager.h"

#include <gmock/gmock.h>

#include "engine/controls/Input.h"
#include "engine/device/Device.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/EngineClasses.h"
#include "spare/pager/CenterGridLayoutGroup.h"
#include "spare/pager/LevelPages.h"
#include "tests/TemplateFolder.h"

using testing::ElementsAre;

namespace {

// A window of 1000 × 1000 pixels, each a unit. Pages are as wide as it is unless a test says otherwise.
class PagerTest : public testing::Test {
 protected:
  PagerTest() {
    static const bool isReady = (engine::RegisterEngineClasses(), engine::Register<Pager>("Pager"),
                                 engine::Register<CenterGridLayoutGroup>("CenterGridLayoutGroup"), true);
    (void)isReady;
    engine::Device::Current().facts.screenSize = {1000, 1000};
    engine::Pointer::Current();
    engine::Layout::Begin();
  }
  // Both strings are pasted into the JSON as they are, so each must be a list of members without a
  // comma at its end.
  Pager& Open(const std::string& pages, const std::string& fields = R"("gap": 0)") {
    templates.Write("Pages", R"({ "class": { "Pager": { "viewport": null, )" + fields +
                                 R"( } }, "inset": 0, "hits": true,
        "Content": {)" + pages + R"(}, "Dots": { "row": 5, "bottom": 0,
        "Here": { "size": [10, 10] }, "Other": { "size": [10, 10] } } })");
    auto& canvas = world.Make("canvas").Add<engine::Canvas>();
    canvas.reference = {1000, 1000};
    canvas.kind = engine::CanvasKind::Overlay;
    Pager& pager = *engine::Templates::Make("Pages", &canvas.Object())->Get<Pager>();
    pager.changed.Add([this](int page) { told += " to " + std::to_string(page); });
    pager.arrived.Add([this](int page) { told += " at " + std::to_string(page); });
    Frames(2);
    return pager;
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) world.Step(0.02);
  }
  // The pages go so many pixels to the left, in so many frames.
  void Drag(float way, int frames) {
    engine::Input& input = engine::Input::Current();
    // Starts near the edge it moves away from, so that long ways stay inside the window: 510 to
    // the left goes from 880 to 370. The 20 pixels that begin the drag are not part of the way.
    const float first = way > 0 ? 900 : 100, begin = way > 0 ? first - 20 : first + 20;
    input.TouchDown({first, 500});
    Frames(1);
    input.TouchMove({begin, 500});  // the press becomes a drag
    Frames(1);
    for (int i = 1; i <= frames; ++i) {
      input.TouchMove({begin - way * static_cast<float>(i) / static_cast<float>(frames), 500});
      Frames(1);
    }
    input.TouchUp({begin - way, 500});
    Frames(1);
  }
  std::string Told() { return std::exchange(told, {}); }

  TemplateFolder templates;
  World world;
  std::string told;
};

const std::string onePage = R"("Page": { "size": [1000, 400] })";

TEST_F(PagerTest, LettingGoTurnsThePage) {
  Pager& pager = Open(onePage);
  std::vector<int> filled;
  pager.ShowPages(5, [&](const Ref<SceneObject>&, int page) { filled.push_back(page); });
  struct Case {
    PageTurn turn;
    float way;
    int frames, page;
  };
  constexpr int slow = 30, quick = 2;
  using enum PageTurn;
  // The slow drags close in on the limit of each kind for a page of 1000: between 190 and 210 for
  // Light, 240 and 260 for Firm, 490 and 510 for Nearest. A quick one covers 50 pixels in 0.04
  // seconds and turns the page with Light and Nearest, but not with Firm.
  for (const auto& [turn, way, frames, page] :
       {Case{Light, 190, slow, 2}, Case{Light, 210, slow, 3}, Case{Light, 50, quick, 3}, Case{Firm, 240, slow, 2},
        Case{Firm, 260, slow, 3}, Case{Firm, 50, quick, 2}, Case{Nearest, 490, slow, 2}, Case{Nearest, 510, slow, 3},
        Case{Nearest, 50, quick, 3}, Case{Nearest, -50, quick, 1}, Case{Light, -210, slow, 1}}) {
    pager.turn = turn;
    pager.ChangePage(2);
    Drag(way, frames);
    // The page is settled on letting go; the glide to it needs the frames that follow.
    EXPECT_EQ(pager.PageIndex(), page) << static_cast<int>(turn) << ": " << way;
    Frames(30);
    EXPECT_FLOAT_EQ(pager.content->GetRect().AnchoredPosition().x, -1000.f * static_cast<float>(page));
  }
  EXPECT_LE(pager.content->Children().size(), 3u) << "pages out of view serve again";

  // There are five pages, so 9 ends up at the last one, 4.
  pager.ChangePage(9);
  Told();
  filled.clear();
  // The turn is still Light from the last case, so 300 would be enough. At the last page the
  // content springs back instead, which counts as an arrival but not as a change.
  Drag(300, slow);
  Frames(30);
  EXPECT_EQ(Told(), " at 4") << "behind the last page there is none";
  EXPECT_THAT(filled, ElementsAre());
  pager.ChangePage(3, 0.5f);
  EXPECT_EQ(Told(), " to 3") << "at once";
  Frames(30);
  EXPECT_EQ(Told(), " at 3");
}

TEST_F(PagerTest, AChangeOfPagesOrOfTheWindowEndsAGlide) {
  Pager& pager = Open(onePage);
  const auto place = [&] { return pager.content->GetRect().AnchoredPosition().x; };
  pager.ShowPages(5, {});
  pager.ChangePage(3, 1);
  Frames(10);
  // Page 3 is gone, so the glide is dropped without an arrival and the first page stands at 0. The
  // 60 frames outlast what was left of the glide, which would show if it still ran.
  pager.ShowPages(2, {});
  Frames(60);
  EXPECT_EQ(Told(), " to 3");
  EXPECT_FLOAT_EQ(place(), 0);
  pager.ChangePage(1, 1);
  Frames(10);
  engine::Device::Current().facts.screenSize = {2000, 1000};
  // A new window size finishes the glide instead of dropping it: the arrival is told within two
  // frames, long before the second is over.
  engine::Device::Current().screenChanged();
  Frames(2);
  EXPECT_EQ(Told(), " to 1 at 1");
  EXPECT_FLOAT_EQ(pager.content->Children()[1]->WorldPosition().x, pager.Object().WorldPosition().x);
  Frames(60);
  EXPECT_FLOAT_EQ(place(), -1000);
}

TEST_F(PagerTest, ShowsItsOwnPagesAndADotForEach) {
  // Pages lie 600 + 50 = 650 apart. With the first centred at 500, the second spans 850 to 1450
  // and the third begins at 1500, outside the window.
  Pager& pager = Open(R"("each": { "size": [600, 400] }, "First": {}, "Second": {}, "Third": {})", R"("gap": 50)");
  const auto isSeen = [&](const char* page) { return pager.content->Find(page)->IsActive(); };
  EXPECT_FLOAT_EQ(pager.content->Find("First")->WorldPosition().x, 500) << "in the middle";
  EXPECT_TRUE(isSeen("Second")) << "it looks in from the side";
  EXPECT_FALSE(isSeen("Third"));
  pager.ChangePage(2);
  EXPECT_FLOAT_EQ(pager.content->Find("Third")->WorldPosition().x, 500);
  EXPECT_FALSE(isSeen("First"));
  const auto& dots = pager.dots->Children();
  ASSERT_EQ(dots.size(), 3u);
  EXPECT_EQ(dots[2]->name, "Here");
  pager.ShowPages(5, {});
  ASSERT_EQ(dots.size(), 5u);
  EXPECT_EQ(dots[0]->name, "Here");
  EXPECT_EQ(dots[4]->name, "Other");
  // Dots that are not needed are hidden but kept, so the third can still be asked.
  pager.ShowPages(2, {});
  EXPECT_TRUE(dots[1]->IsActive());
  EXPECT_FALSE(dots[2]->IsActive());
}

TEST_F(PagerTest, PagesOfLevelsAreFilledAndKept) {
  Pager& pager = Open(R"("Page": { "size": [1000, 400], "class": "CenterGridLayoutGroup", "Level": {} })");
  std::vector<std::string> levels;
  const auto fill = [&](const Ref<SceneObject>& cell, int page, int level) {
    levels.push_back(std::to_string(page) + "." + std::to_string(level));
    cell->name = levels.back();
  };
  // 4 × 2 makes eight levels a page. Only the first page is filled, as its neighbours are out of
  // view.
  ShowLevelPages(pager, 3, 4, 2, fill);
  EXPECT_THAT(levels, ElementsAre("0.0", "0.1", "0.2", "0.3", "0.4", "0.5", "0.6", "0.7"));
  const Ref<SceneObject> page = pager.content->Find("Page"), last = page->Find("0.7");
  levels.clear();
  // Six levels use six of the eight cells again; the other two are hidden, not removed.
  ShowLevelPages(pager, 3, 3, 2, fill);
  EXPECT_EQ(levels.size(), 6u);
  EXPECT_EQ(page->Children().size(), 8u);
  EXPECT_FALSE(last->IsActive());
  // Three cells of 100 around 500 stand at 400, 500 and 600, so the third and the sixth share a
  // column.
  const Vec3 third = page->Find("0.2")->WorldPosition(), sixth = page->Find("0.5")->WorldPosition();
  EXPECT_FLOAT_EQ(third.x, 600);
  EXPECT_FLOAT_EQ(sixth.x, 600);
  EXPECT_FLOAT_EQ(third.y - sixth.y, 100);
  pager.ChangePage(2);
  EXPECT_EQ(levels.back(), "2.5");
}

// Seven cells of 10 × 10 in a room of 100 × 100, by their lower left corners.
TEST_F(PagerTest, AGridAlignsEachLineByItself) {
  SceneObject& object = world.Make("grid");
  object.MakeRect().SetSize({100, 100});
  auto& grid = object.Add<CenterGridLayoutGroup>();
  grid.cellSize = {10, 10};
  for (int i = 0; i < 7; ++i) world.Make("cell", &object).MakeRect();
  // The object is centred at the origin, so adding 50 puts the lower left corner of the room at
  // (0, 0).
  const auto places = [&] {
    world.Step(0.02);
    std::vector<Vec2> all;
    for (const SceneObject* cell : object.Children())
      all.push_back(cell->GetRect().WorldCorners()[0].XY() + Vec2{50, 50});
    return all;
  };
  using V = Vec2;
  grid.constraint = GridConstraint::FixedColumnCount;
  grid.constraintCount = 3;
  // A line of three is 30 wide and begins at (100 - 30) / 2 = 35. The seventh cell, alone in its
  // line, is centred at 45.
  EXPECT_THAT(places(), ElementsAre(V{35, 55}, V{45, 55}, V{55, 55}, V{35, 45}, V{45, 45}, V{55, 45}, V{45, 35}));
  // Low is the left side and High the lower one. The block moves into that corner and fills from
  // the right and upwards, yet the lone last cell still goes to the left.
  grid.alignX = engine::Side::Low;
  grid.alignY = engine::Side::High;
  grid.beginsAtRight = grid.beginsBelow = true;
  grid.LayOut();
  EXPECT_THAT(places(), ElementsAre(V{20, 0}, V{10, 0}, V{0, 0}, V{20, 10}, V{10, 10}, V{0, 10}, V{0, 20}));
  // constraintCount is still 3 and now counts rows: columns fill downwards and stand 10 + 5 = 15
  // apart.
  grid.constraint = GridConstraint::FixedRowCount;
  grid.goesDown = true;
  grid.beginsAtRight = grid.beginsBelow = false;
  grid.spacing = {5, 0};
  grid.LayOut();
  EXPECT_THAT(places(), ElementsAre(V{0, 20}, V{0, 10}, V{0, 0}, V{15, 20}, V{15, 10}, V{15, 0}, V{30, 0}));
  // Three cells fit exactly, 3 × 30 + 2 × 5 = 100. In height only one line of 60 fits, so it is
  // aligned as if alone and the others hang below the room.
  grid.constraint = GridConstraint::Flexible;
  grid.goesDown = false;
  grid.cellSize = {30, 60};
  grid.LayOut();
  EXPECT_THAT(places(), ElementsAre(V{0, 0}, V{35, 0}, V{70, 0}, V{0, -60}, V{35, -60}, V{70, -60}, V{0, -120}))
      << "there is room for one line";
}

}  // namespace
