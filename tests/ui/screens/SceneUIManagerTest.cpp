/*
 * Checks the stack of screens: opening, closing and queueing, the back key, scene changes, the top
 * menu and the dim layer. The fixture writes a table of six screens that can be loaded and one
 * that cannot, builds scenes with a canvas and its nodes, and starts in "lobby". Each screen is a
 * Probe, which carries the number it was opened with and complains when it is opened or closed out
 * of turn. The last test throws random requests at the stack and then compares the endings that
 * callers heard of with those the probes saw.
 */
#include "ui/screens/SceneUIManager.h"

#include <gmock/gmock.h>

#include <map>
#include <random>
#include <set>

#include "engine/data/Resources.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Classes.h"
#include "engine/ui/Templates.h"
#include "tests/engine/data/TemporaryFolder.h"

using testing::ElementsAre;

namespace {

// A screen that notices when it is opened twice or closed twice, and which openings came to their natural end.
class Probe : public UIBase {
 public:
  static inline std::set<int> left;          // openings whose exit animation ended while the screen was open
  static inline std::function<void()> exit;  // what the next screen does while it closes
  static inline std::function<void()> back;  // what the next one does with the back key, which then goes on

  // Holds the number passed as the parameter. Since 0 means closed, no test may open a screen with
  // 0.
  int opening = 0;  // 0 while it is closed

  void OnPreEnter(const UIParameter& data) override {
    EXPECT_EQ(opening, 0) << Key << " was opened while it was open";
    EXPECT_GT(Object().Find("Panel")->GetRect().Size().x, 0) << Key << " was opened before it had its size";
    // Throws before opening is set, so a refused screen still counts as closed. Tests pass -1 to
    // get here.
    if (Expect<int>(data) < 0) throw std::runtime_error("no such number");
    opening = Expect<int>(data);
  }
  // As the pages of the game do.
  void OnBackButton(bool& offPrevUI) override {
    // True tells the stack to offer the key to the screen below as well.
    offPrevUI = bool(back);
    // back is emptied before it is called, so it serves one key press only. Lobby and Play ignore
    // the key below, because the bottom screen of a scene has to stay.
    if (back) return std::exchange(back, nullptr)();
    if (Key != "Lobby" && Key != "Play") UIBase::OnBackButton(offPrevUI);
  }
  // Keeps the number that was open when the animation began. If another opening has taken its
  // place by the end, this does not count as its exit. hasLeft_ is true just while ended runs, so
  // OnPostExit can tell a screen that finished its animation from one that was swept away.
  void StartExitAnimation(std::function<void()> ended) override {
    UIBase::StartExitAnimation([this, ended, closing = opening] {
      hasLeft_ = opening == closing;
      ended();
      hasLeft_ = false;
    });
  }
  void OnPostExit() override {
    EXPECT_NE(opening, 0) << Key << " was closed while it was closed";
    // The number is noted before it is reset, and the reset comes before act, which may open this
    // very screen again. exit is emptied first, so that screens closed by act do not run it once
    // more.
    if (hasLeft_) left.insert(opening);
    opening = 0;
    if (const auto act = std::exchange(exit, nullptr)) act();
  }

