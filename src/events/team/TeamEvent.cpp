/*
 * Carries a tap on a team event's sign through to its screen: Open asks the server, then lets the
 * subclass show what has its turn. A greeting goes straight to Greet, and a change of account asks
 * anew.
 */
#include "events/team/TeamEvent.h"

#include "account/VantorHelper.h"
#include "engine/net/Http.h"
#include "player/PathProgress.h"
#include "team/CustomCorlet.h"
#include "ui/screens/SceneUIManager.h"

TeamEvent::TeamEvent(Names names) : LiveEvent(names) {
  VantorHelper::OnAccountChanged().Add([this] {
    changed();
    OnVisit();
  });
}

bool TeamEvent::IsOpen() { return PathProgress::LastLevel() >= CustomCorlet::UnlockLevel; }

bool TeamEvent::IsOffline() {
  return engine::CurrentReachability() == engine::Reachability::None || !VantorHelper::IsReady();
}

void TeamEvent::OnVisit() {
  if (IsOpen()) Ask().Forget();
}

// Whoever has opened something else meanwhile is not called back.
Task<> TeamEvent::Open(From from) {
  if (from == From::Greeting) co_return co_await Greet();
  // Checks and sets in one step, so a second tap during the wait ends here.
  if (std::exchange(isWaiting_, true)) co_return;
  const auto view = [] {
    const Ref<SceneUIManager> screens = SceneUIManager::Instance();
    return std::pair(screens->CurrentSceneName(), screens->GetAllLoadedUIKeys());
  };
  // Scene and loaded screens are noted before the wait; if either differs afterwards, Show is left
  // out.
  const auto before = view();
  changed();
  co_await Ask();
  isWaiting_ = false;
  changed();
  if (view() == before) co_await Show();
}

LiveEvent::Opening TeamEvent::Opens() const { return {GetRow().title, CustomCorlet::UnlockLevel}; }
