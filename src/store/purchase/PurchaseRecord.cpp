/*
 * Posts one purchase as JSON to a records service and tells the outcome through OnStep: Sent, then
 * Accepted or Refused. Count in Mercan.cpp starts it for a fresh delivery, with the transaction id
 * as purchaseToken, and does not wait. A refusal is only logged; nothing here tries again.
 */
#include "store/purchase/PurchaseRecord.h"

#include <boost/describe.hpp>

#include "account/VantorHelper.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "foundation/TSNLogger.h"
#include "net/ServiceAddress.h"
#include "net/WebRequestHelper.h"
#include "platform/ApplicationUtil.h"
#include "platform/NativeInterface.h"

namespace {

struct Record {
  std::optional<std::string> userId;
  std::string vId, title, platform, purchaseToken, packageName, productId;
};
// The names listed here become the JSON keys, so renaming a member changes what is sent.
BOOST_DESCRIBE_STRUCT(Record, (), (userId, vId, title, platform, purchaseToken, packageName, productId))

struct Refusal {
  int statusCode = 0;
  std::string error, message;
};
BOOST_DESCRIBE_STRUCT(Refusal, (), (statusCode, error, message))

const char* PlatformName() {
  if (ApplicationUtil::IsRuntimeAmazonStore()) return "amazon";
  // Whatever is neither Amazon nor Apple is told as "google".
  return ApplicationUtil::IsRuntimeAppleStore() ? "apple" : "google";
}

// Nobody is told who bought, or with what.
void WarnOf(const std::string& productId, const WebAnswer<std::string>& answer) {
  std::string why = answer.error.text;
  // The body need not be JSON, for instance when no answer came; the warning then carries the
  // request's error alone.
  try {
    const auto refusal = engine::FromJsonText<Refusal>(answer.data);
    why += fmt::format(" ({} {}: {})", refusal.statusCode, refusal.error, refusal.message);
  } catch (const std::exception&) {
  }
  TSNLogger::LogWarning("The record of a purchase of " + productId + " was not accepted: " + why);
}

}  // namespace

Event<PurchaseRecord::Step>& PurchaseRecord::OnStep() { return World::Current().Own<Event<Step>>(); }

// The strings are taken by value because the caller forgets the task, and its own may be gone
// before the answer comes.
Task<> PurchaseRecord::Send(std::string purchaseToken, std::string productId) {
  if (engine::Preferences::GetText("Profile.country") == "ZZ") co_return;
  const Record record{.userId = VantorHelper::UserId(),
                      .vId = engine::Device::Current().Id(),
                      .title = PlatformContext::appDisplayName(),
                      .platform = PlatformName(),
                      .purchaseToken = purchaseToken,
                      .packageName = NativeInterface::GetBundleIdentifier(),
                      .productId = productId};
  OnStep()(Step::Sent);
  constexpr float timeout = 15;
  // Empty fields are left out, so a player without a user id is sent without that key.
  const auto answer = co_await WebRequestHelper::Post(
      ServiceAddress("PurchaseRecordUrl", "purchase-record/v1/receipts"),
      engine::ToJsonText(record, {.leaveOutEmpty = true}), timeout, {{"Content-Type", "application/json"}});
  const bool isAccepted = answer.error.text.empty();
  if (!isAccepted) WarnOf(productId, answer);
  OnStep()(isAccepted ? Step::Accepted : Step::Refused);
}
