/*
 * Fetches rewards that wait for this device from the "rankel" section, and supplies a fixed
 * rankings answer for work without a server. GetReward first waits for the account side to be
 * ready, then asks with the device id and passes on the two fields its callers need.
 */
#include "spare/servers/RushServer.h"

#include "account/JsonService.h"
#include "account/NetworkRecoveryHelper.h"
#include "cloudcopy/AgreedCopy.h"

namespace {

// Stays local to this file: callers get a WaitingReward, without the status fields of the base.
struct GetRewardResult : TSBSResponse {
  std::map<std::string, engine::Json> reward;
  std::vector<std::string> rankingIds;
};
BOOST_DESCRIBE_STRUCT(GetRewardResult, (TSBSResponse), (reward, rankingIds))

}  // namespace

Task<std::optional<rushServer::WaitingReward>> rushServer::GetReward() {
  // Not being ready and getting no good reply both end in nullopt, so an empty optional does not
  // mean that no reward waits.
  if (!co_await NetworkRecoveryHelper::EnsureVantorReadyAsync()) co_return std::nullopt;
  const JsonService server{"rankel"};
  const auto reply = co_await server.Ask<GetRewardResult>("/GetReward", RaceDevice{vantor::CopyNotes::DeviceId()});
  if (!reply) co_return std::nullopt;
  co_return WaitingReward{reply->reward, reply->rankingIds};
}

// Parsed anew on each call, so a caller may change its copy. The times are fixed text and do not
// move with the clock; creating tables ends two hours before joining does.
GetRankingsResult rushServer::SampleRankings() {
  return engine::FromJsonText<GetRankingsResult>(R"({
    "result": "success", "reason": "",
    "rankings": [{
      "_id": "63f48a1e5c0b7d2f9a416e38", "rankingId": "star-rush", "rankingType": "rush",
      "rewardInfo": {
        "1": { "coin": 200, "infinite_heart 2h": 1 },
        "2": { "coin": 100, "infinite_heart 1h": 1 },
        "3": { "infinite_heart 30m": 1 }
      },
      "groupSizeInfo": { "1": 40, "2": 25, "3": 20, "4": 20 },
      "tierClassificationInfo": [300, 600, 900],
      "tierGroupMap": { "1": "63f48a1e5c0b7d2f9a416e39" }, "tierGroupCapacityMap": { "1": 0 },
      "startTime": "2023-02-21T10:00:00.000Z", "endTime": "2023-03-28T00:00:00.000Z",
      "lastTimeToJoin": "2023-03-25T22:00:00.000Z", "lastTimeToCreateTable": "2023-03-25T20:00:00.000Z",
      "metaData": {}, "isAlive": true, "isJoinable": true,
      "dummyTime": 1,
      "scheduler": [{ "name": "setRushDummies", "tick": 50000 }, { "name": "updateRushDummies", "tick": 50000 }],
      "dummyStartScores": [2, 3, 3, 3, 5, 6, 6, 9, 12, 15], "dummyCounts": [10, 10, 10, 10],
      "dummyUpdateSteps": [2, 2, 2, 3, 3, 3, 4, 4, 4, 4],
      "dummyMaximumLevels": [], "dummyMinimumLevels": [], "miminumLevelToClaimReward": []
    }]
  })");
}
