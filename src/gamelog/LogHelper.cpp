/*
 * Turns wallet movements, offers and finished levels into event records made of text and sends
 * them to analytics. The Custom... methods fill a record, partly from the caller and partly from
 * the wallet, the current level and the timers, and pass it to Send. The timers are one shared set
 * in game seconds, so the Start calls must come before the times are read, and a new start
 * replaces the one before.
 */
#include "gamelog/LogHelper.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Codecs.h"
#include "engine/data/EnumName.h"
#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "foundation/TSNLogger.h"
#include "gamelog/LogRecords.h"
#include "player/Root.h"
#include "session/Course.h"
#include "ui/screens/SceneUIManager.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using engine::NumberText;
using Source = LogHelperDataSource;

namespace {

// In game seconds.
struct Timers {
  // An actionStart of 0 means that the player has not acted on the present offer.
  float levelStart = 0, chanceStart = 0, actionStart = 0;
  std::function<std::string()> leagueLevelText;
};
Timers& Now() { return World::Current().Own<Timers>(); }
float GameTime() { return static_cast<float>(World::Current().clock.GameSeconds()); }

template <class Record>
void Send(const Record& record) {
  // The line for the local log is built only when that log is on; the analytics event goes out
  // either way. Fields follow the order in which the record describes its members.
  if (TSNLogger::EnableLocalLog()) {
    std::string line = std::string("CustomLogHelper ::: ") + Record::event;
    boost::mp11::mp_for_each<boost::describe::describe_members<Record, boost::describe::mod_any_access>>(
        [&](auto member) { line += ", " + record.*member.pointer; });
    TSNLogger::Log(line);
  }
  AnalyticsHelper::LogEvent(record);
}

// Only these four places carry the retry count. Continue_Free with 2 becomes "continue_2_free"; a
// place without a case of its own is just its name in lower case.
std::string PlaceText(Source::Where where, int retryCount) {
  switch (where) {
    case Source::Where::Daily_DailySpin: return fmt::format("{}_{}", LowerName(where), retryCount);
    case Source::Where::Continue: return fmt::format("continue_{}_coin", retryCount);
    case Source::Where::Continue_Free: return fmt::format("continue_{}_free", retryCount);
    case Source::Where::Continue_AD: return fmt::format("continue_{}_ad", retryCount);
    default: return LowerName(where);
  }
}

// All that both kinds of the wallet's event share; the price and the balance are missing.
MercanRecord MercanOf(const std::string& transactionId, Source::Status status, const std::string& where,
                      const std::string& itemName, float itemCount) {
  return {.transactionId = transactionId,
          .status = engine::NameOf(status),
          .where = where,
          .level = LogHelper::GetLevelLogText(),
          .item = itemName == Item::Coins ? "coin" : itemName,
          .count = NumberText(itemCount),
          .price = {},
          .balance = {},
          .purchaseCount = std::to_string(engine::Preferences::GetInt("CumulateIapPurchaseCount"))};
}

// What one of an item is worth, in dollars, and the factor of a timed one.
struct ItemValue {
  // The factor stays 1 unless the table gives one, so it changes only the timed goods that name
  // it.
  std::string_view id;
  float dollars;
  float factor = 1;
};
// Value is factor times dollars times count: 5 Lives are 5 * 0.1782 = 0.891, and 10
// UnlimitedRockets are 0.0867 * 0.26399 * 10, about 0.229. An item missing here makes
// ConvertDollar throw inside and report its failure value.
constexpr ItemValue itemValues[]{
    {Item::Coins, 0.0099f},      {Item::NoAds, 0.0099f},
    {Item::Lives, 0.1782f},      {Item::UnlimitedLives, 0.00594f},
    {Item::Rocket, 0.26399f},    {Item::UnlimitedRockets, 0.26399f, 0.0867f},
    {Item::Bomb, 0.396f},        {Item::UnlimitedBombs, 0.396f, 0.09f},
    {Item::Windmill, 0.52799f},  {Item::UnlimitedWindmills, 0.52799f, 0.0833f},
    {Item::Hammer, 0.62699f},    {Item::Barrel, 1.25399f},
    {Item::CarrotCar, 1.25399f}, {Item::Cube, 0.297f},
};

}  // namespace

// ---- the wallet ----

std::string LogHelper::GetTransactionId() { return engine::NewGuid(); }

void LogHelper::CustomMercanLog(const std::string& transactionId, Source::Status status, Source::Where where,
                                const std::string& itemName, float itemCount, int retryCount) {
  // The place is already text after this, so the other overload does the work for both.
  CustomMercanLog(transactionId, status, PlaceText(where, retryCount), itemName, itemCount);
}

void LogHelper::CustomMercanLog(const std::string& transactionId, Source::Status status, const std::string& where,
                                const std::string& itemName, float itemCount) try {
  MercanRecord record = MercanOf(transactionId, status, where, itemName, itemCount);
  record.price = NumberText(ConvertDollar(itemName, itemCount));
  // Asks by the caller's name of the item, because record.item may already have been changed to
  // "coin".
  record.balance = std::to_string(Wallet::GetItemCount(itemName));
  Send(record);
}
FAILS_WITH()

