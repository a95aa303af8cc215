/*
 * Keeps a flag with the current world; End sets it and Over waits for it.
 */
#include "account/AccountStart.h"

namespace {
struct State {
  bool isOver = false;
};
State& Now() { return World::Current().Own<State>(); }
}  // namespace

Task<> AccountStart::Over() {
  co_await Unhurried(Until([] { return Now().isOver; }));
}
void AccountStart::End() { Now().isOver = true; }
