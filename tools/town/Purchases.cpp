// The studio's books: each purchase once, however often it is told.

#include "tools/town/Service.h"

namespace town {

// Answers 400 with the first needed field that is missing or empty, before anything is stored. The
// package name is only checked, not kept.
static Reply WriteDown(Visit& visit) {
  const engine::Json record = engine::Json::Parse(visit.request.body);
  for (const char* needed : {"purchaseToken", "packageName", "productId"}) {
    const engine::Json* value = record.Find(needed);
    if (value && !value->AsText().empty()) continue;
    const engine::Json::Members refusal = {
        {"statusCode", 400}, {"error", "Bad Request"}, {"message", std::string(needed) + " is missing"}};
    return {.status = 400, .body = engine::Json(refusal).Text()};
  }
  visit.note = record.At("productId").AsText();
  // The token is the primary key, so telling a purchase again leaves the first row as it was and
  // still gets the normal reply. The note names the product each time.
  visit.database.Run("insert or ignore into purchases values (?, ?)",
                     {record.At("purchaseToken").AsText(), visit.note});
  return {};
}

extern const Service purchases{.name = "purchases",
                               .settings = {"PurchaseRecordUrl"},
                               .rows = {{"POST", "/purchase-record/v1/receipts", WriteDown}},
                               .tables = {"create table if not exists purchases (token primary key, product)"}};

}  // namespace town