 private:
  bool hasLeft_ = false;
  BOOST_DESCRIBE_CLASS(Probe, (UIBase), (), (), ())
};

class SceneUIManagerTest : public testing::Test {
 protected:
  SceneUIManagerTest() {
    engine::Register<Probe>("Probe");
    engine::Register<TopMenuBase>("TopMenuBase");
    // All six share this template: a Panel that takes 0.25 seconds to appear. Missing stands in
    // the table, and even among the default screens of "lobby", but gets no file.
    const std::string screen = R"({ "class": { "Probe": { "animationElements": [{
      "group": "Panel", "baseRectTr": "Panel", "inAnim": "Appear", "inAnimFactor": { "duration": 0.25 },
      "outAnim": "Disappear" }] } }, "Panel": {} })";
    for (const char* name : {"Lobby", "Play", "Page", "Ask", "Win", "Hint"})
      folder.Write("screens/" + std::string(name) + ".json", screen);
    folder.Write("screens/TopMenu.json", R"({
      "class": { "TopMenuBase": { "resGOs": ["Heart", "Coin"], "buttons": null } }, "Heart": {}, "Coin": {} })");
    folder.Write("kit/Dim.json", R"({ "inset": 0 })");
    folder.Write("GameDatas/sceneUIDatas.json", R"({
      "scenes": [{ "sceneName": "lobby", "defaultUINames": ["Lobby", "Missing"] },
                 { "sceneName": "play", "defaultUINames": ["Play"] }],
      "uis": [
        { "uiName": "Lobby", "type": "None", "assetName": "Lobby", "isTopMenuOwn": true },
        { "uiName": "Play", "type": "None", "assetName": "Play" },
        { "uiName": "Page", "type": "Cover", "assetName": "Page", "isTopMenuOwn": true,
          "topMenuState": { "resourcePanelTypes": [1] } },
        { "uiName": "Ask", "type": "Popup", "assetName": "Ask" },
        { "uiName": "Win", "type": "Popup", "assetName": "Win" },
        { "uiName": "Hint", "type": "Overlay", "assetName": "Hint" },
        { "uiName": "Missing", "type": "Popup", "assetName": "Missing" }]
    })");
    engine::Resources::Open(folder.Path());
    engine::Templates::Open(folder.Path());
    for (const char* scene : {"start", "lobby", "play"})
      world.AddScene(scene, [this] {
        world.Make("Camera").Add<engine::Camera>();
        SceneObject& canvas = world.Make("MainCanvas");
        canvas.Add<engine::Canvas>();
        // Stretched over the whole canvas, so that screens below them have a size when Probe looks
        // at their Panel.
        for (const char* node : {"MainNode", "FloatingNode"})
          world.Make(node, &canvas).MakeRect().SetAnchors({0, 0}, {1, 1});
      });
    // These are static and would carry over from the test before.
    Probe::left.clear();
    Probe::exit = nullptr;
    stack = &world.Make("SceneUIManager").Add<SceneUIManager>();
    stack->topMenuDefaultResPanelTypes = {0, 1};
    stack->Initialize();
    ChangeScene("lobby");
  }

  void ChangeScene(const std::string& name) {
    // The 1 reaches the default screens as their parameter; a Probe has to be given a number.
    stack->ChangeScene(name, 1);
    Run(2);
    ASSERT_EQ(stack->CurrentSceneName(), name);
  }
  void Run(double seconds) {
    for (double time = 0; time < seconds; time += 0.05) world.Step(0.05);
  }
  float DepthOf(const std::string& name) { return stack->MainNode()->Find(name)->Position().z; }
  bool IsShown(const std::string& name) { return stack->MainNode()->Find(name)->IsActive(); }
  std::vector<std::string> Order() {
    std::vector<std::string> names;
    for (const SceneObject* child : stack->MainNode()->Children()) names.push_back(child->name);
    return names;
  }

  TemporaryFolder folder;
  World world;
  Ref<SceneUIManager> stack;
};

TEST_F(SceneUIManagerTest, TheBackKeyPassesScreensThatItHasClosed) {
  for (const char* name : {"Ask", "Win", "Hint"}) stack->RequestPushUI(name, 1);
  Run(1);
  // Hint, on top, gets the key, closes Win and passes the key on. Win is already closing and is
  // skipped, so the key closes Ask. Hint itself stays.
  Probe::back = [this] { stack->RequestPopUI("Win"); };
  stack->OnEventBackKey();
  Run(1);
  EXPECT_THAT(stack->GetAllLoadedUIKeys(), ElementsAre("Lobby", "Hint"));
}

TEST_F(SceneUIManagerTest, ADoubleTapDoesNotCloseWhatItHasOpened) {
  stack->RequestPushUI("Ask", 1);
  Run(0.4);
  ASSERT_TRUE(stack->IsAllowSelectable("")) << "it can be used";
  // After 0.4 seconds the screen can be used, but a back key this soon may still belong to the tap
  // that opened it and is ignored. The same key after a full second closes it.
  stack->OnEventBackKey();
  Run(0.6);
  EXPECT_THAT(stack->GetAllLoadedUIKeys(), ElementsAre("Lobby", "Ask"));
  stack->OnEventBackKey();
  Run(1);
  EXPECT_THAT(stack->GetAllLoadedUIKeys(), ElementsAre("Lobby"));
}

