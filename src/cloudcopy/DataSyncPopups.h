/*
 * Declares the popups for choosing between two games, confirming that choice, showing how a
 * sign-in ended and asking about signing out. Each question struct names its screen and carries
 * what the popup shows; where it has an Answer type, the buttons pass such a value to Close.
 * DataConflictResolver asks the first two in turn.
 */
#pragma once

#include "cloudcopy/DuplaneHelper.h"
#include "cloudcopy/UserGameData.h"
#include "ui/screens/Question.h"

class GameCard;
namespace engine {
class Text;
}

// ---- two games meet ----

struct ChooseDataQuestion {
  using Answer = ResolveDataConflictResult;
  const char* screen = "ChooseDataPopup";
  // The client's is the game on this device, the server's the one in the account.
  UserGameData clientData = {}, serverData = {};
};

// Shows both, each with a button of its own.
class ChooseDataPopup : public Screen<ChooseDataQuestion> {
 public:
  void OnClickLocalSync() { Close(ResolveDataConflictResult::SelectClient); }
  void OnClickServerSync() { Close(ResolveDataConflictResult::SelectServer); }

 private:
  void OnOpen(const ChooseDataQuestion& question) override;

  Ref<GameCard> local, server;
  // Handlers and references are listed for reflection by name, so a renamed or new one has to be
  // changed here too.
  BOOST_DESCRIBE_CLASS(ChooseDataPopup, (UIBase), (OnClickLocalSync, OnClickServerSync), (), (local, server))
};

// Whether the player is sure.
struct DataSyncConfirmQuestion {
  using Answer = bool;
  const char* screen = "DataSyncConfirmPopup";
  // Goes together with selectedData: true means that the server's game is in it and this device's
  // will be replaced.
  bool isServers = false;
  UserGameData selectedData = {};
};

class DataSyncConfirmPopup : public Screen<DataSyncConfirmQuestion> {
 public:
  // Without this answer the resolver goes back to the choice between the two games.
  void OnClickConfirm() { Close(true); }

 private:
  void OnOpen(const DataSyncConfirmQuestion& question) override;

  Ref<GameCard> localBadge, serverBadge;
  Ref<engine::Text> description;  // what becomes of the other one
  BOOST_DESCRIBE_CLASS(DataSyncConfirmPopup, (UIBase), (OnClickConfirm), (), (localBadge, serverBadge, description))
};

// ---- signing in and out ----

struct DataSyncResultQuestion {
  const char* screen = "DataSyncResultPopup";
  SyncResult result = SyncResult::Success;
};

class DataSyncResultPopup : public Screen<DataSyncResultQuestion> {
 private:
  void OnOpen(const DataSyncResultQuestion& question) override;

  Ref<engine::Text> title, description;
  // Exactly one of them is active once the popup has opened.
  Ref<SceneObject> success, dataSyncFail, closed;  // a picture for each
  BOOST_DESCRIBE_CLASS(DataSyncResultPopup, (UIBase), (), (), (title, description, success, dataSyncFail, closed))
};

// Whether to sign out.
struct DisconnectQuestion {
  using Answer = bool;
  const char* screen = "DisconnectPopup";
};

class DisconnectPopup : public Screen<DisconnectQuestion> {
 public:
  void OnClickDisconnect() { Close(true); }

 private:
  BOOST_DESCRIBE_CLASS(DisconnectPopup, (UIBase), (OnClickDisconnect), (), ())
};
