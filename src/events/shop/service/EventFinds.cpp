#include "events/shop/service/EventFinds.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "events/shop/service/EventShopImpl.h"
#include "events/shop/service/EventShopManager.h"
#include "events/treasure/service/TreasureHuntManager.h"

using engine::Preferences;

// Found, but the server has not heard of it.
static constexpr const char *untoldBears = "EventShop_UntoldBears", *untoldPieces = "TreasureHunt_UntoldPieces";

static void Add(const char* key, int count) { Preferences::SetInt(key, Preferences::GetInt(key) + count); }

void EventFinds::Start() {
  OnLevelWon().Add([](LevelWon& won) { Instance().KeepBears(won); });
  OnLevelWon().Add([](LevelWon& won) { Instance().KeepMapPiece(won); });
}

// ---- bears ----

int EventFinds::WantedBears() {
  if (!EventShopImpl::NeedToShowBanner()) return 0;
  return std::max(EventShopManager::Instance().GetRemainCoins() - Preferences::GetInt(untoldBears), 0);
}

Data::LevelData EventFinds::WithBears(Data::LevelData level) {
  const auto isBear = [](const SpawnInfo& rule) {
    return rule.blockType == +BlockType::BLOCKER && rule.detailType == +BlockBlocker::TEDDYBEAR;
  };
  if (WantedBears() > 0 && std::ranges::none_of(level.spawnInfo, isBear))
    level.spawnInfo.push_back({.blockType = +BlockType::BLOCKER,
                               .detailType = +BlockBlocker::TEDDYBEAR,
                               .max = 1,
                               .spawnCount = 1,
                               .interval = 8});
  return level;
}

void EventFinds::KeepBears(LevelWon& won) {
  Add(untoldBears, won.bears);
  if (won.bears > 0) won.finds.push_back({"blocker_teddy", won.bears});
  ReportBears().Forget();
}

Task<void> EventFinds::ReportBears() {
  if (std::exchange(isReportingBears_, true)) co_return;
  while (const int count = Preferences::GetInt(untoldBears)) {
    if (!co_await EventShopManager::Instance().RequestGetEventCoin(count)) break;
    Add(untoldBears, -count);
  }
  isReportingBears_ = false;
}

// ---- pieces of the map ----

// It unfolds row by row, the fullest one first, and its centre last. -1: all is found.
static int NextPiece() {
  const std::vector<TreasureHuntInfo::PieceInfo>& pieces = TreasureHuntManager::Instance().info.pieceList;
  const auto hidden = [&pieces](std::vector<int> row) {
    std::erase_if(row, [&](int place) { return pieces.at(static_cast<std::size_t>(place)).IsFound(); });
    return row;
  };
  const std::vector<int> top = hidden({0, 1, 2}), middle = hidden({3, 5}), bottom = hidden({6, 7, 8});
  const std::vector<int>* row = &top;
  if (top.size() < 3 && !middle.empty() && middle.size() >= top.size())
    row = &middle;
  else if (top.size() < 3 && !bottom.empty() && bottom.size() >= middle.size())
    row = &bottom;
  if (row->empty()) return hidden({4}).empty() ? -1 : 4;
  return row->at(static_cast<std::size_t>(World::Current().random.Range(0, static_cast<int>(row->size()))));
}

// New stars find one, until all are found.
void EventFinds::KeepMapPiece(LevelWon& won) {
  const TreasureHuntManager& hunt = TreasureHuntManager::Instance();
  if (won.NewStars() == 0 || !hunt.NeedToShowBanner() || !hunt.info.HasData() || NextPiece() < 0) return;
  Add(untoldPieces, 1);
  won.finds.push_back({"icon_map"});
  ReportMapPieces().Forget();
}

Task<void> EventFinds::ReportMapPieces() {
  if (std::exchange(isReportingPieces_, true)) co_return;
  TreasureHuntManager& hunt = TreasureHuntManager::Instance();
  while (Preferences::GetInt(untoldPieces) > 0) {
    const int piece = NextPiece();
    hunt.getPiece = piece >= 0;
    if (piece >= 0 && !co_await hunt.RequestGetTreasureMapPiece(piece)) {
      hunt.getPiece = false;
      break;
    }
    Add(untoldPieces, -1);
  }
  isReportingPieces_ = false;
}
