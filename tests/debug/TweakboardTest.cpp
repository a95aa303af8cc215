/*
 * Drives the developers' panel through touches, keys and clicks and reads back the labels it
 * shows. The fixture registers the debug classes once and starts the debug room. Tests of the
 * panel call Start to count as a developer, and some first open the lobby with OpenAfter. Hold
 * plays the opening gesture, Choose clicks a tab, Press a button, and Texts reads one part of the
 * panel. The waits in Run decide how many frames have passed before a check.
 */
#include "debug/TweakboardManager.h"

#include <gmock/gmock.h>

#include "config/LocalizationHelper.h"
#include "debug/CheatManager.h"
#include "debug/DebugRoom.h"
#include "debug/TweakboardElements.h"
#include "engine/controls/TextInput.h"
#include "engine/controls/Toggle.h"
#include "engine/data/Preferences.h"
#include "lobby/LobbyMain.h"
#include "net/ClosedHosts.h"
#include "outgame/OutgameMain.h"
#include "platform/Profile.h"
#include "player/PathProgress.h"
#include "tests/LobbyTest.h"
#include "tests/debug/PressTool.h"
#include "ui/covers/CommonTwoButtonPopup.h"

using engine::Input;
using engine::Key;
using engine::Preferences;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class TweakboardTest : public LobbyTest {
 protected:
  TweakboardTest() {
    static const bool isReady = (RegisterDebug(), true);
    (void)isReady;
    StartDebug();
  }

  void Start() {
    Profile::SetEnableCheat(true);
    Profile::SetUserLv(Profile::DEFAULT_USER_LV);
  }
  // Puts down fingers numbered from 0, 50 pixels apart, waits and lifts them. The last 0.1 seconds
  // let the release be seen before the next gesture.
  void Hold(int fingers, double seconds) {
    const auto place = [](int finger) { return Vec2{100.0f + 50 * static_cast<float>(finger), 100}; };
    for (int finger = 0; finger < fingers; ++finger) Input::Current().TouchDown(place(finger), finger);
    Run(seconds);
    for (int finger = 0; finger < fingers; ++finger) Input::Current().TouchUp(place(finger), finger);
    Run(0.1);
  }
  TweakboardManager& Panel() { return TweakboardManager::Instance(); }
  std::vector<std::string> Texts(const std::string& part) {
    std::vector<std::string> texts;
    const Ref<SceneObject> found = world.Find("TweakboardObject/Panel/Safe/Paper/" + part);
    for (const Ref<engine::Text>& text : found->GetBelow<engine::Text>()) texts.push_back(text->GetText());
    return texts;
  }
  // Each toggle in the world needs a text below it, as at(0) throws otherwise.
  void Choose(const std::string& tab) {
    for (const Ref<engine::Toggle>& toggle : world.FindAll<engine::Toggle>())
      if (toggle->Object().GetBelow<engine::Text>().at(0)->GetText() == tab) toggle->TakeClick();
  }
};

}  // namespace

TEST_F(TweakboardTest, OpensForThreeFingersOrTheRightButtonHeldLongEnough) {
  // At this level neither four fingers for five seconds nor a direct call opens the panel, so the
  // gesture is not the only thing that is barred.
  Profile::SetUserLv(0x7FFFFFFF);
  Hold(4, 5);
  Panel().OpenTweakboard();
  EXPECT_FALSE(Panel().IsActive()) << "a player got it";

  Start();
  // Two fingers are too few and 0.3 seconds too short; three fingers for 0.7 seconds will do.
  Hold(2, 2);
  Hold(3, 0.3);
  EXPECT_FALSE(Panel().IsActive());
  // Game time stands still from here on, so the hold has to be measured in unscaled time.
  world.clock.timeScale = 0;
  Hold(3, 0.7);
  EXPECT_TRUE(Panel().IsActive());

  Panel().CloseTweakboard();
  // The button is not released in this test. One press may open the panel once, so two more
  // seconds of holding after the close must leave it shut.
  Input::Current().KeyDown(Key::MouseRight);
  Run(0.7);
  EXPECT_TRUE(Panel().IsActive());
  Panel().CloseTweakboard();
  Run(2);
  EXPECT_FALSE(Panel().IsActive()) << "it opened twice for one press";
}

