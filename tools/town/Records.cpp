// What the studio keeps of each player beside his game: small values that its services share, and who has bought.

#include <cstdlib>

#include "cloudcopy/CommonDBRecords.h"
#include "store/purchase/PurchaserRecords.h"
#include "tools/town/Service.h"

namespace town {

// ---- small values ----

static CommonDBMaps Read(Visit& visit, const std::string& account) {
  const auto rows = visit.database.Run("select data from commons where account = ?", {account});
  // An account with no row reads as empty maps, so its first update starts from nothing instead of
  // failing.
  return rows.empty() ? CommonDBMaps() : engine::FromJsonText<CommonDBMaps>(rows[0][0]);
}

static CommonDBResponse Answer(const CommonDBMaps& maps) {
  CommonDBResponse response;
  response.result = "success";
  response.common = maps;
  return response;
}

// The account is the table's primary key, so "replace into" swaps its old row for the new one.
// Asked directly as /Replace, it drops the stored keys that the request leaves out; UpdateValues
// hands it maps that are merged already.
static CommonDBResponse Keep(Visit& visit, const std::string& account, const CommonDBMaps& maps) {
  visit.database.Run("replace into commons values (?, ?)", {account, engine::ToJsonText(maps)});
  visit.note = account + " " + engine::ToJsonText(maps);
  return Answer(maps);
}

static CommonDBResponse ReadValues(Visit& visit, const std::string& account) { return Answer(Read(visit, account)); }

static CommonDBResponse UpdateValues(Visit& visit, const std::string& account, const CommonDBMaps& changed) {
  // The stored maps are the base and the changes are laid over them: {a: 1, b: 2} updated with {b:
  // 3, c: 4} keeps {a: 1, b: 3, c: 4}. A key cannot be removed this way, only by /Replace.
  CommonDBMaps maps = Read(visit, account);
  for (const auto& [key, value] : changed.intDataMap) maps.intDataMap[key] = value;
  for (const auto& [key, value] : changed.floatDataMap) maps.floatDataMap[key] = value;
  for (const auto& [key, value] : changed.stringDataMap) maps.stringDataMap[key] = value;
  return Keep(visit, account, maps);
}

extern const Service common{.name = "common",
                            .settings = {"commondb.url"},
                            .rows = {{"POST", "/Read", AccountJson<ReadValues>},
                                     {"POST", "/Update", AccountJson<UpdateValues>},
                                     {"POST", "/Replace", AccountJson<Keep>}},
                            .tables = {"create table if not exists commons (account primary key, data)"}};

// ---- purchases ----

static PurchaserList ReadPurchases(Visit& visit, const std::string& account, const PurchaserQuestion& question) {
  PurchaserList list;
  list.result = "success";
  // The list gets exactly one entry, even for an account that has bought nothing. Two rows at 0.99
  // and 4.99 add 2 to the count and 5.98 to the sum.
  PurchaserData data{.userId = account, .repoId = question.repoId};
  for (const auto& row : visit.database.Run("select item, price from bought where account = ?", {account})) {
    ++data.purchaseCount;
    // The column arrives as text; strtof turns what is no number into 0 and does not throw.
    data.purchaseSum += std::strtof(row[1].c_str(), nullptr);
    data.lastPurchaseItem = row[0];
  }
  list.user.push_back(data);
  return list;
}

static PurchaserTotals ReadTotals(Visit& visit, const std::string& account, const PurchaserTotalsQuestion&) {
  // The empty question leaves the entry's repoId empty, which does no harm here because the totals
  // take only the count.
  const PurchaserList list = ReadPurchases(visit, account, {});
  PurchaserTotals totals{{list.result, list.reason}, {}};
  for (const PurchaserData& one : list.user) totals.response["purchaseCount"] += static_cast<float>(one.purchaseCount);
  return totals;
}

static TSBSResponse WritePurchase(Visit& visit, const std::string& account, const PurchaserReport& report) {
  // This table has no key, so buying an item twice makes two rows, and ReadPurchases counts both.
  visit.database.Run("insert into bought values (?, ?, ?)", {account, report.purchaseItem, report.purchaseSum});
  visit.note = account + " bought " + report.purchaseItem;
  return {"success", ""};
}

// It stores nothing, yet AccountJson still demands an account and a question whose members are
// known.
static TSBSResponse LinkSocial(Visit&, const std::string&, const PurchaserQuestion&) { return {"success", ""}; }

extern const Service records{.name = "records",
                             .settings = {"pellow.url"},
                             .rows = {{"POST", "/user/Read", AccountJson<ReadPurchases>},
                                      {"POST", "/user/ReadAll", AccountJson<ReadTotals>},
                                      {"POST", "/user/UpdatePurchase", AccountJson<WritePurchase>},
                                      {"POST", "/user/UpdateSocial", AccountJson<LinkSocial>}},
                             .tables = {"create table if not exists bought (account, item, price)"}};

}  // namespace town
