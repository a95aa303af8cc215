#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "foundation/Singleton.h"

// What becomes of a chain when one of its flows is over. A flow that fails passes the turn on.
enum class FlowEnd : int { RunNext, KillChain };

// One thing that may greet the player who comes to the lobby: as a rule a popup, and then the rewards that it gives.
class LobbyEnterFlowChainBase {
 public:
  using LivesLong = void;  // the chain keeps it for as long as it runs
  virtual ~LobbyEnterFlowChainBase() = default;

  // Before the first flow of the chain runs, and again whenever the player returns to the lobby meanwhile.
  virtual void Prepare() {}
  // Asked once, when its turn has come.
  virtual bool IsRunnable() = 0;
  virtual Task<FlowEnd> Run() = 0;
  // The chain was dropped; the flow may be running.
  virtual void ForceKill() {}
};

// Nothing lies over the lobby, no guide either, nor is on its way there.
bool IsLobbyFree();
// Until it is. Nobody interrupts what the player has opened meanwhile.
Task<> UntilLobbyIsFree();
// Until it has been so for a moment: when a popup closes, another one may follow from it.
Task<> UntilLobbyRests();

// Runs the flows one after the other, each when the lobby is free. The lobby fills the chain, starts it, and drops it
// when the player leaves.
class LobbyEnterFlowManager : public Singleton<LobbyEnterFlowManager> {
 public:
  // A chain that was started has run through or was killed by a flow, but was not dropped.
  Event<> OnKilled;

  void AddChain(std::unique_ptr<LobbyEnterFlowChainBase> flow);
  void PrepareAllChain();
  // `finishCallback` comes when all have had their turn.
  void StartRunFlow(std::function<void()> finishCallback);
  bool IsRunning() const { return isRunning_; }
  void Clear();

 private:
  using Chain = std::vector<std::unique_ptr<LobbyEnterFlowChainBase>>;
  static Task<> RunFlows(std::shared_ptr<Chain> chain, std::function<void()> finishCallback);
  void Killed();

  std::shared_ptr<Chain> chain_ = std::make_shared<Chain>();
  bool isRunning_ = false;
};
