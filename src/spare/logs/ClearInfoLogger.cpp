/*
 * Collects the figures of one attempt at a level and sends them as an analytics record when it
 * ends. StartProcessWith notes the beginning and listens for pauses; FinishProcessWith notes the
 * end, sends and stops listening. A pause stores the whole attempt under one key, the return
 * deletes it, and a copy that is still there is sent by the next constructor. Send therefore works
 * from the attempt it is given and not from data_.
 */
#include "spare/logs/ClearInfoLogger.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Codecs.h"
#include "engine/data/Text.h"
#include "foundation/Host.h"
#include "gamelog/LogRecords.h"
#include "gamelog/MercanStage.h"
#include "platform/PlayerPrefsUtil.h"
#include "wallet/Wallet.h"

using engine::NumberText;
using engine::Preferences;

namespace CommonLog {

static constexpr const char* keptKey = "ClearInfoLogger_SaveKey";
// Counted in UTF-16 units, by the length tests and the cuts alike.
static constexpr std::size_t longestText = 99;

static double GameTime() { return World::Current().clock.GameSeconds(); }

ClearInfoLogger::ClearInfoLogger() {
  if (!Preferences::Has(keptKey)) return;
  Send(PlayerPrefsUtil::GetObject<Attempt>(keptKey));
  // Deleted once it is sent, or each later logger would tell of the same attempt again.
  Preferences::Delete(keptKey);
}

void ClearInfoLogger::StartProcessWith(int previousStar, bool isFirstTryLevel, int givenMove, Missions startMissions) {
  MercanStage::Session() = engine::NewGuid();
  data_.onStart = {previousStar, isFirstTryLevel, givenMove, std::move(startMissions), GameTime()};
  ApplicationEventHelper::AddListener(*this);
}

void ClearInfoLogger::FinishProcessWith(WinInfo winInfo, int currentStar, int leftMove, Missions finishMissions,
                                        int endScore) {
  data_.onFinish = {winInfo, currentStar, leftMove, std::move(finishMissions), endScore, GameTime()};
  Send(data_);
  MercanStage::Session().clear();
  ApplicationEventHelper::RemoveListener(*this);
}

// ---- interrupted ----

void ClearInfoLogger::PauseProcessWith(int currentStar, int leftMove, Missions currentMissions, int endScore) {
  // With moves left the player broke off, which is CANCEL; with 0 left the attempt counts as FAIL.
  data_.onFinish = {leftMove > 0 ? WinInfo::CANCEL : WinInfo::FAIL,
                    currentStar,
                    leftMove,
                    std::move(currentMissions),
                    endScore,
                    GameTime()};
  Keep();
}

void ClearInfoLogger::OnApplicationPause(bool isPaused) {
  if (isPaused) {
    // An end noted by PauseProcessWith stays, since it knows the stars and moves. Otherwise this
    // one has just the time, with CANCEL and zeros for the rest.
    if (!data_.onFinish) data_.onFinish = Finish{.at = GameTime()};
    return Keep();
  }
  // The end was provisional. If it stayed, the next pause would find it and keep its old time.
  data_.onFinish.reset();
  data_.main.stageName.clear();
  Preferences::Delete(keptKey);
}

void ClearInfoLogger::Keep() {
  // The copy carries its stage with it, as another one may be current when it is sent.
  data_.main.stageName = MercanStage::StageName();
  PlayerPrefsUtil::SetObject(keptKey, data_);
}

// ---- on the way ----

void ClearInfoLogger::SetNarrowness(float narrowness) { data_.main.narrowness = NumberText(narrowness, "0.00"); }

void ClearInfoLogger::SendNarrowness(WinInfo winInfo, float narrowness) {
  SetNarrowness(narrowness);
  AnalyticsHelper::LogEvent("Clearinfo_Narrowness", static_cast<int>(winInfo), data_.main.continueCount,
                            MercanStage::StageName(), data_.main.narrowness);
}

void ClearInfoLogger::AddInventoryItem(const std::string& itemId) {
  auto& items = data_.main.inventoryItems;
  // An item is listed once here, while AddUsedItem keeps repeats.
  if (std::ranges::find(items, itemId) == items.end()) items.push_back(itemId);
}

// ---- the events ----

// Each mission with its count at the start and at the end.
static std::string MissionText(const ClearInfoLogger::Missions& start, const ClearInfoLogger::Missions& finish) {
  std::vector<std::string> missions;
  // Counts are paired by position: A with 10 and then 3 gives A_10_3. Lists of different lengths
  // give an empty text.
  for (std::size_t i = 0; i < start.size() && start.size() == finish.size(); ++i)
    missions.push_back(fmt::format("{}_{}_{}", start[i].Name, start[i].Count, finish[i].Count));
  return engine::CutUtf16(fmt::format("{}", fmt::join(missions, "/")), 0, longestText);
}

// The stage, then the text in as many pieces as it takes.
static void SendInPieces(const std::string& eventName, const std::string& stage, const std::string& text) {
  EventParameters parameters = EventParameters::CreateFromValues(stage);
  // A text of 250 units is cut at 0, 99 and 198, the last piece having 52. An empty text adds no
  // piece, and the stage goes alone.
  for (std::size_t from = 0; from < engine::Utf16Length(text); from += longestText)
    parameters.data.array.push_back(engine::CutUtf16(text, from, longestText));
  AnalyticsHelper::LogEvent(eventName, analytics::DEFAULT_ANALYTICS_TYPE, parameters);
}

void ClearInfoLogger::Send(const Attempt& attempt) {
  const auto& [main, start, finish] = attempt;
  // Play time, moves and missions compare the start with the end; when either is absent, their
  // fixed fillers are sent.
  const bool isWhole = start && finish;
  std::vector<std::string> inventory;
  for (const std::string& item : main.inventoryItems)
    inventory.push_back(fmt::format("{}_{}", item, Wallet::GetItemCount(item)));
  const std::string usedItems = fmt::format("{}", fmt::join(main.usedItems, "/"));
  const std::string inventoryItems = fmt::format("{}", fmt::join(inventory, "/"));
  // One text that is too long sends both to events of their own, and both fields then read "next".
  const bool isLong = engine::Utf16Length(usedItems) > longestText || engine::Utf16Length(inventoryItems) > longestText;

  ClearRecord record{.winInfo = std::to_string(static_cast<int>(finish ? finish->winInfo : WinInfo::CANCEL)),
                     .playTime = isWhole ? NumberText(finish->at - start->at, "0.00") : "0",
                     .stageName = main.stageName.empty() ? MercanStage::StageName() : main.stageName};
  // Stars before and after: a first try has -1 in front, so ending it with 3 stars gives -1_3.
  record.stars =
      fmt::format("{}_{}", start && !start->isFirstTry ? start->previousStar : -1, finish ? finish->currentStar : -1);
  record.narrowness = main.narrowness;
  record.moves = "0_0_0_0";
  record.missions = "NULL";
  if (isWhole) {
    // Given, earned, used and left: 20 given, 5 earned and 3 left make 20_5_22_3.
    record.moves = fmt::format("{}_{}_{}_{}", start->givenMove, main.earnMoveCount,
                               start->givenMove + main.earnMoveCount - finish->leftMove, finish->leftMove);
    record.missions = MissionText(start->missions, finish->missions);
  }
  record.continueCount = std::to_string(main.continueCount);
  record.failReason = main.failReason;
  record.endScore = std::to_string(finish ? finish->endScore : 0);
  record.assetBundleVersion = main.assetBundleVersion;
  record.dynamicDifficulty = main.dynamicDifficulty;
  record.usedItems = isLong ? "next" : usedItems;
  record.inventoryItems = isLong ? "next" : inventoryItems;
  record.customData = main.customData;
  AnalyticsHelper::LogEvent(record);
  if (!isLong) return;
  SendInPieces("Clearinfo_usedItems", record.stageName, usedItems);
  SendInPieces("Clearinfo_inventoryItems", record.stageName, inventoryItems);
}

}  // namespace CommonLog
