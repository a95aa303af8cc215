/*
 * Follows pages and overlays through entering and leaving by having each write a note, and
 * compares the notes in order. Without a transition a change is over when the call returns; with
 * one it takes many frames, and the swap happens behind a cover. Changes are also broken off, by
 * clearing the pages or loading another scene, to see that no lock or cover stays behind.
 */
#include "spare/pages/PageManager.h"

#include <gmock/gmock.h>

#include "engine/controls/Input.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "spare/pages/GUISceneFader.h"
#include "spare/pages/OverlayManager.h"
#include "spare/pages/PageTransitions.h"
#include "spare/popups/PopupManager.h"
#include "tests/engine/draw/DriverMayKeepMemory.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Shared by the whole process, so the fixture empties it before each test.
std::vector<std::string> notes;
std::vector<std::string> TakeNotes() { return std::exchange(notes, {}); }

// A page or an overlay that says what happens to it.
template <class Base>
class Noting : public Base {
 public:
  // any_cast throws on another type, so the tests pass only ints as parameters.
  void OnWillEnter(const UIParameter& param) override {
    Note(param.has_value() ? "enters with " + std::to_string(std::any_cast<int>(param)) : "enters");
  }
  void OnDidEnter(const UIParameter&) override { Note("is there"); }
  void OnWillLeave() override { Note("leaves"); }
  void OnDidLeave() override { Note("is gone"); }

 protected:
  // this-> is needed because Object belongs to a base that is a template parameter and would not
  // be looked up otherwise.
  void Note(const std::string& what) { notes.push_back(this->Object().name + " " + what); }
};
class NotingPage : public Noting<PageHandler> {
 public:
  void OnEscape() override { Note("escapes"); }
};

class PageManagerTest : public testing::Test {
 protected:
  PageManagerTest() {
    notes.clear();
    // The parent stays inactive until the pages and PageParent are in place, so that nothing under
    // it is active before the list is complete.
    SceneObject& parent = world.Make("Pages", nullptr, false);
    for (const char* name : {"Garden", "Shop", "Shop"}) world.Make(name, &parent).Add<NotingPage>();
    parent.Add<PageParent>();
    parent.SetActive(true);
  }
  void Run(double seconds) {
    for (double time = 0; time < seconds; time += 0.05) world.Step(0.05);
  }
  // Hidden pages are not found, so these are the names of the pages on show.
  std::vector<std::string> Seen() {
    std::vector<std::string> names;
    for (const Ref<NotingPage>& page : world.FindAll<NotingPage>()) names.push_back(page->GetName());
    return names;
  }
  void PressBack() {
    engine::Input::Current().PressKey(engine::Key::Back);
    world.Step(0.05);
  }
  // True while any one of the three holds, so a false result shows that all were released.
  static bool IsLocked() {
    return PageManager::Instance().IsChanging() || ScreenMultiLock::IsLock() ||
           EscapeButtonHandler::Instance()->LockCount() != 0;
  }

  World world;
  PageManager& pages = PageManager::Instance();
};

TEST_F(PageManagerTest, OnePageTakesThePlaceOfAnother) {
  EXPECT_EQ(pages.Count(), 2) << "of two with one name the first counts";
  EXPECT_THAT(Seen(), IsEmpty());
  pages.Change("Garden", 3);
  EXPECT_THAT(TakeNotes(), ElementsAre("Garden enters with 3", "Garden is there"));

  int heard = 0;
  GameSceneEvent::Instance().OnDidEnter.Add([&] { ++heard; });
  pages.Change("Shop");
  EXPECT_THAT(TakeNotes(), ElementsAre("Garden leaves", "Garden is gone", "Shop enters", "Shop is there"));
  pages.Change("Shop");
  EXPECT_THAT(TakeNotes(), ElementsAre("Shop leaves", "Shop is gone", "Shop enters", "Shop is there"));
  EXPECT_EQ(heard, 2);

  // Nothing is awaited here: without a transition the result is ready as soon as the call returns.
  EXPECT_TRUE(pages.ChangeAsync("Shop", {}, false).await_resume());
  EXPECT_FALSE(pages.ChangeAsync("NoSuchPage", {}, false).await_resume());
  TakeNotes();
  EXPECT_THAT(Seen(), ElementsAre("Shop")) << "it did not leave for nothing";
  EXPECT_FALSE(IsLocked());
  PressBack();
  EXPECT_THAT(TakeNotes(), ElementsAre("Shop escapes"));
  pages.Clear();
  PressBack();
  EXPECT_THAT(TakeNotes(), ElementsAre("Shop leaves", "Shop is gone"));
}

