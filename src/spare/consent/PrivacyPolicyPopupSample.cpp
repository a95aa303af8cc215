/*
 * Shows the notice of a changed policy and waits for its result. Only Accept is stored, so after
 * any other end the notice comes again at the next start.
 */
#include "spare/consent/PrivacyPolicyPopupSample.h"

#include "foundation/PlayerPrefs.h"

static const IntPlayerPrefs agreed("PrivacyPolicyAgreed");

void PrivacyPolicyPopupSample::Started() {
  // The stored agreement is looked at here alone: calling ShowPopup directly shows the notice even
  // to those who have agreed.
  if (showOnStart && agreed.Get() == 0) ShowPopup().Forget();
}

Task<> PrivacyPolicyPopupSample::ShowPopup() {
  const PrivacyPolicyPopupResult result =
      co_await PrivacyPolicyPopup::Show({.Eyebrow = "개인정보 처리방침 안내",
                                         .Title = "개인정보 처리방침이 변경되었습니다",
                                         .Body1 = "최신 규정에 맞춰 데이터 보호 방식을 개선했습니다.",
                                         .Body2 = "계속 플레이하시면 변경된 방침에 동의하는 것으로 간주됩니다.",
                                         .AcceptLabel = "확인",
                                         .PolicyLabel = "처리방침 보기",
                                         .PolicyUrl = policyUrl,
                                         .SortingOrder = 30000});
  if (result == PrivacyPolicyPopupResult::Accept) agreed.Set(1);
}
