#include "lobby/LobbyFlows.h"

#include "engine/data/Preferences.h"
#include "lobby/LobbyMain.h"
#include "lobby/StarChestBanner.h"
#include "outgame/LobbyEnterFlow.h"
#include "puzzle/level/Root.h"

namespace {

bool IsCovered() { return SceneUIManager::Instance()->CurrentUICount() > 1; }

// What the won level brought comes home first.
class ClearInfoFlow : public LobbyEnterFlowChainBase {
 public:
  explicit ClearInfoFlow(LobbyMain& lobby) : lobby_(&lobby), level_(lobby.Param()) {}

  // Shows how things stood before the level: the way home counts them up.
  void Prepare() override {
    if (hasBegun_) return;
    const int gained = level_.isClear ? level_.currStar - level_.prevStar : 0;
    const bool hasNewStep =
        level_.isPlayedLastLevel && gained > 0 && engine::Preferences::GetInt("winningstreak_needshoweffect") == 1;
    lobby_->ShowStreak(Root::Data().gamedata.record().carrotLevel - hasNewStep);
    const Ref<StarChestBanner> chest = lobby_->GetBanner<StarChestBanner>();
    if (chest && gained > 0) chest->ManualStarCountUpdate(lobby_->StarsBefore(gained));
  }

  bool IsRunnable() override { return level_.isClear; }

  // Once: whoever leaves meanwhile comes back to a lobby in which all has arrived.
  Task<FlowEnd> Run() override {
    hasBegun_ = true;
    lobby_->SetParam({});
    co_await lobby_->CoClearAnimation(level_.isPlayedLastLevel, level_.prevStar, level_.currStar);
    // Nobody is waiting: who has opened something meanwhile is not interrupted by what comes next.
    if (lobby_ && IsCovered()) co_await Until([] { return !IsCovered(); });
    co_return FlowEnd::RunNext;
  }

 private:
  Ref<LobbyMain> lobby_;
  OutgameEnterParams level_;
  bool hasBegun_ = false;
};

struct Row {
  int position;  // in the whole chain
  bool (*isAdded)(int chainsBefore);
  std::unique_ptr<LobbyEnterFlowChainBase> (*make)(LobbyMain& lobby);
};

template <class Flow>
std::unique_ptr<LobbyEnterFlowChainBase> Make(LobbyMain& lobby) {
  return std::make_unique<Flow>(lobby);
}

bool Always(int) { return true; }

// In the order in which they have their turn.
constexpr Row rows[]{{1, Always, Make<ClearInfoFlow>}};

}  // namespace

void AddLobbyFlows(LobbyEnterFlowManager& manager, LobbyMain& lobby, int chainsBefore) {
  for (const Row& row : rows)
    if (row.isAdded(chainsBefore)) manager.AddChain(row.make(lobby));
}
