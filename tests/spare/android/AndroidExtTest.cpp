/*
 * Drives the Android side of the native interface without a phone. RecordedPlugIn stands in for
 * Java: it writes down each call, gives prepared answers and, through Tell, sends back the events
 * that Java would send. One test plays the game from the terms to the first level, and the others
 * ask the interface directly. Answers reach the game's listeners on the main thread, so a world
 * step has to come between Tell and the check.
 */
#include "spare/android/AndroidExt.h"

#include <gmock/gmock.h>

#include "consent/Controllers.h"
#include "engine/data/Codecs.h"
#include "engine/draw/Renderer.h"
#include "engine/services/Services.h"
#include "platform/NativeInterface.h"
#include "platform/Platform.h"
#include "spare/android/AndroidAgeSignals.h"
#include "spare/android/MemoryReporter.h"
#include "tests/SceneTest.h"
#include "tests/spare/android/RecordedPlugIn.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// ---- the whole game ----

struct Phone {
  // Shared with the extension under test, so a test can read the calls and send events while the
  // extension uses the same object.
  const std::shared_ptr<RecordedPlugIn> java = std::make_shared<RecordedPlugIn>();
};

// Phone has to be the first base: bases are built in order, and the setup handed to SceneTest
// already uses java.
class GameOnAPhone : public Phone, public SceneTest {
 protected:
  GameOnAPhone()
      : SceneTest("Start", {}, [this] {
          // The agreement is removed so that the game has to ask for it again.
          engine::Preferences::Delete("TOS_Agreed");
          engine::Device::Current().facts.company = "Example Studio";
          engine::Device::Current().facts.version = "2608.1.0";
          NativeInterface::SetExtension(std::make_unique<AndroidExt>(java));
        }) {}
};

