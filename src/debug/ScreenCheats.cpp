/*
 * Fills the manager's tables with one set of cheats for each screen class. Every call receives the
 * open screen itself, and those that change what a popup displays enter it again with a new
 * question. Finding a treasure piece waits for a request, so it runs as a task of its own.
 */
#include "debug/ScreenCheats.h"

#include <algorithm>

#include "album/CollectionManager.h"
#include "album/screens/CollectionPiecePopup.h"
#include "debug/CheatManager.h"
#include "engine/data/Preferences.h"
#include "events/shop/EventShopPopup.h"
#include "events/treasure/FindingTreasurePopup.h"
#include "events/treasure/service/TreasureHuntManager.h"
#include "play/IngameMain.h"

// The popup shows at once what has changed.
static void AddPiece(CollectionPiecePopup& popup) {
  CollectionManager::Instance().AddCollectionPiece(popup.Place(), 1);
  popup.Enter(FriendPiecesQuestion{.place = popup.Place()});
}

// Takes the popup as a Ref by value, because the task outlives the click and the popup may be gone
// when it resumes.
static Task<> FindPiece(Ref<FindingTreasurePopup> popup) {
  TreasureHuntManager& hunt = TreasureHuntManager::Instance();
  const auto& pieces = hunt.info.pieceList;
  const auto hidden = std::ranges::find_if_not(pieces, &TreasureHuntInfo::PieceInfo::IsFound);
  if (hidden == pieces.end()) co_return;
  // The request wants the position in the list, so if the first two pieces are found, it asks for
  // 2.
  const bool isFound = co_await hunt.RequestGetTreasureMapPiece(static_cast<int>(hidden - pieces.begin()));
  // During the wait the popup may have been destroyed or closed; the piece stays found, only the
  // display is skipped.
  if (!isFound || !popup || !popup->IsActive()) co_return;
  popup->StopRoutines();  // something may be unfolding
  popup->Enter(TreasureHuntQuestion{});
}

void OfferScreenCheats() {
  CheatManager& cheats = CheatManager::Instance();
  cheats.Offer<IngameMain>({
      {"Win with 1 star", [](IngameMain& play) { play.OnCheatStarClear(1); }},
      {"Win with 2 stars", [](IngameMain& play) { play.OnCheatStarClear(2); }},
      {"Win with 3 stars", [](IngameMain& play) { play.OnCheatStarClear(3); }},
      {"Win 10 levels", [](IngameMain& play) { play.OnCheatClearLevels(10); }},
      {"Next level", &IngameMain::OnEditClear},
  });
  cheats.Offer<CollectionPiecePopup>({{"One more piece", AddPiece}});
  cheats.Offer<FindingTreasurePopup>(
      {{"Find a piece", [](FindingTreasurePopup& popup) { FindPiece(&popup).Forget(); }}});
  cheats.Offer<EventShopPopup>({{"Show the guide again", [](EventShopPopup&) {
                                   // Only the stored mark is deleted here; the popup is not
                                   // entered again.
                                   engine::Preferences::Delete("reziduderuv_teddybear_ingame_tutorial");
                                 }}});
}
