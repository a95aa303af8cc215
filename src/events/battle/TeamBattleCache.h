#pragma once

#include <boost/describe.hpp>

#include "events/team/TeamEventMessages.h"
#include "net/CacheFile.h"
#include "platform/ApplicationEventHelper.h"

// What the server last told of the battle. Nobody reads the file back: it is for whoever looks into a player's case,
// and is written when the game loses the focus, if the settings say so.
class TeamBattleCache : public IApplicationEventListener {
 public:
  using LivesLong = void;

  struct Data {
    std::string Key = "battle";
    GetOngoingResponse OngoingResponse;
    ClickBattleResponse ClickBattleResponse;
  };
  Data last;

  void Start() { ApplicationEventHelper::AddListener(*this); }
  void OnApplicationFocus(bool focused) override;

 private:
  CacheFile file_{"dovozozadov/caches/teambattle.es3"};
  double savedAt_ = 0;  // seconds since the program began
};
BOOST_DESCRIBE_STRUCT(TeamBattleCache::Data, (), (Key, OngoingResponse, ClickBattleResponse))