TEST_F(SceneUIManagerTest, LaysScreensMenuAndDimLayerOverEachOther) {
  stack->RequestPushUI("Ask", 2);
  stack->RequestPushUI("Win", 3);
  Run(1);
  // There is a single dim layer, and it lies right below the topmost popup. Screens are 1500 apart
  // in depth; the menu is 1 in front of its owner, and the dim layer 1 behind Win, at -3000 + 1 =
  // -2999.
  EXPECT_THAT(Order(), ElementsAre("Lobby", "TopMenu", "Ask", "DimLayer", "Win"));
  EXPECT_EQ(DepthOf("Lobby"), 0);
  EXPECT_EQ(DepthOf("TopMenu"), -1);
  EXPECT_EQ(DepthOf("Ask"), -1500);
  EXPECT_EQ(DepthOf("DimLayer"), -2999);
  EXPECT_EQ(DepthOf("Win"), -3000);
  EXPECT_FLOAT_EQ(stack->MainNode()->Find("DimLayer")->alpha, 0.82f);

  // A cover has its own menu and hides what is above the last cover; all of it returns when it goes.
  stack->RequestPushUI("Page", 4);
  // The name Page is taken as a key while the first one is open, so the second needs its own.
  stack->RequestPushUIWithKey("Page", "second", 5);
  Run(1);
  EXPECT_THAT(Order(), ElementsAre("Lobby", "Ask", "DimLayer", "Win", "Page", "second", "TopMenu"));
  EXPECT_FALSE(IsShown("Page"));
  EXPECT_TRUE(IsShown("Win"));
  // Page asks for resource 1 alone, which leaves out Heart, the first of the two. Lobby names none
  // and gets the default of both, so Heart is back at the end.
  EXPECT_FALSE(IsShown("TopMenu/Heart"));
  stack->RequestPopUI("second");
  Run(1);
  EXPECT_TRUE(IsShown("Page"));
  stack->PopAllUI();
  Run(1);
  EXPECT_THAT(stack->GetAllLoadedUIKeys(), ElementsAre("Lobby"));
  EXPECT_FALSE(IsShown("DimLayer"));
  EXPECT_TRUE(IsShown("TopMenu/Heart"));
}

TEST_F(SceneUIManagerTest, CoversTheCanvasFromAnywhere) {
  // Size, pivot, offset and an uneven scale are all unusual here, and the veil has to undo each of
  // them to meet the corners of the canvas. Depth is left out of the comparison.
  SceneObject& outer = world.Make("outer", &*stack->MainNode());
  outer.MakeRect().SetSize({300, 100});
  outer.GetRect().SetPivot({0, 1});
  outer.GetRect().SetAnchoredPosition({40, -70});
  outer.SetScale({2, 0.5f, 1});
  SceneObject& veil = world.Make("veil", &outer);
  stack->SetSizeAsDimlayer(veil);
  const auto corners = veil.GetRect().WorldCorners(), whole = stack->MainCanvas()->Object().GetRect().WorldCorners();
  for (std::size_t i = 0; i < 4; ++i) EXPECT_LT((corners[i].XY() - whole[i].XY()).Length(), 0.001f) << i;
}

TEST_F(SceneUIManagerTest, DarkensAWindowThatIsPulledWide) {
  stack->RequestPushUI("Ask", 1);
  Run(1);
  engine::Device::Current().facts.screenSize = {1920, 1080};
  // The canvas takes on the new size here, and the open dim layer has to follow.
  stack->MainCanvas()->Fit();
  Run(1);
  EXPECT_EQ(stack->MainNode()->Find("DimLayer")->GetRect().Size(), stack->MainCanvas()->Object().GetRect().Size());
}

TEST_F(SceneUIManagerTest, StaysDarkFromOnePopupToTheNext) {
  bool isClosed = false;
  // The handler only sets a flag, and Win is asked for in the next round of the loop. Between the
  // two no popup is open, and the dim layer may not begin to fade there.
  stack->RequestPushUI("Ask", 1, [&](const UIParameter&) { isClosed = true; });
  // Loaded in advance, so that Win does not keep the dim layer waiting.
  stack->Prepare("Win");
  Run(1);
  stack->RequestPopUI("Ask");
  for (int frame = 0; frame < 60; ++frame) {
    if (std::exchange(isClosed, false)) stack->RequestPushUI("Win", 2);
    world.Step(1 / 60.0);
    ASSERT_NEAR(stack->MainNode()->Find("DimLayer")->alpha, 0.82f, 0.01f) << frame;
  }
}

