#include "rewards/CollectionTimer.h"

#include "engine/draw/Text.h"
#include "net/ServerTime.h"

Routine CollectionTimer::CoCountDown() {
  const auto now = [] { return ServerTime::Instance().GetServerTime().ToLocal(); };
  const engine::Date midnight = now().Midnight().AddDays(1);
  while (now() < midnight) {
    collectionTimer->SetText((midnight - now()).Text("hh\\:mm\\:ss"));
    co_await Seconds(1);
  }
  collectionTimer->SetText("00:00:00");
}
