/*
 * Checks that the privacy popup returns with each new sample object until it is accepted, and that
 * the ZDConsent calls never answer.
 */
#include "spare/consent/PrivacyPolicyPopupSample.h"

#include "engine/data/Preferences.h"
#include "spare/consent/ZDConsent.h"
#include "tests/SceneTest.h"

namespace {

class PrivacyPolicyPopupSampleTest : public SceneTest {
 protected:
  PrivacyPolicyPopupSampleTest() : SceneTest("OutgameV2") {}

  // Whether the popup comes with a new scene object.
  Ref<PrivacyPolicyPopup> Begin() {
    // The popup needs some time to appear, so the search waits for a second.
    world.Make("Sample").Add<PrivacyPolicyPopupSample>();
    Run(1);
    return world.FindFirst<PrivacyPolicyPopup>();
  }
};

TEST_F(PrivacyPolicyPopupSampleTest, ComesUntilThePlayerAgrees) {
  Ref<PrivacyPolicyPopup> popup = Begin();
  ASSERT_TRUE(popup);
  // Closing is no consent, so the next Begin must show it again.
  popup->OnClickClose();
  Run(1);
  popup = Begin();
  ASSERT_TRUE(popup);
  popup->OnClickAccept();
  Run(1);
  EXPECT_FALSE(Begin());
}

TEST(ZDConsentTest, NobodyAnswersAtTheOldDoor) {
  // Being called at all fails the test.
  const auto answer = [] { ADD_FAILURE(); };
  ZDConsent::Begin(answer);
  ZDConsent::ShowOptOutAdsSetting(answer);
  ZDConsent::BeginATT(answer);
}

}  // namespace
