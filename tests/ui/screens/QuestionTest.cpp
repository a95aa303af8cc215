/*
 * Checks the way of a question from Ask or Asked to a screen and back to the asker. The fixture
 * writes a small table of screens with their templates, opens the scene "court" with Ground at the
 * bottom, and makes an Accused that asks as a component. Say closes the open Verdict screen with
 * an answer, and the tests look at what has arrived in heard, and when.
 */
#include "ui/screens/Question.h"

#include <gmock/gmock.h>

#include "engine/data/Resources.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Classes.h"
#include "engine/ui/Templates.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "ui/screens/SceneUIManager.h"

using testing::ElementsAre;

namespace {

// Unheard comes first and so has the value 0. An asker gets it when the screen ends, or fails to
// open, without a choice.
enum class Verdict { Unheard, Yes, No };

struct VerdictQuestion {
  using Answer = Verdict;
  const char* screen = "Verdict";
  bool isFaulty = false;
};

class VerdictPopup : public Screen<VerdictQuestion> {
 public:
  void Say(Verdict verdict) { Close(verdict); }

 private:
  void OnOpen(const VerdictQuestion& question) override {
    if (question.isFaulty) throw std::runtime_error("it has no jury");
  }
  BOOST_DESCRIBE_CLASS(VerdictPopup, (UIBase), (), (), ())
};

// Asks as the game's components do.
class Accused : public Component {
 public:
  void Hear(Verdict verdict) { heard->push_back(verdict); }
  // The second screen is not in the table, so its answer comes without anybody's doing. It is
  // asked after the first has been answered, so a second entry in heard shows that the routine
  // went on.
  Routine CoAppeal() {
    heard->push_back(co_await Asked(VerdictQuestion{}));
    heard->push_back(co_await Asked(VerdictQuestion{.screen = "Nowhere"}));
  }

  // Points to the fixture's list and is used unchecked, so it has to be set before anything is
  // asked.
  std::vector<Verdict>* heard = nullptr;
};

class QuestionTest : public testing::Test {
 protected:
  QuestionTest() {
    engine::Register<VerdictPopup>("VerdictPopup");
    folder.Write("screens/Ground.json", R"({ "class": "UIBase" })");
    folder.Write("screens/Verdict.json", R"({ "class": "VerdictPopup" })");
    // Unmade has an entry here but no file under screens, and Nowhere has not even an entry. They
    // fail at different points.
    folder.Write("GameDatas/sceneUIDatas.json", R"({
      "scenes": [{ "sceneName": "court", "defaultUINames": ["Ground"] }],
      "uis": [
      { "uiName": "Ground", "assetName": "Ground" },
      { "uiName": "Verdict", "assetName": "Verdict" },
      { "uiName": "Unmade", "assetName": "Unmade" }] })");
    engine::Register<UIBase>("UIBase");
    engine::Resources::Open(folder.Path());
    engine::Templates::Open(folder.Path());
    world.AddScene("court", [this] {
      SceneObject& canvas = world.Make("MainCanvas");
      canvas.Add<engine::Canvas>();
      world.Make("MainNode", &canvas).MakeRect();
    });
    stack = &world.Make("SceneUIManager").Add<SceneUIManager>();
    stack->Initialize();
    stack->ChangeScene("court");
    Run();
    accused = &world.Make("accused").Add<Accused>();
    accused->heard = &heard;
  }
  void Run() {
    for (int frame = 0; frame < 5; ++frame) world.Step(0.05);
  }
  // Works only while a Verdict screen is open; Run has to come between the question and this.
  void Say(Verdict verdict) { stack->GetUIBase("Verdict")->Object().Get<VerdictPopup>()->Say(verdict); }

  TemporaryFolder folder;
  World world;
  Ref<SceneUIManager> stack;
  Ref<Accused> accused;
  std::vector<Verdict> heard;
};

TEST_F(QuestionTest, IsAnsweredOnceWhateverBecomesOfItsScreen) {
  struct Case {
    const char* name;
    VerdictQuestion question;
    std::function<void()> then;
    Verdict answer;
  };
  // A case holds the question, what happens once its screen is there, and the answer due. The last
  // three have no act: their screens cannot open, and the answer has to come by itself.
  const Case cases[]{{"answered", {}, [&] { Say(Verdict::No); }, Verdict::No},
                     {"closed without an answer", {}, [&] { stack->OnEventBackKey(); }, Verdict::Unheard},
                     {"swept away", {}, [&] { stack->PopAllUI(); }, Verdict::Unheard},
                     {"left behind with its scene", {}, [&] { stack->ChangeScene("court"); }, Verdict::Unheard},
                     {"not in the table", {.screen = "Nowhere"}, {}, Verdict::Unheard},
                     {"without a template", {.screen = "Unmade"}, {}, Verdict::Unheard},
                     {"not able to open", {.isFaulty = true}, {}, Verdict::Unheard}};
  for (const Turn turn : {Turn::Now, Turn::Queued})
    for (const Case& one : cases) {
      SCOPED_TRACE(one.name);
      heard.clear();
      Ask(one.question, [&](Verdict verdict) { heard.push_back(verdict); }, turn);
      // Even a question that is bound to fail may not be answered from within Ask; the answer
      // comes in a later frame.
      EXPECT_THAT(heard, ElementsAre());
      Run();
      if (one.then) one.then();
      Run();
      EXPECT_THAT(heard, ElementsAre(one.answer));
      // Ground alone is left, so no failed or closed screen stays on the stack.
      EXPECT_EQ(stack->CurrentUICount(), 1);
    }
}

TEST_F(QuestionTest, ASweptScreenIsAnsweredFromTheNextFrame) {
  Ask(VerdictQuestion{}, accused, &Accused::Hear);
  Run();
  stack->PopAllUI();
  EXPECT_THAT(heard, ElementsAre());
  world.Step(0.05);
  EXPECT_THAT(heard, ElementsAre(Verdict::Unheard));
}

TEST_F(QuestionTest, ADoubleTapIsDropped) {
  // Three ways of asking in each of two rounds make six questions. One gets the screen and its
  // Yes; the other five are dropped and do not even hear Unheard.
  for (int tap = 0; tap < 2; ++tap) {
    Ask(VerdictQuestion{}, accused, &Accused::Hear);
    Ask(VerdictQuestion{}, accused, &Accused::Hear, Turn::Queued);
    accused->CoAppeal();
    world.Step(0.05);  // the second time, while the screen is made
  }
  Run();
  Say(Verdict::Yes);
  Run();
  EXPECT_THAT(heard, ElementsAre(Verdict::Yes));
  EXPECT_EQ(stack->CurrentUICount(), 1);
}

TEST_F(QuestionTest, ARoutineGoesOnWithTheAnswer) {
  accused->CoAppeal();
  Run();
  Say(Verdict::No);
  Run();
  EXPECT_THAT(heard, ElementsAre(Verdict::No, Verdict::Unheard));
}

TEST_F(QuestionTest, AnAskerThatIsGoneHearsNothing) {
  Ask(VerdictQuestion{}, accused, &Accused::Hear);
  Run();
  // This question would soon be answered by itself and note a No. Its asker is gone before that,
  // so the handler may not run.
  Ask(VerdictQuestion{.screen = "Nowhere"}, accused, [&] { heard.push_back(Verdict::No); });
  world.Destroy(accused->Object());
  Say(Verdict::Yes);
  Run();
  EXPECT_THAT(heard, ElementsAre());
}

}  // namespace
