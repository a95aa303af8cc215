/*
 * Tells how good a customer the player is. RequestUserGrade stores the server's word in the World,
 * and GetUserGrade turns it into a grade, or falls back on the purchases counted on this device
 * while that word is blank.
 */
#include "store/purchase/UserGradeInfo.h"

#include "engine/data/Preferences.h"
#include "net/GameServer.h"
#include "net/ServiceAddress.h"
#include "platform/Profile.h"
#include "store/purchase/Mercan.h"
#include "store/purchase/UserGrade.fbs.h"

namespace {
struct ServersWord {
  std::string grade;
};
std::string& Grade() { return World::Current().Own<ServersWord>().grade; }
}  // namespace

// Only two grades can come from here. A payer whose last purchase was 16 days ago is CHURN_PU;
// after 15 days, or with no purchase counted, it is NON_PU.
static USER_GRADE GradeByPurchases() {
  constexpr int daysUntilForgotten = 16;
  const bool hasPaid = engine::Preferences::GetInt("CumulateIapPurchaseCount") > 0;
  return hasPaid && Mercan::DaysSinceLastPurchase() >= daysUntilForgotten ? USER_GRADE::CHURN_PU : USER_GRADE::NON_PU;
}

USER_GRADE UserGradeInfo::GetUserGrade() {
  if (Grade().find_first_not_of(" \t\n") == std::string::npos) return GradeByPurchases();
  USER_GRADE grade = USER_GRADE::NON_PU;
  // A name that the enum does not have leaves the grade as it was set above, NON_PU.
  boost::describe::enum_from_string(Grade().c_str(), grade);
  return grade;
}

Task<> UserGradeInfo::RequestUserGrade() {
  flatbuffers::FlatBufferBuilder builder;
  const auto question = CreateGetUserGradeReqDirect(builder, "", Profile::VID().c_str());
  const std::string url = ServiceAddress("GameFunctionsUrl", "userGradeInfo/getUserGrade");
  const auto reply = co_await GameServer::Ask<GetUserGradeResp>(url, builder, question);
  // Without a reply the earlier word stays. A reply that carries no grade clears it, and the
  // device's own count decides again.
  if (reply) Grade() = reply->grade() ? reply->grade()->str() : "";
}