TEST_F(TweakboardTest, TapsAndTheBackKeyAreItsOwn) {
  OpenAfter(3);
  Start();
  const Vec2 play = engine::Canvas::ToScreen(*world.FindFirst<LobbyMain>()->GetRewardTarget(), {});
  // Finger 3 rests on the spot that opens ReadyPopup while Hold adds fingers 0 and 1, which makes
  // three. Neither its release nor the tap after it may reach the lobby below.
  Input::Current().TouchDown(play, 3);
  Hold(2, 0.7);
  ASSERT_TRUE(Panel().IsActive());
  Input::Current().TouchUp(play, 3);
  Run(0.5);
  Input::Current().Tap(play);
  Run(0.5);
  Input::Current().PressKey(Key::Back);
  Run(0.5);
  EXPECT_EQ(Top(), "OutgameMain");
  EXPECT_FALSE(Panel().IsActive());
  // The same spot is tapped with the panel gone: that this opens a popup proves that the panel
  // kept the earlier taps.
  Input::Current().Tap(play);
  Run(0.5);
  EXPECT_EQ(Top(), "ReadyPopup") << "there was nothing to press";

  Panel().OpenTweakboard();
  // F1 lays the sheet of keys over the panel. Back takes away what is on top first, so one press
  // leaves the panel open.
  Input::Current().PressKey(Key::F1);
  Run(0.5);
  Input::Current().PressKey(Key::Back);
  Run(0.5);
  EXPECT_TRUE(Panel().IsActive()) << "the sheet of keys lay over it";
}

TEST_F(TweakboardTest, ShowsTheFirstTabAndTakesAwayThoseOfAKey) {
  Start();
  // The third word is the key by which the tab is taken away again below.
  Panel().AddTweakboardView({"Late", "CheatView", "mine"});
  Panel().OpenTweakboard();
  EXPECT_THAT(Texts("Tabs"), ElementsAre("503 Maintenance", "Cheat", "Late"));
  EXPECT_THAT(Texts("Views"), testing::Contains("No maintenance (all is well)"));
  // This key belongs to the first tab, the one on show. The Cheat tab has to take its place, which
  // the stage buttons in Views prove.
  Panel().RemoveTweakboardView("Director");
  Panel().RemoveTweakboardView("mine");
  Run(0.1);
  EXPECT_THAT(Texts("Tabs"), ElementsAre("Cheat"));
  EXPECT_THAT(Texts("Views"), testing::Contains("Clear to Stage 10"));
}

TEST_F(TweakboardTest, OffersWhatTheOpenScreensOffer) {
  std::string pressed;
  // An offer belongs to a type of screen and shows as a button while such a screen is open; its
  // action gets that screen.
  CheatManager::Instance().Offer<CommonTwoButtonPopup>({{"Agree", &CommonTwoButtonPopup::OnClickOk}});
  CheatManager::Instance().Offer<OutgameMain>({{"Shake", [&](OutgameMain& shell) { pressed = shell.Key; }}});
  OpenAfter(3);
  Start();
  Panel().OpenTweakboard();
  Choose("Cheat");
  // What Views holds with no popup open, kept to compare with once the popup is leaving.
  const std::vector<std::string> always = Texts("Views");
  EXPECT_EQ(always.back(), "Shake");
  Press("Shake");
  EXPECT_EQ(pressed, "OutgameMain");
  EXPECT_FALSE(Panel().IsActive()) << "it would hide what the screen does";

  Panel().OpenTweakboard();
  auto answer = TwoButtonAnswer::None;
  Ask(TwoButtonQuestion{.title = "Sure?"}, [&](TwoButtonAnswer given) { answer = given; });
  Run(0.5);
  EXPECT_EQ(Texts("Views").back(), "Agree") << "a popup came while the buttons were looked at";
  Press("Agree");
  // No time has passed since the press, so the popup is still closing, yet its button has to be
  // gone already. The answer is looked at half a second later.
  Panel().OpenTweakboard();
  EXPECT_EQ(Texts("Views"), always) << "it is on its way out";
  Run(0.5);
  EXPECT_EQ(answer, TwoButtonAnswer::First);
}

