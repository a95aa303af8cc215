/*
 * Translates the phone's JSON messages into age signals and parental decisions. Ask keeps the
 * listener and puts the question; ResponseAgeRange later answers that listener or has the question
 * put again. Answers about a change go to SignificantChangeConsent instead and need no listener.
 */
#include "spare/consent/AgeiOSListener.h"

#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"
#include "spare/consent/SignificantChangeConsent.h"

using engine::AgeSignal;

namespace {

// The member names are the keys of the JSON message, so renaming one here breaks the reading.
struct AgeRange {
  std::string error, invalid, lowerBound, upperBound, ageRangeDeclaration;
};
BOOST_DESCRIBE_STRUCT(AgeRange, (), (error, invalid, lowerBound, upperBound, ageRangeDeclaration))

struct SignificantChange {
  std::string status, error;
};
BOOST_DESCRIBE_STRUCT(SignificantChange, (), (status, error))

// In the words of the other phones' store.
AgeSignal SignalOf(const AgeRange& range) {
  constexpr int adult = 18;
  // The order matters: an error outweighs `invalid`, and the bounds count only when both are
  // empty.
  if (!range.error.empty()) return {.kind = AgeSignal::Kind::Error, .text = range.error};
  if (range.invalid == "NotEligible") return {.text = "NOT_ELIGIBLE"};
  if (range.invalid == "DeclinedSharing") return {.text = "NOT_SHARED"};
  if (!range.invalid.empty()) return {.text = "UNKNOWN"};
  // A bound that is no number becomes -1. Lower 18 without an upper one is Verified; 13 to 17 is
  // Supervised, and so is 18 to 20.
  const int lower = engine::ParseInt(range.lowerBound).value_or(-1),
            upper = engine::ParseInt(range.upperBound).value_or(-1);
  if (upper == -1 && lower >= adult) return {.kind = AgeSignal::Kind::Verified};
  return {.kind = AgeSignal::Kind::Supervised,
          .ageLower = lower,
          .ageUpper = upper,
          .status = "SUPERVISED",
          .id = range.ageRangeDeclaration};
}

// Takes the function by value, so that it survives the wait.
Task<> CallLater(std::function<void()> call) {
  co_await Seconds(1);
  call();
}

}  // namespace

void AgeiOSListener::Ask(engine::AgeListener listener) {
  listener_ = std::move(listener);
  askPhone_();
}

void AgeiOSListener::ResponseAgeRange(const std::string& message) try {
  if (!listener_.onAnswer) return;
  const auto range = engine::FromJsonText<AgeRange>(message);
  // The count falls only for this error. Once it is used up, the error goes to the listener like
  // others.
  if (range.error == RetriableViewControllerError && retriesLeft_-- > 0) return CallLater(askPhone_).Forget();
  listener_.onAnswer(SignalOf(range));
} catch (const std::exception& error) {
  TSNLogger::LogWarning(std::string("the phone's word on the age cannot be read: ") + error.what());
  listener_.onAnswer({});
}

void AgeiOSListener::ResponseSignificantChange(const std::string& message) try {
  const auto change = engine::FromJsonText<SignificantChange>(message);
  // Whatever is not "approval" counts as a refusal, while an error leaves the stored decision as
  // it was.
  if (change.error.empty())
    ::AgeSignals::SignificantChangeConsent::Instance().Report(change.status == "approval");
  else
    TSNLogger::LogWarning("the parents could not be asked: " + change.error);
}
FAILS_WITH()
