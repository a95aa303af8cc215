#pragma once

#include <map>
#include <memory>
#include <stdexcept>

#include "foundation/Guard.h"
#include "foundation/Host.h"

// A state of such a machine: what it does, and where each transition leads from it.
template <class Transition, class State, class Machine>
class FSMState {
 public:
  virtual ~FSMState() = default;
  virtual State GetState() const = 0;
  virtual void OnInitialize() {}
  virtual void OnEnter() {}
  virtual void OnLeave() {}
  virtual void OnExecute() = 0;

  void Initialize(Machine& newMachine) try {
    machine_ = &newMachine;
    OnInitialize();
  }
  FAILS_WITH()

  // Gives itself, so that calls can be chained, or nothing for a transition that it knows already.
  FSMState* AddTransition(Transition transition, State state) try {
    if (!transitions_.emplace(transition, state).second) throw std::invalid_argument("a transition is there already");
    return this;
  }
  FAILS_WITH(nullptr)
  void RemoveTransition(Transition transition) { transitions_.erase(transition); }
  // The state numbered 0 for a transition that it does not know.
  State GetStateOfTransition(Transition transition) const try { return transitions_.at(transition); }
  FAILS_WITH(State{})

 protected:
  // The one that it was added to last.
  Machine& GetMachine() const { return *machine_; }

 private:
  Machine* machine_ = nullptr;
  std::map<Transition, State> transitions_;
};

// A machine of states. Its owner runs it: nothing happens between the calls. `Machine` is the class that derives from
// it.
template <class Transition, class State, class Machine>
class FSMBehaviourPlain {
 public:
  using StateObject = FSMState<Transition, State, Machine>;

  Event<Transition, State> OnTransition;

  State GetState() const { return state_; }

  // The first one becomes the current one, without being entered.
  void AddState(std::shared_ptr<StateObject> state) try {
    state->Initialize(static_cast<Machine&>(*this));
    if (states_.empty()) state_ = state->GetState();
    if (!states_.emplace(state->GetState(), state).second) throw std::invalid_argument("a state is there already");
  }
  FAILS_WITH()
  void RemoveState(State state) { states_.erase(state); }

  void Execute() try { Current()->OnExecute(); }
  FAILS_WITH()

  // A transition back to the same state leaves and enters it too.
  void Follow(Transition transition) try {
    const std::shared_ptr<StateObject> left = Current();
    left->OnLeave();
    state_ = left->GetStateOfTransition(transition);
    Current()->OnEnter();
    OnTransition(transition, state_);
  }
  FAILS_WITH()

 private:
  // Held while it runs, for it may remove itself.
  std::shared_ptr<StateObject> Current() const { return states_.at(state_); }

  std::map<State, std::shared_ptr<StateObject>> states_;
  State state_{};
};

// The same as a component.
template <class Transition, class State, class Machine>
class FSMBehaviour : public Component, public FSMBehaviourPlain<Transition, State, Machine> {};