TEST_F(TweakboardTest, JumpsAlongThePathAndTheLobbyShowsIt) {
  OpenAfter(3);
  Start();
  Panel().OpenTweakboard();
  Choose("Cheat");
  // Stage 25 becomes the last cleared one, so the play button offers 25 + 1 = 26. Asking for 300
  // stops at 199.
  Press("Clear to Stage 25");
  EXPECT_EQ(PathProgress::LastLevel(), 25);
  EXPECT_EQ(TextIn("PlayButton", "Label")->GetText(), "Level 26");
  EXPECT_EQ(TextIn("Toast", "Words")->GetText(), "Level 26 is open.") << "the panel hides the lobby";
  Press("Clear to Stage 300");
  EXPECT_EQ(PathProgress::LastLevel(), 199);
}

TEST_F(TweakboardTest, SaysHowTheServersStand) {
  Start();
  Panel().OpenTweakboard();
  WebRequestError closed = WebRequestError::ServiceUnavailable();
  ClosedHosts::Current().Record("http://accounts.example", closed);
  Press("Clear");
  EXPECT_EQ(Texts("Views").front(), "Maintenance without an end (no Retry-After)");
  // The header carries the end as a date in GMT, ten minutes ahead, while the panel shows it in
  // local time.
  const engine::Date end = engine::Date::UtcNow().AddSeconds(600);
  closed.responseHeaders = {{"Retry-After", end.Text("ddd, dd MMM yyyy HH:mm:ss 'GMT'")}};
  ClosedHosts::Current().Record("http://accounts.example", closed);
  LocalizationHelper::Initialize();
  LocalizationHelper::ChangeLanguage(Language::Korean);
  // A little over a second gives the open panel time to pick up the new end and the new language.
  Run(1.1);
  EXPECT_EQ(Texts("Views").front(), "점검중 · " + end.ToLocal().Text("MMM d, h:mm tt") + " 까지");
}

TEST_F(TweakboardTest, ControlsBeginWithWhatWasSavedLast) {
  Preferences::SetFloat("speed", 1.26f);
  Preferences::SetInt("random", 7);
  Preferences::SetText("levels", "");
  SceneObject& tab = world.Make("tab");
  // The key is set before the object is activated, so that the element knows which saved value to
  // begin with.
  const auto make = [&](const char* name, const char* key) {
    const Ref<SceneObject> made = engine::Templates::Make(name, &tab, false);
    made->Get<TweakboardElement>()->key = key;
    made->SetActive(true);
    return made;
  };
  TweakboardInputField& levels = *make("TweakboardInputField", "levels")->Get<TweakboardInputField>();
  TweakboardToggle& random = *make("TweakboardToggle", "random")->Get<TweakboardToggle>();
  TweakboardToggle& forgetful = *make("TweakboardToggle", "")->Get<TweakboardToggle>();
  EXPECT_EQ(levels.Text(), "");
  // The saved 7 counts as on. Switched off, it is stored as 0, and the fallback 9 below would
  // betray a missing value.
  EXPECT_TRUE(random.IsOn());
  random.SetOn(false);
  levels.SetText("1-50");
  for (TweakboardElement* element : std::initializer_list<TweakboardElement*>{&levels, &random, &forgetful})
    element->Save();
  EXPECT_EQ(Preferences::GetText("levels"), "1-50");
  EXPECT_EQ(Preferences::GetInt("random", 9), 0);
  EXPECT_FALSE(Preferences::Has(""));

  SceneObject& slider = *make("TweakboardSliderField", "speed");
  const Ref<TweakboardSliderField> field = slider.Get<TweakboardSliderField>();
  const Ref<engine::Text> label = slider.Find("Value")->Get<engine::Text>();
  EXPECT_EQ(field->Value(), 1.0f) << "no more than its most";
  // 0.25 and 0.75 lie exactly between two tenths, and a float holds them exactly, so the rounding
  // goes to the even digit: 0.2 and 0.8.
  field->OnChangeSlider(0.25f);
  EXPECT_EQ(label->GetText(), "x0.2");
  field->OnChangeSlider(0.75f);
  EXPECT_EQ(label->GetText(), "x0.8");
}
