/*
 * Sets up consent before the first scene: it installs the form, has UmpHelper get the question
 * ready, and connects the listeners that report the answers.
 */
#include "consent/StartConsent.h"

#include "consent/DesktopConsentForm.h"
#include "consent/FacebookInitializer.h"
#include "consent/UmpHelper.h"
#include "consent/UsOptOutLogger.h"
#include "engine/services/Services.h"
#include "platform/FirebaseInitializer.h"

using engine::Services;

// A question that could not be asked counts as refused.
static void TellCloudService(const UmpResult& result) {
  // These two are no new answer, so nothing is sent. Agreed becomes granted for all four kinds;
  // Rejected becomes denied, and so does an error such as LoadError.
  if (result.status == UmpStatusType::NotRequired || result.status == UmpStatusType::Obtained) return;
  const std::string answer = result.status == UmpStatusType::Agreed ? "granted" : "denied";
  FirebaseInitializer::InvokeWithInitSafety([answer] {
    Services::Current().cloud->SetConsent({{"ad_storage", answer},
                                           {"ad_user_data", answer},
                                           {"ad_personalization", answer},
                                           {"analytics_storage", answer}});
  });
}

void StartConsent() {
  Services::Current().consent = std::make_unique<DesktopConsentForm>();
  UmpHelper::Load();
  UmpHelper::OnChangeConsent().Add(TellCloudService);
  UsOptOutLogger::Start();
  FacebookInitializer::BeforeSceneLoad().Forget();
}
