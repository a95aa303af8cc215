/*
 * Runs chains of small flows and compares the order of their calls as one string. Each Flow adds a
 * mark to the shared events: "p" for Prepare, its own letter when it runs, "." when its second is
 * over and "k" for ForceKill.
 */
#include "outgame/LobbyEnterFlow.h"

#include <gtest/gtest.h>

#include <string>

namespace {

class LobbyEnterFlowTest : public testing::Test {
 protected:
  // Runs for a second if it has something to do.
  struct Flow : LobbyEnterFlowChainBase {
    Flow(std::string& events, char name, char does) : events(events), name(name), does(does) {}
    bool IsRunnable() override {
      if (does == '?') throw std::runtime_error("does not know");
      return does != '-';
    }
    Task<FlowEnd> Run() override {
      events += name;
      // Run is a coroutine, so this reaches whoever awaits the task and not the bare call.
      if (does == '!') throw std::runtime_error("fails");
      co_await Seconds(1);
      events += '.';
      co_return does == 'x' ? FlowEnd::KillChain : FlowEnd::RunNext;
    }
    void Prepare() override { events += 'p'; }
    void ForceKill() override { events += 'k'; }

    std::string& events;
    const char name, does;
  };

  // One flow for each letter: "r" runs, "-" has nothing to do, "x" ends the chain, "!" and "?" fail.
  void Start(const std::string& flows) {
    // The count goes on over several calls of Start, which is why the flow after A and B is C.
    for (const char does : flows)
      chain.AddChain(std::make_unique<Flow>(events, static_cast<char>('A' + count++), does));
    chain.OnKilled.Add([this] { events += "killed"; });
    events.clear();
    chain.StartRunFlow([this] { events += "done "; });
  }
  void Run(double seconds) {
    for (double time = 0; time < seconds; time += 0.1) world.Step(0.1);
  }

  World world;
  std::string events;
  int count = 0;
  LobbyEnterFlowManager& chain = LobbyEnterFlowManager::Instance();
};

TEST_F(LobbyEnterFlowTest, EachHasItsTurnAndNoneHoldsUpTheOthers) {
  Start("r-?!r");
  EXPECT_EQ(events, "pppppA");
  Run(3);
  // B has nothing to do and C throws when asked, so neither leaves a letter; D leaves one and then
  // throws.
  EXPECT_EQ(events, "pppppA.DE.done killedkkkkk");
  EXPECT_FALSE(chain.IsRunning());
}

TEST_F(LobbyEnterFlowTest, OneCanEndTheChain) {
  Start("xr");
  Run(3);
  // B never runs and "done " is missing, but both flows are still killed.
  EXPECT_EQ(events, "ppA.killedkk");
}

TEST_F(LobbyEnterFlowTest, WhatADroppedChainWaitedForChangesNoOther) {
  Start("rr");
  Run(0.5);
  chain.Clear();
  EXPECT_EQ(events, "ppAkk");
  Start("r");
  Run(0.7);
  // A's second ends half a second into the new chain, and must not end C early.
  EXPECT_EQ(events, "pC.") << "the end of A";
  Run(1);
  EXPECT_EQ(events, "pC..done killedk");
}

}  // namespace
