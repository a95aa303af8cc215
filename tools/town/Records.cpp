// What the studio keeps of each player beside his game: small values that its services share, and who has bought.

#include <cstdlib>

#include "cloudcopy/CommonDBRecords.h"
#include "store/purchase/PurchaserRecords.h"
#include "tools/town/Service.h"

namespace town {

static constexpr const char* stranger = "Invalid authentication credentials";

// ---- small values ----

static CommonDBMaps Read(Visit& visit, const std::string& account) {
  const auto rows = visit.database.Run("select data from commons where account = ?", {account});
  return rows.empty() ? CommonDBMaps() : engine::FromJsonText<CommonDBMaps>(rows[0][0]);
}

static CommonDBResponse Answer(const CommonDBMaps& maps) {
  CommonDBResponse response;
  response.result = "success";
  response.common = maps;
  return response;
}

static CommonDBResponse Keep(Visit& visit, const CommonDBMaps& maps) {
  const std::string account = AccountOf(visit);
  if (account.empty()) return {{"failure", stranger}, {}};
  visit.database.Run("replace into commons values (?, ?)", {account, engine::ToJsonText(maps)});
  visit.note = account + " " + engine::ToJsonText(maps);
  return Answer(maps);
}

static CommonDBResponse ReadValues(Visit& visit) {
  const std::string account = AccountOf(visit);
  return account.empty() ? CommonDBResponse{{"failure", stranger}, {}} : Answer(Read(visit, account));
}

static CommonDBResponse UpdateValues(Visit& visit, const CommonDBMaps& changed) {
  CommonDBMaps maps = Read(visit, AccountOf(visit));
  for (const auto& [key, value] : changed.intDataMap) maps.intDataMap[key] = value;
  for (const auto& [key, value] : changed.floatDataMap) maps.floatDataMap[key] = value;
  for (const auto& [key, value] : changed.stringDataMap) maps.stringDataMap[key] = value;
  return Keep(visit, maps);
}

extern const Service common{.name = "common",
                            .settings = {"commondb.url"},
                            .rows = {{"POST", "/Read", Json<ReadValues>},
                                     {"POST", "/Update", Json<UpdateValues>},
                                     {"POST", "/Replace", Json<Keep>}},
                            .tables = {"create table if not exists commons (account primary key, data)"}};

// ---- purchases ----

static PurchaserList ReadPurchases(Visit& visit, const PurchaserQuestion& question) {
  PurchaserList list;
  const std::string account = AccountOf(visit);
  if (account.empty()) return {{"failure", stranger}, {}};
  list.result = "success";
  PurchaserData data{.userId = account, .repoId = question.repoId};
  for (const auto& row : visit.database.Run("select item, price from bought where account = ?", {account})) {
    ++data.purchaseCount;
    data.purchaseSum += std::strtof(row[1].c_str(), nullptr);
    data.lastPurchaseItem = row[0];
  }
  list.user.push_back(data);
  return list;
}

static PurchaserTotals ReadTotals(Visit& visit, const PurchaserQuestion& question) {
  const PurchaserList list = ReadPurchases(visit, question);
  PurchaserTotals totals{{list.result, list.reason}, {}};
  for (const PurchaserData& one : list.user) totals.response["purchaseCount"] += static_cast<float>(one.purchaseCount);
  return totals;
}

static TSBSResponse WritePurchase(Visit& visit, const PurchaserReport& report) {
  const std::string account = AccountOf(visit);
  if (account.empty()) return {"failure", stranger};
  visit.database.Run("insert into bought values (?, ?, ?)", {account, report.purchaseItem, report.purchaseSum});
  visit.note = account + " bought " + report.purchaseItem;
  return {"success", ""};
}

static TSBSResponse LinkSocial(Visit& visit, const PurchaserQuestion&) {
  return AccountOf(visit).empty() ? TSBSResponse{"failure", stranger} : TSBSResponse{"success", ""};
}

extern const Service records{.name = "records",
                             .settings = {"pellow.url"},
                             .rows = {{"POST", "/user/Read", Json<ReadPurchases>},
                                      {"POST", "/user/ReadAll", Json<ReadTotals>},
                                      {"POST", "/user/UpdatePurchase", Json<WritePurchase>},
                                      {"POST", "/user/UpdateSocial", Json<LinkSocial>}},
                             .tables = {"create table if not exists bought (account, item, price)"}};

}  // namespace town
