// The functions that the game calls in the cloud: its own, and those that all games share.

#include "store/purchase/UserGrade.fbs.h"
#include "time/ServerTime.h"
#include "tools/town/Tables.h"

namespace town {

static TimeReply GetTime(Visit& visit) {
  visit.note = visit.request.Query("bundleId");
  if (const std::string database = visit.request.Query("dbName"); !database.empty())
    visit.note += " from database " + database;
  return {.now = visit.now.UnixMilliseconds(), .diff = 0};
}

// The game only asks whether there is anybody.
static Reply Enter(Visit&) { return {}; }

// What kind of buyer the player is. Nobody knows unless he is told.
static flatbuffers::Offset<GetUserGradeResp> GetGrade(Visit& visit, const GetUserGradeReq&, TableBuilder& answer) {
  visit.note = visit.Told("grade");
  return visit.note.empty() ? CreateGetUserGradeResp(answer) : CreateGetUserGradeRespDirect(answer, visit.note.c_str());
}

extern const Service functions{.name = "functions",
                               .settings = {"FunctionGatewayUrl", "GameFunctionsUrl", "DatabaseUrl"},
                               .words = {{"grade=VIPS", "as --grade"}},
                               .rows = {{"GET", "/getTime", Json<GetTime>},
                                        {"GET", "/entry", Enter},
                                        {"POST", "/userGradeInfo/getUserGrade", Table<GetGrade>}}};

}  // namespace town
