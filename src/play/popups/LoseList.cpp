/*
 * Shows what giving up would cost, partly from the numbers handed in and partly from the services
 * for the weekday's mission, the streak and the collection. Show sets each part on or off anew, so
 * it can be called again.
 */
#include "play/popups/LoseList.h"

#include <fmt/format.h>

#include <array>

#include "album/CollectionManager.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "events/streak/service/WinningStreak.h"
#include "events/weekday/service/DailyMission.h"
#include "ui/widgets/AnimationHelpers.h"

// Length 1 gives bronze_idle, 3 gives gold_idle; any other length, 0 included, makes at() throw.
const char* StreakClip(int length) {
  static constexpr std::array clips{"bronze_idle", "silver_idle", "gold_idle"};
  return clips.at(static_cast<std::size_t>(length - 1));
}

void LoseList::Show(const AtStake& gathered) {
  heart->SetSprite(gathered.costsLife ? "icon_heart" : "icon_Life_infinite");
  heartCount->Object().SetActive(gathered.costsLife);

  // A finished mission has no more use for collected items, so they are no loss.
  const bool collects = gathered.collectCount >= 1 && !DailyMission::IsMissionComplete();
  collectEvent->SetActive(collects);
  if (collects) {
    collectEventIcon->SetSprite(DailyMission::GetMission().item);
    collectEventCount->SetText(fmt::format("+{}", gathered.collectCount));
  }

  const bool isStreakAtStake = WinningStreak::Length() > 0 && WinningStreak::IsAtStake();
  winningStreakIcon->Object().SetActive(isStreakAtStake);
  // Only asked when the length is above 0, since StreakClip throws on 0.
  if (isStreakAtStake) winningStreakIcon->Play(StreakClip(WinningStreak::Length()));

  bears->SetActive(gathered.bears >= 1);
  bearCount->SetText(fmt::format("+{}", gathered.bears));
  friends->SetActive(CollectionManager::Instance().GetObtainableCollectionCount() >= 1);
}