TEST_F(SceneUIManagerTest, OpensQueuedScreensOneAfterAnother) {
  std::vector<std::string> closed;
  // Joins the name with the number that the screen was closed with, if there is one: Ask closed
  // with 7 gives "ask7".
  const auto note = [&](const char* name) {
    return [&closed, name](const UIParameter& value) {
      closed.push_back(name + (value.has_value() ? std::to_string(std::any_cast<int>(value)) : ""));
    };
  };
  // One that cannot be loaded, or refuses its parameter, lets the next one in.
  stack->RequestQueueUI("Missing", 2, note("missing"));
  stack->RequestQueueUI("Hint", -1, note("hint"));
  stack->RequestQueueUI("Ask", 4, note("ask"));
  stack->RequestQueueUI("Win", 5, note("win"));
  // Win is still waiting in the queue, but its key is already taken.
  EXPECT_EQ(stack->RequestPushUI("Win", 6), PushReqCode::DuplicatedKey);
  EXPECT_EQ(stack->RequestPushUI("Nobody", 6), PushReqCode::NotExistUIName);
  Run(1);
  EXPECT_THAT(stack->GetAllLoadedUIKeys(), ElementsAre("Lobby", "Ask"));
  // A parameter of the wrong type is refused like a negative number, and the stack stays as it
  // was.
  EXPECT_EQ(stack->RequestPushUI("Hint", std::string("wrong")), PushReqCode::Failed);
  EXPECT_THAT(stack->GetAllLoadedUIKeys(), ElementsAre("Lobby", "Ask"));

  stack->RequestPopTopUI(7);
  // While a screen closes, no control may be used.
  EXPECT_FALSE(stack->IsAllowSelectable("any"));
  Run(1);
  EXPECT_THAT(stack->GetAllLoadedUIKeys(), ElementsAre("Lobby", "Win"));
  stack->PopAllUI();
  // Lobby is the bottom screen and does not count as one that can be closed.
  EXPECT_EQ(stack->RequestPopTopUI(), PopReqCode::NotExist);
  stack->RequestQueueUI("Ask", 8, note("again"));
  EXPECT_THAT(stack->GetAllLoadedUIKeys(), ElementsAre("Lobby", "Ask"));
  // Missing and Hint did not open and Win was swept away, so their handlers are not called. The
  // last Ask is still open.
  EXPECT_THAT(closed, ElementsAre("ask7"));
}

TEST_F(SceneUIManagerTest, ChangesSceneWhenTheCallerIsReady) {
  const auto change = stack->ChangeScene("play", 2);
  change->allowSceneActivation = false;
  // While a change is under way, a second one gets the same operation back and its own target is
  // ignored: the scene becomes "play".
  EXPECT_EQ(stack->ChangeScene("lobby"), change);
  Run(3);
  // Held back by allowSceneActivation, the old scene keeps its screens however long it takes.
  EXPECT_THAT(stack->GetAllLoadedUIKeys(), ElementsAre("Lobby"));
  // What the old screens ask for in their last moment does not reach the new scene.
  Probe::exit = [&] { stack->RequestPushUI("Ask", 3); };
  change->allowSceneActivation = true;
  Run(1);
  EXPECT_TRUE(change->IsDone());
  EXPECT_FALSE(stack->isSceneChanging);
  EXPECT_THAT(stack->GetAllLoadedUIKeys(), ElementsAre("Play"));

  int lonely = 0;
  SceneUIManager::OnSceneWithoutScreenEvent().Add([&] { ++lonely; });
  // The table has no entry for this scene, so it comes up without a screen, and that is told once.
  ChangeScene("nowhere");
  EXPECT_EQ(lonely, 1);
  EXPECT_EQ(stack->CurrentUICount(), 0);
}

class AnyOrderTest : public SceneUIManagerTest, public testing::WithParamInterface<unsigned> {};