// Covered while pages take turns, clear before and after, and nobody can press anything meanwhile.
TEST_F(PageManagerTest, TransitionsHideTheChange) {
  const DriverMayKeepMemory driver;
  engine::Renderer::Current().OpenUnseen({100, 100});
  world.Make("camera").Add<engine::Camera>().background = {1, 1, 1, 1};
  const auto fade = std::make_shared<FadeTransition>(1.f);
  fade->FadeColor = {0, 1, 0, 1};
  const std::pair<std::shared_ptr<IPageTransition>, std::uint32_t> ways[] = {
      {fade, 0x00F000}, {std::make_shared<SpotlightTransition>(1.f), 0}};
  for (const auto& [way, cover] : ways) {
    // Only the upper four bits of each colour part are compared, so a cover that is all but full
    // counts too: for green, a green part from 240 up with red and blue below 16.
    const auto isCovered = [cover] {
      const engine::Picture seen = engine::Renderer::Current().Take();
      return std::ranges::all_of(seen.colors, [cover](std::uint32_t color) { return (color & 0xF0F0F0) == cover; });
    };
    // Skips the transition, which in the second round is still the one of the first.
    pages.ChangeImmediate("Garden");
    pages.Transition = way;
    pages.Change("Shop");
    pages.Change("Garden");
    int covered = 0;
    // before is the page seen after the previous step, so a swap is checked in the very frame in
    // which it shows.
    for (std::string before = "Garden"; pages.IsChanging(); before = Seen().at(0)) {
      EXPECT_TRUE(IsLocked());
      world.Step(0.05);
      covered += isCovered();
      if (Seen().at(0) != before) EXPECT_TRUE(isCovered());
    }
    EXPECT_GE(covered, 1);
    EXPECT_LE(covered, 4);
    EXPECT_FALSE(isCovered() || IsLocked());
    EXPECT_THAT(Seen(), ElementsAre("Shop")) << "a change during another is refused";

    TakeNotes();
    pages.Change("Garden");
    // Early enough that the pages have not been swapped: Shop leaves only because of Clear, and
    // Garden never enters.
    Run(0.2);
    pages.Clear();
    EXPECT_THAT(TakeNotes(), ElementsAre("Shop leaves", "Shop is gone"));
    Run(1);
    EXPECT_FALSE(isCovered() || IsLocked() || pages.CurrentPage()) << "swept away on its way";
  }
  engine::Renderer::Current().Close();
}

TEST_F(PageManagerTest, AChangeEndsWithItsScene) {
  pages.Change("Garden");
  pages.Transition = std::make_shared<SpotlightTransition>(1.f);
  pages.Change("Shop");
  Run(0.2);
  // The scene goes in the middle of the change, which must then end without a page, a lock or an
  // escape handler left over.
  world.LoadScene("Another");
  Run(1);
  EXPECT_FALSE(IsLocked() || pages.CurrentPage());
  EXPECT_EQ(EscapeButtonHandler::Instance()->Count(), 0);
  EXPECT_EQ(pages.Count(), 0);
}

TEST_F(PageManagerTest, TheFaderDarkensAndClearsTheScreen) {
  const Ref<GUISceneFader> fader = GUISceneFader::Instance();
  // Set so that the 0 below shows that FadeOut resets the red part too, not just the alpha.
  fader->FadeColor().r = 1;
  fader->FadeOut(1, 0.8f);
  Run(0.5);
  EXPECT_EQ(fader->FadeColor().r, 0) << "always in black";
  EXPECT_NEAR(fader->FadeColor().a, 0.55f, 0.03f);
  fader->FadeIn(0.5f);
  Run(1);
  EXPECT_EQ(fader->FadeColor().a, 0);
}

TEST_F(PageManagerTest, OverlaysComeAndGoByThemselves) {
  using Overlay = Noting<OverlayHandler>;
  PopupManager::Instance().Add("Gift", Ref<PopupHandler>(&world.Make("Gift", nullptr, false).Add<PopupHandler>()));
  PopupManager::Instance().Show("Gift");
  SceneObject& parent = world.Make("Overlays", nullptr, false);
  for (const char* name : {"Rain", "Fog"}) world.Make(name, &parent).Add<Overlay>();
  parent.Add<OverlayParent>();
  parent.SetActive(true);
  // Gift was shown just before, yet no popup is left in the stack once the overlay parent is
  // active.
  EXPECT_EQ(PopupManager::Instance().GetPopupStackCount(), 0);

  OverlayManager& overlays = OverlayManager::Instance();
  // Showing an overlay that is on or closing one that is off leaves no note, and Fog comes without
  // sending Rain away.
  overlays.Show("Rain", 2);
  overlays.Show("Rain");
  overlays.Show("Fog");
  overlays.Close("Rain");
  overlays.Close("Rain");
  EXPECT_THAT(TakeNotes(), ElementsAre("Rain enters with 2", "Rain is there", "Fog enters", "Fog is there",
                                       "Rain leaves", "Rain is gone"));
  EXPECT_TRUE(overlays.IsActive("Fog") && !overlays.IsActive("Rain") && !overlays.IsActive("Snow"));
}

}  // namespace
