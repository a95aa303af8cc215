/*
 * Asks the plug-in for the user's age signal and turns each of its callbacks into an AgeSignal for
 * the listener. Ask makes the Java object, wraps the listener as a Java callback and starts the
 * check that fits the store; the answer comes in through the methods of ProxyCallback.
 */
#include "spare/android/AndroidAgeSignals.h"

#include "platform/ApplicationUtil.h"

using engine::AgeSignal;

// What the plug-in calls.
static JavaMethods ProxyCallback(const engine::AgeListener& listener) {
  // Copied, because the Java side may answer after Ask has returned and its listener is gone.
  const auto answer = listener.onAnswer;
  const auto supervised = [=](int ageLower, int ageUpper, const std::string& result, const std::string& id,
                              const std::string& mostRecentApprovalDate) {
    answer({.kind = AgeSignal::Kind::Supervised,
            .ageLower = ageLower,
            .ageUpper = ageUpper,
            .status = result,
            .id = id,
            .approvalDate = mostRecentApprovalDate});
  };
  // Names and argument types have to match what the Java side calls. onUnknown sets only the text,
  // so kind stays at its default.
  return {{"onAccessRequestStarted", JavaBridge::Method<>(listener.onRequestOpened)},
          {"onAccessRequestFinished", JavaBridge::Method<>(listener.onRequestClosed)},
          {"onVerified", JavaBridge::Method<>([=] { answer({.kind = AgeSignal::Kind::Verified}); })},
          {"onUnknown", JavaBridge::Method<std::string>([=](const std::string& reason) { answer({.text = reason}); })},
          {"onSupervised", JavaBridge::Method<int, int, std::string, std::string, std::string>(supervised)},
          {"onError", JavaBridge::Method<std::string>([=](const std::string& message) {
             answer({.kind = AgeSignal::Kind::Error, .text = message});
           })}};
}

void AndroidAgeSignals::Ask(engine::AgeListener listener) {
  const JavaObject plugIn = java_->Make("com.zandor.agesignals.AgeSignals", {java_->Activity()}),
                   callback = java_->Listen("com.zandor.agesignals.AgeSignalsCallBack", ProxyCallback(listener));
  if (ApplicationUtil::IsAmazonStore())
    java_->Call(plugIn, "checkAgeSignalsAmazon", {callback, "/getUserAgeData", "amzn_appstore"});
  else
    java_->Call(plugIn, "checkAgeSignalsAndroid", {callback});
}
