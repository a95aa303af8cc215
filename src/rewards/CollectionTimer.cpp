/*
 * Rewrites a label once a second with the time left until the server's next midnight.
 */
#include "rewards/CollectionTimer.h"

#include "engine/draw/Text.h"
#include "net/ServerTimeManager.h"

Routine CollectionTimer::CoCountDown() {
  const auto now = DateTimeCustomHelper::GetServerTime;
  // Fixed before the loop: worked out anew each second, it would jump a day ahead at midnight and
  // the loop would never end.
  const engine::Date midnight = now().Midnight().AddDays(1);
  while (now() < midnight) {
    collectionTimer->SetText((midnight - now()).Text("hh\\:mm\\:ss"));
    co_await Seconds(1);
  }
  collectionTimer->SetText("00:00:00");
}
