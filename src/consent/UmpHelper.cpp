/*
 * Runs the consent form from the first query to the player's answer and tells listeners the
 * outcome. Preparing and showing are joined by a shared UmpResult: PrepareInto fills it in the
 * background, while Answer waits until its status leaves BeforeLoad and shows the form only for
 * ReadyToShow. ShowConsent uses the one preparation kept in State, which the age check may have
 * started already; ShowConsentAgain makes a fresh one each time. With a form present, both end in
 * AnswerToAll, which logs the result and raises OnChangeConsent.
 */
#include "consent/UmpHelper.h"

#include <functional>
#include <memory>

#include "consent/CMPDataAccess.h"
#include "consent/Controllers.h"
#include "consent/UmpPrivacySignal.h"
#include "engine/data/EnumName.h"
#include "engine/services/Services.h"
#include "foundation/TSNLogger.h"

using AgeSignals::Controllers;
using engine::ConsentForm;
using engine::ConsentStatus;
using engine::Services;
using enum UmpStatusType;

namespace {

// A service that has not answered by then does not answer. The player may take any time.
constexpr float longestWait = 30;

using Preparation = std::shared_ptr<UmpResult>;

struct State {
  Preparation atStart;
  Event<const UmpResult&> changed;
};
State& Now() { return World::Current().Own<State>(); }

ConsentForm& Form() { return *Services::Current().consent; }

// One call of the service as something to wait for. Gives its error.
RaisingTask<std::string> ErrorOf(std::function<void(ConsentForm::Answer)> call) {
  const Signal<std::string> answer;
  // An empty error means success to the callers. The signal is captured by copy, so the callback
  // has its own to give to.
  call([answer](const std::string& error) { answer.Give(error); });
  co_await Unhurried(answer.Given());
  co_return answer.Value();
}

void PublishUsOptOut() { UmpPrivacySignal::Publish(GppUsNatReader::Read(CMPDataAccess::GetGppString())); }

// Learns what the region asks of this player, and loads the form for it.
RaisingTask<UmpResult> Prepare(bool isUnderAge, bool isWanted) {
  std::string error = co_await ErrorOf([=](ConsentForm::Answer answer) { Form().Update(isUnderAge, answer); });
  if (!error.empty()) co_return UmpResult{UpdateError, error};
  // The stored opt-out is read while preparing at the start and after the privacy options, not
  // when the player asks for the question again.
  if (!isWanted) PublishUsOptOut();
  const ConsentStatus status = Form().Status();
  if (status == ConsentStatus::NotRequired) co_return UmpResult{NotRequired, "ConsentStatus is NotRequired"};
  // At the start an earlier answer ends the matter without loading a form. With isWanted the form
  // is loaded all the same, so that the answer can be changed.
  if (status == ConsentStatus::Obtained && !isWanted) co_return UmpResult{Obtained, "ConsentStatus is Obtained"};
  error = co_await ErrorOf([](ConsentForm::Answer answer) { Form().Load(answer); });
  if (!error.empty()) co_return UmpResult{isWanted ? ShowError : LoadError, error};
  co_return UmpResult{ReadyToShow, {}};
}

// Nobody awaits this task, so a failure has to be put into the result; otherwise the status would
// stay BeforeLoad and Answer would wait out its 30 seconds. The pointer held here keeps the result
// alive even if the waiter has given up.
Task<> PrepareInto(Preparation preparation, bool isUnderAge, bool isWanted) {
  try {
    *preparation = co_await Prepare(isUnderAge, isWanted);
  } catch (const std::exception& error) {
    *preparation = {UpdateError, error.what()};
  }
}

// Shows what was prepared, if the region asks anything at all.
RaisingTask<UmpResult> Answer(Preparation preparation) {
  if (!co_await UntilOrTimeout([=] { return preparation->status != BeforeLoad; }, longestWait))
    co_return UmpResult{UpdateError, "the consent service does not answer"};
  // NotRequired, Obtained and the errors are final already and go back as they are.
  if (preparation->status != ReadyToShow) co_return *preparation;
  const std::string error = co_await ErrorOf([](ConsentForm::Answer answer) { Form().Show(answer); });
  if (!error.empty()) co_return UmpResult{ShowError, error};
  const bool isAgreed = CMPDataAccess::IsAgreedReadFromPurposeConsent();
  co_return isAgreed ? UmpResult{Agreed, "Agreed"} : UmpResult{Rejected, "Reject"};
}

Task<UmpResult> AnswerToAll(Preparation preparation) {
  const UmpResult result = co_await Answer(std::move(preparation));
  TSNLogger::Log(std::string("[CMP] Show result=") + engine::NameOf(result.status) + " " + result.message);
  Now().changed(result);
  co_return result;
}

// Once, whoever comes first: the age check or the question.
void PrepareAtStart(bool isUnderAge) {
  // The first caller's isUnderAge counts, as later calls leave the existing preparation alone.
  if (Now().atStart) return;
  Now().atStart = std::make_shared<UmpResult>();
  PrepareInto(Now().atStart, isUnderAge, false).Forget();
}

UmpResult NoForm() { return {NoInstance, "IUmpConsent impl does not exist"}; }

}  // namespace

bool UmpHelper::UmpImplemented() { return Services::Current().consent != nullptr; }
Event<const UmpResult&>& UmpHelper::OnChangeConsent() { return Now().changed; }

void UmpHelper::Load() {
  Controllers::OnAgeChecked().Add([](const AgeSignals::AgeCheckResult& age) {
    if (UmpImplemented()) PrepareAtStart(age.IsRestricted(AgeSignals::Restrictions::UmpPopup));
  });
}

Task<UmpResult> UmpHelper::ShowConsent() {
  if (!UmpImplemented()) co_return NoForm();
  PrepareAtStart(Controllers::IsRestricted(AgeSignals::Restrictions::UmpPopup));
  co_return co_await AnswerToAll(Now().atStart);
}

Task<UmpResult> UmpHelper::ShowConsentAgain() {
  if (!UmpImplemented()) co_return NoForm();
  const auto preparation = std::make_shared<UmpResult>();
  PrepareInto(preparation, Controllers::IsRestricted(AgeSignals::Restrictions::UmpPopup), true).Forget();
  co_return co_await AnswerToAll(preparation);
}

bool UmpHelper::IsUsPrivacyOptionsRequired() {
  // The order matters: Form dereferences the service, so its presence is tested first.
  return UmpImplemented() && Form().Status() == ConsentStatus::NotRequired && Form().ArePrivacyOptionsRequired();
}

Task<UmpResult> UmpHelper::ShowPrivacyOptionsAsync() {
  if (!UmpImplemented()) co_return NoForm();
  if (!IsUsPrivacyOptionsRequired()) co_return UmpResult{NotRequired, "US privacy options is not required"};
  const std::string error = co_await ErrorOf([](ConsentForm::Answer answer) { Form().ShowPrivacyOptions(answer); });
  if (!error.empty()) co_return UmpResult{ShowError, error};
  // The player may have changed the opt-out in the form. OnChangeConsent is not raised on this
  // path; listeners hear of it through UmpPrivacySignal.
  PublishUsOptOut();
  co_return UmpResult{NotRequired, "Privacy options form closed"};
}