// Players are quick: whatever comes in whatever order, no screen is lost, doubled or left under a dim.
TEST_P(AnyOrderTest, KeepsEveryScreen) {
  engine::Log::SetEnabled(false);
  // A seed gives the same numbers on every platform, and so does the plain remainder, unlike the
  // distributions of the standard library. A failure can be repeated by its seed.
  std::mt19937 random(GetParam());
  const auto below = [&](unsigned limit) { return static_cast<int>(random() % limit); };
  const std::vector<std::string> names{"Page", "Ask", "Win", "Hint", "Missing"};
  // How often the handler of each opening was called. The number 1 belongs to the fixture's Lobby,
  // so requests count from 2.
  std::map<int, int> calls;
  int opening = 1;
  const auto request = [&] {
    const std::string name = names[static_cast<std::size_t>(below(5))];
    // One in twenty is -1, which a Probe refuses. Its handler may not be called, as -1 would then
    // turn up in calls and not in left.
    const int number = below(20) ? ++opening : -1;
    // The handler outlives this call, so number is copied; the references lead to locals of the
    // test. One in four opens another screen from within the closing of the last.
    const auto closed = [&, number](const UIParameter&) {
      ++calls[number];
      if (below(4)) return;
      const int next = ++opening;
      stack->RequestPushUI("Hint", next, [&, next](const UIParameter&) { ++calls[next]; });
    };
    // Two in three are pushed, one in three is queued.
    below(3) ? stack->RequestPushUI(name, number, closed) : stack->RequestQueueUI(name, number, closed);
  };
  // Three of the nine are plain requests, to keep screens coming. Sweeping everything away happens
  // in one step of 45 and a change of scene in one of 72, about 14 times in 1000 steps. The comma
  // in the sweep gives both branches the same type.
  const std::vector<std::function<void()>> acts{
      request,
      request,
      request,
      [&] { stack->RequestPopUI(names[static_cast<std::size_t>(below(5))]); },
      [&] { stack->RequestPopTopUI(); },
      [&] { Probe::exit = request; },
      [&] { stack->OnEventBackKey(); },
      [&] { below(5) ? stack->RequestPopTopUI() : (stack->PopAllUI(), PopReqCode::OK); },
      [&] { below(8) ? void() : void(stack->ChangeScene(below(2) ? "play" : "lobby", ++opening)); }};

  for (int step = 0; step < 1000; ++step) {
    acts[static_cast<std::size_t>(below(9))]();
    // Up to seven frames, or 0.35 seconds, pass between two acts. Some land in the middle of an
    // animation, others after its end.
    for (int frames = below(8); frames > 0; --frames) world.Step(0.05);
    std::size_t open = 0;
    // An open Probe has to hang below MainNode and a closed one may not. As many have to be open
    // as the stack has keys, so none is lost or doubled.
    for (const Ref<Probe>& screen : world.FindAll<Probe>(true)) {
      open += screen->opening != 0;
      const Ref<SceneObject> parent = screen->Object().Parent();
      ASSERT_EQ(screen->opening != 0, parent == stack->MainNode()) << screen->Key << " at step " << step;
    }
    ASSERT_EQ(open, stack->GetAllLoadedUIKeys().size()) << "at step " << step;
  }

  engine::Log::SetEnabled(true);

  // A request still stored here would open another screen while the stack is being cleared; the
  // queue is emptied for the same reason.
  Probe::exit = nullptr;
  Run(3);
  stack->RemoveAllQueueUI();
  // A closing may still open a Hint through its handler, so this goes on until one screen is left,
  // with a limit of 50 in case it does not come to an end.
  for (int i = 0; i < 50 && stack->CurrentUICount() > 1; ++i) {
    stack->RequestPopTopUI();
    Run(1);
  }
  EXPECT_EQ(stack->CurrentUICount(), 1);
  EXPECT_TRUE(stack->IsAllowSelectable("any"));
  stack->RequestQueueUI("Ask", ++opening);
  Run(1);
  EXPECT_TRUE(stack->GetUIBase("Ask"));  // nobody keeps the queue shut
  stack->PopAllUI();
  Run(1);
  // The layer may not exist, since the scene can have changed without a popup after it.
  if (const Ref<SceneObject> dim = stack->MainNode()->Find("DimLayer")) EXPECT_FALSE(dim->IsActive());
  // Exactly those hear of their end whose exit was seen.
  std::set<int> called;
  for (const auto& [number, times] : calls) {
    EXPECT_EQ(times, 1) << number;
    called.insert(number);
  }
  // A screen swept away is in neither set. One that finished its exit unheard, or was heard of
  // without finishing, makes them differ.
  EXPECT_EQ(called, Probe::left);
  // Two nearly empty sets would be equal too, so enough screens must have come to their end.
  EXPECT_GT(called.size(), 50u);
}
INSTANTIATE_TEST_SUITE_P(Seeds, AnyOrderTest, testing::Values(1u, 2u, 3u));

}  // namespace
