/*
 * Settles which of two games stays, trying what needs no question first: a device with nothing to
 * lose yields to the server, and equal progress counts as both. Only then do the popups open, one
 * to choose and one to confirm, in a loop that ends with a confirmed choice or a closed question.
 */
#include "cloudcopy/DataConflictResolver.h"

#include "cloudcopy/DataSyncPopups.h"
#include "foundation/ScreenLock.h"
#include "player/Root.h"
#include "wallet/Wallet.h"

using Result = ResolveDataConflictResult;

static bool HasNothingToLose(const UserGameData& game) {
  return game.levelClearCount == 0 && !Wallet::hasNonConsumable() && !Root::Data().userdata.record().isIapPurchase;
}

// Whoever is not sure chooses again.
static Task<Result> ShowDataSelectPopup(UserGameData client, UserGameData server) {
  while (true) {
    const Result choice = co_await Asked(ChooseDataQuestion{.clientData = client, .serverData = server});
    if (choice == Result::None) co_return choice;
    const bool isServers = choice == Result::SelectServer;
    if (co_await Asked(DataSyncConfirmQuestion{.isServers = isServers, .selectedData = isServers ? server : client}))
      co_return choice;
  }
}

bool DataConflictResolver::AreSame(const CopyRecords& one, const CopyRecords& other) const {
  const UserGameData here = UserGameData::Of(one.at(UserGameData::key)),
                     there = UserGameData::Of(other.at(UserGameData::key));
  // Only these two figures count: 20 cleared levels and 500 coins on both sides are the same,
  // whatever else differs.
  return here.levelClearCount == there.levelClearCount && here.coinCount == there.coinCount;
}

Task<Result> DataConflictResolver::Execute(CopyRecords client, CopyRecords server) {
  const UserGameData here = UserGameData::Of(client.at(UserGameData::key)),
                     there = UserGameData::Of(server.at(UserGameData::key));
  // Comes before the comparison, so an untouched device facing an equally empty account gives
  // SelectServer, not Both.
  if (HasNothingToLose(here)) co_return Result::SelectServer;
  if (AreSame(client, server)) co_return Result::Both;
  const bool wasLocked = ScreenLock::IsLock();
  if (wasLocked) ScreenLock::Unlock();
  const Result choice = co_await ShowDataSelectPopup(here, there);
  if (wasLocked) ScreenLock::Lock(true);
  co_return choice;
}
