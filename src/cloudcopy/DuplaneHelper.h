#pragma once

#include <functional>
#include <memory>

#include "account/JsonService.h"
#include "account/VantorHelper.h"
#include "cloudcopy/DataConverterBase.h"

namespace vantor {

struct AccountMeeting;

enum class SyncResult : int {
  Success,
  Fail,
  NotAllowed,
  ServiceUnavailable,
  Closed  // the player did not choose between two games
};
BOOST_DESCRIBE_ENUM(SyncResult, Success, Fail, NotAllowed, ServiceUnavailable, Closed)

}  // namespace vantor

template <>
struct engine::FailureOf<vantor::SyncResult> {
  static vantor::SyncResult Value() { return vantor::SyncResult::Fail; }
};

namespace vantor {

// The copy of the player's game with the studio, for whoever plays on several devices. A sync joins what this device
// and others have won since they last agreed; from then on each change is uploaded, until an upload fails. Nothing of
// this is seen, unless two games meet that have nothing in common.
class DuplaneHelper {
 public:
  // ---- what the game brings ----

  // The first one's record also carries the numbers of the uploads.
  static void AddDataConverter(std::unique_ptr<DataConverterBase> converter);
  static void SetDataConflictResolver(std::unique_ptr<IDataConflictResolver> resolver);

  // ---- syncs ----

  // After the login at the program's start. What there is to write or to ask waits until the game is ready for it.
  static Task<SyncResult> SyncWithInitLoginResult(LoginResult result, LoginBridge::TYPE type);
  // After the player has signed in, and waits.
  static Task<SyncResult> SyncWithSocialLoginResult(LoginResult result, LoginBridge::TYPE type);
  // For whoever comes to the lobby, and now and then while he stays: makes up for a sync or an upload that has failed.
  static Task<> CatchUp();
  // For whoever comes back to a game that slept: he may have played on another device.
  static Task<> LookAgain();
  // The game has changed. Whatever differs is uploaded from the next frame on, one request at a time.
  static void UploadClientData();

  // What the player has won elsewhere may still come.
  static bool IsUnderWay();
  // It is there, and waits until the game can be changed.
  static bool IsHeldBack();
  // Whoever never signed in keeps his game to himself.
  static bool IsAllowedDataSync();
  // The player was asked in this run which of two games to keep.
  static bool HasAskedPlayer();

  // After every sync.
  static Event<SyncResult, ResolveDataConflictResult>& OnCompleteDataSync();
  // Records were written into the game: whatever shows them is out of date.
  static Event<>& OnGameChanged();

  // ---- the game as a copy ----

  static bool IsReadyToSync();
  static CopyRecords GetAllClientData();
  // Puts one from elsewhere in its place. False when there was nothing in it that this game knows.
  static bool SaveExternalDataToClient(const CopyRecords& records);

  // ---- two accounts ----

  // An outside account belongs to another account than this device's. Decides between their games. When this device
  // goes over to that account, its game and the account change in one frame.
  static Task<ResolveDuplicateLoginResult> ResolveDuplicateLogin(AccountMeeting meeting);
};

}  // namespace vantor

using vantor::DuplaneHelper;
using vantor::SyncResult;
