/*
 * Greets the player with a chain of flows that run one at a time. StartRunFlow prepares them all
 * and hands the chain to RunFlows, which waits for a free lobby before each. Clear puts a new,
 * empty chain in place of the old one; by comparing the two after each wait, RunFlows learns that
 * its own was dropped.
 */
#include "outgame/LobbyEnterFlow.h"

#include "foundation/Guard.h"
#include "outgame/OutgameMain.h"
#include "outgame/OutgameTutorialManager.h"
#include "ui/covers/LoadingIndicator.h"
#include "ui/screens/SceneUIManager.h"
#include "utilities/UniversalUtility.h"

bool IsLobbyFree() {
  if (!SceneUIManager::HasInstance()) return true;
  const Ref<SceneUIManager> screens = SceneUIManager::Instance();
  const Ref<OutgameMain> shell = OutgameMain::Current();
  return shell && !shell->HasMenuOut() && screens->CurrentUICount() < 2 && !screens->isSceneChanging &&
         LoadingIndicator::ShowCount() < 1 && !OutgameTutorialManager::IsShowing();
}

Task<> UntilLobbyIsFree() {
  if (!IsLobbyFree()) co_await UntilLobbyRests();
}

Task<> UntilLobbyRests() {
  do {
    if (!IsLobbyFree()) co_await Unhurried(Until(IsLobbyFree));
    co_await Seconds(0.3f);
  } while (!IsLobbyFree());
}

void LobbyEnterFlowManager::AddChain(std::unique_ptr<LobbyEnterFlowChainBase> flow) {
  chain_->push_back(std::move(flow));
}

// A check that throws counts as a no: the flow is skipped and the chain goes on.
static bool IsRunnable(LobbyEnterFlowChainBase& flow) try { return flow.IsRunnable(); }
FAILS_WITH(false)

void LobbyEnterFlowManager::PrepareAllChain() {
  for (const auto& flow : *chain_) UniversalUtility::InvokeSafely([&] { flow->Prepare(); });
}

void LobbyEnterFlowManager::StartRunFlow(std::function<void()> finishCallback) {
  PrepareAllChain();
  isRunning_ = true;
  // The coroutine holds its own share of the chain, so the flows outlive a Clear that comes while
  // one of them runs.
  RunFlows(chain_, std::move(finishCallback)).Forget();
}

// Whatever a flow waited for may come after its chain was dropped: then nothing follows from it.
Task<> LobbyEnterFlowManager::RunFlows(std::shared_ptr<Chain> chain, std::function<void()> finishCallback) {
  LobbyEnterFlowManager& manager = Instance();
  for (const auto& flow : *chain) {
    co_await UntilLobbyIsFree();
    if (chain != manager.chain_) co_return;
    if (!IsRunnable(*flow)) continue;
    const FlowEnd end = co_await flow->Run();
    if (chain != manager.chain_) co_return;
    if (end == FlowEnd::KillChain) co_return manager.Killed();
  }
  co_await UntilLobbyIsFree();
  if (chain != manager.chain_) co_return;
  UniversalUtility::InvokeSafely(finishCallback);
  // The callback may itself have dropped the chain, and a new one must not be killed in its place.
  if (chain == manager.chain_) manager.Killed();
}

void LobbyEnterFlowManager::Killed() {
  // Listeners are told first, because Clear empties the event.
  OnKilled();
  Clear();
}

void LobbyEnterFlowManager::Clear() {
  OnKilled.Clear();
  isRunning_ = false;
  // The empty chain is in place before the old flows are told, so whatever they call here no
  // longer meets the old one.
  const auto dropped = std::exchange(chain_, std::make_shared<Chain>());
  for (const auto& flow : *dropped) UniversalUtility::InvokeSafely([&] { flow->ForceKill(); });
}
