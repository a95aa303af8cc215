/*
 * Tells Help whether the player has bought, and keeps the purchase server informed of payments and
 * outside accounts. After a cloud sync LookUp asks the server through HasBought; after a sign-in
 * ReportSocial links the outside account; Report, called from Count in Mercan.cpp, enters a
 * payment. All three wait for AccountStart::Over before they ask the server.
 */
#include "store/purchase/PurchaserRecord.h"

#include <algorithm>

#include "account/AccountStart.h"
#include "account/Help.h"
#include "account/JsonService.h"
#include "account/VantorHelper.h"
#include "cloudcopy/DuplaneHelper.h"
#include "platform/PlatformContext.h"
#include "store/purchase/PurchaserRecords.h"

static constexpr JsonService server{"pellow"};

// Empty for whoever did not sign in with an outside account.
static std::string SocialId() {
  const LoginBridge* bridge =
      VantorHelper::IsSocialLoggedIn() ? VantorHelper::GetLoginBridge(VantorHelper::LoggedInType()) : nullptr;
  return bridge ? bridge->UniqueId() : "";
}

// Of a guest the records of this game count, of all others those of all games.
static Task<bool> HasBought() {
  const std::string social = SocialId();
  if (!social.empty()) {
    const auto reply = co_await server.Ask<PurchaserTotals>("/user/ReadAll", PurchaserTotalsQuestion{social});
    const auto count = reply->response.find("purchaseCount");
    co_return (reply && count != reply->response.end() && count->second >= 1);
  }
  // A guest is asked for under the literal word "empty", within this game's AppID.
  const PurchaserQuestion question{.repoId = PlatformContext::AppID(), .socialId = "empty"};
  const auto reply = co_await server.Ask<PurchaserList>("/user/Read", question);
  // The counts of all rows are added up, but the sum speaks for the player only if one row carries
  // his user id: rows of 0 and 2 give true with his id on either, false without it.
  int count = 0;
  for (const PurchaserData& one : reply->user) count += one.purchaseCount;
  const bool isKnown = std::ranges::count(reply->user, VantorHelper::UserId().value_or(""), &PurchaserData::userId) > 0;
  co_return (reply && isKnown && count >= 1);
}

static void TellHelp(bool hasBought) { Help::SetCustomMetaData("pellow_pu", hasBought ? "true" : "false"); }

static Task<> LookUp() {
  co_await AccountStart::Over();
  TellHelp(co_await HasBought());
}

static Task<> ReportSocial() {
  co_await AccountStart::Over();
  // Built after the wait, so it carries the account of that moment; a guest has none and nothing
  // is sent.
  const PurchaserQuestion link{.repoId = PlatformContext::AppID(), .socialId = SocialId()};
  if (link.socialId.empty()) co_return;
  const auto reply = co_await server.Ask<TSBSResponse>("/user/UpdateSocial", link);
  if (!reply) TSNLogger::LogWarning("The studio's record does not know the outside account: " + reply.reason);
}

// Whoever signs in is another buyer than the guest he was.
void PurchaserRecord::Start() {
  DuplaneHelper::OnCompleteDataSync().Add([](SyncResult sync, ResolveDataConflictResult) {
    // NotAllowed leads to the question as well as Success; any other result leaves what Help was
    // told unchanged.
    if (sync == SyncResult::Success || sync == SyncResult::NotAllowed) LookUp().Forget();
  });
  VantorHelper::OnCompleteSocialLogin().Add([](LoginResult result, LoginBridge::TYPE) {
    if (IsSuccess(result)) ReportSocial().Forget();
  });
}

Task<> PurchaserRecord::Report(std::string product, std::string price) {
  // Told before the first wait: a payment just made needs no answer from the server, and Help
  // hears of it even if the report is refused.
  TellHelp(true);
  co_await AccountStart::Over();
  const PurchaserReport report{PlatformContext::AppID(), product, price};
  const auto reply = co_await server.Ask<TSBSResponse>("/user/UpdatePurchase", report);
  if (!reply) TSNLogger::LogWarning("The studio's record of a purchase was refused: " + reply.reason);
}