void LogHelper::CustomMercanBuyLog(const std::string& transactionId, Source::Status status, Source::Where where,
                                   const std::string& itemName, float itemCount, const std::string& itemPrice) try {
  // The store's price is sent as it was given, with no conversion to dollars. The balance stays
  // empty, and the place has no retry count: Continue is plain "continue" here.
  MercanRecord record = MercanOf(transactionId, status, LowerName(where), itemName, itemCount);
  record.price = itemPrice;
  Send(record);
}
FAILS_WITH()

float LogHelper::ConvertDollar(const std::string& itemName, float itemCount) try {
  const std::string_view atOnce = "inst_";  // goods that are used as soon as they are there, for the same price
  std::string_view id = itemName;
  // Cuts the prefix from the view alone, so itemName stays whole for the message below.
  if (id.starts_with(atOnce)) id.remove_prefix(atOnce.size());
  const ItemValue* value = std::ranges::find(itemValues, id, &ItemValue::id);
  if (value == std::end(itemValues)) throw std::invalid_argument("no price is known for the item " + itemName);
  return value->factor * value->dollars * itemCount;
}
FAILS_WITH(-1e9f)

// ---- an offer ----

void LogHelper::StartChanceTimer() {
  Now().chanceStart = GameTime();
  // Forgets the action of the offer before; otherwise GetActionTime would measure this offer from
  // an old moment.
  Now().actionStart = 0;
}
void LogHelper::StartActionTimer() { Now().actionStart = GameTime(); }
float LogHelper::GetChanceTime() { return GameTime() - Now().chanceStart; }
// For an offer seen at 100, taken up at 104 and closed at 110, the chance time is 10 and this is
// 6.
float LogHelper::GetActionTime() { return Now().actionStart <= 0 ? 0 : GameTime() - Now().actionStart; }

void LogHelper::CustomChanceInfoLog(Source::ChanceStatus chanceStatus, Source::ChanceType chanceType,
                                    Source::ChanceZone chanceZone, const std::string& location, float chanceTime,
                                    Source::ChanceResult chanceResult, float actionTime, int retryCount) {
  std::string zone = LowerName(chanceZone);
  // Tells apart the offers to continue within one attempt: the second is "continue_2".
  if (chanceZone == Source::ChanceZone::Continue) zone += fmt::format("_{}", retryCount);
  // The outcome has two values, so everything but Success is "fail". The result keeps the finer
  // reason and is empty for None, which is how an offer left without an answer can be told from a
  // failed one.
  Send(Chanceinfo{.status = LowerName(chanceStatus),
                  .outcome = chanceResult == Source::ChanceResult::Success ? "success" : "fail",
                  .type = LowerName(chanceType),
                  .zone = zone,
                  .location = location,
                  .chanceTime = NumberText(chanceTime),
                  .result = chanceResult == Source::ChanceResult::None ? "" : LowerName(chanceResult),
                  .actionTime = NumberText(actionTime)});
}

// ---- a level ----

void LogHelper::StartClearTimer() { Now().levelStart = GameTime(); }

// The record comes by value, so writing the time and level into it leaves the caller's own
// untouched; whatever the caller put in those two fields is replaced.
void LogHelper::CustomClearInfoLog(Clearinfo record) try {
  record.seconds = NumberText(GameTime() - Now().levelStart);
  record.level = GetLevelLogText();
  Send(record);
}
FAILS_WITH()

std::function<std::string()>& LogHelper::leagueLevelText() { return Now().leagueLevelText; }

std::string LogHelper::GetLevelLogText() try {
  // In the league the numbered levels below do not apply. Without a function set in
  // leagueLevelText the text ends after the prefix.
  if (Course::Current().isLeague) return "000_CHAMPION/000_CHAMPION/" + (leagueLevelText() ? leagueLevelText()() : "");
  Data::Root& root = Root::Data();
  const int last = static_cast<int>(root.levelData.size()) - 1;
  const bool isPlaying = IsInGameEvent() && root.currentLevel.stage >= 0;
  // Both ways give an index from 0. In play, stage 11 gives index 11, held to the last record if
  // the stage lies beyond it. Otherwise a LastLevel of 12 gives 11, and 0 is kept from becoming
  // -1.
  const int index = isPlaying ? std::min(root.currentLevel.stage, last) : std::max(root.LastLevel() - 1, 0);
  const Data::LevelRecordData& level = root.levelData.at(static_cast<std::size_t>(index));
  // The stage is raised by 1 for the text: a record with stage 11 is written as 12.
  return fmt::format("000_NORMAL/000_NORMAL/{}@{}", level.stage + 1, level.author);
}
FAILS_WITH({})

bool LogHelper::IsInGameEvent() {
  // HasInstance comes first so that Instance() is not used before the manager exists.
  return SceneUIManager::HasInstance() && SceneUIManager::Instance()->GetUIBase("IngameMain");
}

// Writes the stage as it stands, without the 1 that GetLevelLogText adds. A level without an
// author is the bare number.
std::string QelvoLogEvent::Log(const Data::LevelGameData& level) {
  if (level.author.empty()) return std::to_string(level.stage);
  return fmt::format("000_NORMAL/000_NORMAL/{}@{}", level.stage, level.author);
}