TEST_F(GameOnAPhone, BeginsWithTheTermsAndLeadsToTheFirstLevel) {
  Run(1);
  // The alert must name both documents as links. What surrounds them is left open, as only parts
  // of the call are compared.
  EXPECT_THAT(java->calls, Contains(AllOf(HasSubstr("showAlertWithLinks(Notice, "),
                                          HasSubstr(R"(["Terms of Service", "Privacy Policy"], [")"))));
  EXPECT_FALSE(Platform::IsTOSAgreed());
  // The test answers for the player. The agreement is checked only after some time has passed, as
  // the game has to hear the event first.
  java->Tell("alertButtonClicked", {"OK"});
  Run(4);
  EXPECT_TRUE(Platform::IsTOSAgreed());
  const auto play = world.FindFirst<engine::Button>();
  ASSERT_TRUE(play);
  play->TakeClick();
  Run(2);
  EXPECT_TRUE(Stack().GetUIBase("IngameMain"));
}

// ---- question by question ----

class AndroidExtTest : public testing::Test, public Phone {
 protected:
  AndroidExtTest() {
    engine::Preferences::Open();
    engine::Files::SetFolder(folder.Path());
    NativeInterface::SetExtension(std::make_unique<AndroidExt>(java));
  }
  // Steps one frame to let waiting answers through, then returns what was heard and empties it, so
  // each check sees only what is new.
  std::string Heard() {
    world.Step(0.05);
    return std::exchange(heard, {});
  }
  bool Did(const char* call) {
    // Only the beginning is compared, so a name alone matches whatever arguments follow, and a
    // name with its arguments checks both.
    return std::ranges::any_of(java->calls, [&](const std::string& done) { return done.starts_with(call); });
  }
  auto Hear(std::string who) {
    return [this, who](const auto&... values) {
      // Values are joined with slashes: Hear("birthday") called with 2014, 5 and 17 adds "birthday
      // 2014/5/17;".
      heard += fmt::format("{} {};", who, fmt::join(std::tuple(values...), "/"));
    };
  }

  const TemporaryFolder folder;
  World world;
  std::string heard;
};

TEST_F(AndroidExtTest, AnAlertIsAnsweredOnceAndKeepsOthersAway) {
  NativeInterface::ShowAlert("Hi", "Play?", "Yes", "No", Hear("first"));
  // The first question is still open, so this one is dropped: the list below holds no call for it,
  // and its listener is never heard.
  NativeInterface::ShowAlert("Hi", "Really?", "Yes", Hear("second"));
  EXPECT_THAT(java->Take(), ElementsAre(HasSubstr("listens"), HasSubstr("vadiraziv"), "setListener(...)",
                                        "showAlert(Hi, Play?, Yes, No)"));
  java->Tell("alertButtonClicked", {"Yes"});
  EXPECT_EQ(heard, "") << "it comes on the main thread";
  // The click has already answered the question, so the cancel that follows must not add a second
  // answer.
  java->Tell("alertButtonCanceled");
  EXPECT_EQ(Heard(), "first true;");

  NativeInterface::ShowAlert("Hi", "Nothing?", "Yes", Hear("null"));
  // Java may send null for the label. It counts as a no and must not break the listener.
  java->Tell("alertButtonClicked", {JavaValue()});
  EXPECT_EQ(Heard(), "null false;");

  // The next question is asked from inside the answer to the last. The old one has to be cleared
  // before its listener runs, or the new one would be refused or lost.
  const auto askAgain = [this](bool) { NativeInterface::ShowAlert("Hi", "Again?", "Yes", Hear("third")); };
  NativeInterface::ShowAlert("Hi", "Sure?", "Yes", "No", askAgain);
  java->Tell("alertButtonClicked", {"No"});
  Heard();
  java->Tell("alertButtonClicked", {"No"});
  EXPECT_EQ(Heard(), "third false;") << "an answer may lead to the next question";

  // A call that fails in Java must not leave its question open, or the fifth would be turned away
  // as the second was.
  java->broken = "showAlert";
  NativeInterface::ShowAlert("Hi", "Broken?", "Yes", Hear("fourth"));
  java->broken.clear(), java->calls.clear();
  NativeInterface::ShowAlert("Hi", "Mended?", "Yes", Hear("fifth"));
  EXPECT_THAT(java->calls, Contains("showAlert(Hi, Mended?, Yes, )"));
  java->Tell("alertButtonClicked", {"Yes"});
  EXPECT_EQ(Heard(), "fifth true;");
}

TEST_F(AndroidExtTest, EachKindOfQuestionWaitsForItself) {
  // Five questions of different kinds are open at once, which two alerts could not be. Each answer
  // has to find the listener of its own kind.
  NativeInterface::ShowAlertWithNumberInput("Age", "How old?", "OK", Hear("number"));
  NativeInterface::ShowDateOfBirthPicker("Age", "Born when?", "OK", Hear("birthday"));
  NativeInterface::SelectAlbum(100, 80, "face.png", Hear("album"));
  NativeInterface::GrantPermission("CAMERA", Hear("permission"));
  NativeInterface::ShowShare("Garden", "Come in!", Hear("share"));
  java->Tell("numberInputClicked", {12});
  java->Tell("dateOfBirthSelected", {2014, 5, 17});
  // A cancelled choice is told as an empty name, so the listener still hears that it is over.
  java->Tell("selectAlbumCanceled");
  java->Tell("OnPermissionGranted", {2});
  java->Tell("showShareClosed", {true});
  EXPECT_EQ(Heard(), "number 12;birthday 2014/5/17;album ;permission 2;share true;");
}

TEST_F(AndroidExtTest, APictureIsSharedOncePermitted) {
  const auto picture = std::make_shared<engine::Picture>(engine::Picture{.width = 1, .height = 1, .colors = {0}});
  // With 2 the picture is sent through an activity. With 1 the permission is asked for and the
  // words are shared meanwhile, and with 0 the words go out without asking.
  for (const int permission : {0, 1, 2}) {
    java->answers["HasPermission"] = permission;
    java->calls.clear();
    NativeInterface::ShowShare("Garden", "Look!", Hear("share"), picture);
    EXPECT_EQ(Did("grantPermission"), permission == 1);
    EXPECT_EQ(Did("startActivity"), permission == 2);
    EXPECT_EQ(Did("showShare"), permission != 2) << "words alone";
  }
  // The picture has to be written to a file, since another app cannot read it from the game's
  // memory.
  EXPECT_TRUE(engine::Files::Exists("shot.png"));
  EXPECT_EQ(Heard(), "share false;");
}

TEST_F(AndroidExtTest, TellsOfTheDevice) {
  // The country is the first choice for the locale. The end of this test empties it, and the
  // language is used instead.
  EXPECT_EQ(NativeInterface::GetCurrentLocaleID(), "NO");
  EXPECT_EQ(NativeInterface::GetBundleVersionCode(), 7);
  EXPECT_EQ(NativeInterface::GetAndroidAPILevel(), 34);
  EXPECT_EQ(NativeInterface::GetContentSize(), Vec2(1080, 2300));
  EXPECT_EQ(NativeInterface::GetDeviceSize(), Vec2(1080, 2400));
  EXPECT_EQ(NativeInterface::GetUsedMemoryByMegabytes(), 300);
  EXPECT_EQ(NativeInterface::GetWebViewVersion(), "Java NotFound");
  EXPECT_TRUE(NativeInterface::HasCamera() && NativeInterface::CanOpenURL("https://example.org"));
  // A failing call gives the value Fail instead of an exception that the game would have to catch.
  java->broken = "GetBundleVersionCode";
  EXPECT_EQ(NativeInterface::GetBundleVersionCode(), Fail);

  // These calls are made on an extension of the test's own, which shares the same recorded Java.
  AndroidExt phone(java);
  phone.OpenReviewPage("garden");
  phone.ShowWebPage("https://example.org");
  phone.SetMediaVolume(3);
  EXPECT_TRUE(Did("OpenStore(garden)") && Did("OpenURL(https://example.org)") && Did("SetMediaVolume(3)"));
  EXPECT_TRUE(phone.HasSystemFeature("android.hardware.nfc"));
  EXPECT_EQ(phone.GetMediaVolume(), 5);
  java->answers["getCountry"] = "", java->answers["getLanguage"] = "nb";
  EXPECT_EQ(phone.GetCurrentLocaleID(), "nb");
}

TEST_F(AndroidExtTest, ADeviceKeepsItsFirstId) {
  java->answers["getId"] = "00000000-0000-0000-0000-000000000000";
  // Each call uses a new AndroidExt, so an id that stays the same must come from storage and not
  // from the object.
  const std::string own = AndroidExt(java).StaticAdvertiserIdentifier();
  // The store's id is not a valid one here, so the extension makes up its own and marks it with
  // this ending.
  EXPECT_THAT(own, testing::EndsWith("_GUID")) << "the player hides the store's";
  java->answers["getId"] = "a google id";
  EXPECT_EQ(AndroidExt(java).AdvertiserIdentifier(), "a google id");
  // The store now gives a usable id, but the one kept first must not change, as the vendor id is
  // derived from it.
  EXPECT_EQ(AndroidExt(java).StaticAdvertiserIdentifier(), own);
  // The vendor id is the MD5 of the kept id in hexadecimal, so it stays the same as long as that
  // does.
  EXPECT_EQ(NativeInterface::VendorIdentifier(), engine::HexText(engine::Md5(own)));
  for (const char* none : {"", "empty", "00000000-0000-0000-0000-000000000000"})
    EXPECT_FALSE(AndroidExt::IsValidAdvertisingId(none));
}

// ---- others that listen to Java ----

TEST_F(AndroidExtTest, SeveralMayHearTheSameAnswer) {
  // Unlike the single listener of a question, an event of the manager calls everyone who was
  // added, in the order of adding.
  const auto manager = std::make_shared<NativeInterfaceManager>();
  for (const char* who : {"first", "second"}) manager->onTakePhotoSucceeded.Add(Hear(who));
  NativeInterfaceManager::ForJava(*java, manager);
  java->Tell("takePhotoSucceeded", {"face.png"});
  // Nobody listens for the cancel, so it must pass without a trace in what is heard.
  java->Tell("takePhotoCanceled");
  EXPECT_EQ(Heard(), "first face.png;second face.png;");
}

TEST_F(AndroidExtTest, TheStoreTellsOfAMinor) {
  engine::Services::Current().ageSignals = std::make_unique<AndroidAgeSignals>(java);
  java->answers["getCountry"] = "US";
  // The task is kept in a variable while the test plays Java's part, and it ends only after the
  // events below have come in.
  const Task<> check = AgeSignals::Controllers::CheckAgeAsync();
  EXPECT_THAT(java->calls, Contains("checkAgeSignalsAndroid(...)"));
  java->Tell("onAccessRequestStarted");
  // Ten seconds go by while the access request is open. The check must still be waiting for the
  // answer afterwards.
  for (int second = 0; second < 10; ++second) world.Step(1);
  java->Tell("onAccessRequestFinished");
  // The age range of 9 to 12 makes the player a minor, and the pending approval means that consent
  // is still required.
  java->Tell("onSupervised", {9, 12, "SUPERVISED_APPROVAL_PENDING", "id", "2026-01-07"});
  for (int frame = 0; frame < 3; ++frame) world.Step(0.1);
  EXPECT_TRUE(check.IsDone() && AgeSignals::Controllers::IsMinor());
  EXPECT_TRUE(AgeSignals::Controllers::RequiresSignificantChangeConsent());
  // The services are global, so the age signals of this test have to go before the next one.
  engine::Services::Reset();
}

TEST_F(AndroidExtTest, MemoryIsReportedOnce) {
  MemoryReporter::StartReporting(*java);
  // The second call must not add another listener, so the list below shows a single registration.
  MemoryReporter::StartReporting(*java);
  EXPECT_THAT(java->Take(), ElementsAre("getApplication()", "listens to MemoryListener()", "SetListener(...)"));
  testing::internal::CaptureStdout();
  java->Tell("onTrimMemory", {15, "310"});
  // The capture covers the event and one more frame, so the line is found whichever of the two
  // prints it. What follows the slash is not compared.
  world.Step(0.1);
  EXPECT_THAT(testing::internal::GetCapturedStdout(), HasSubstr("OnTrimMemory(15) : 310/"));
}

}  // namespace
