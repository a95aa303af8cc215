/*
 * Makes one routine of many, for a runner to step. Tasks become routines through StepsOf, and both
 * kinds of set unfold nested routines with Flat, so what they hand up are plain steps. Each raises
 * onComplete when nothing is left, even if the set was empty.
 */
#include "spare/basics/TaskSequences.h"

#include "foundation/Guard.h"

using platform::ManagedRoutine;

namespace Tasks {

namespace {

// The steps of a routine, and of those that it hands in, as steps of one.
ManagedRoutine Flat(ManagedRoutine routine) {
  while (routine.Next()) {
    if (routine.Value().inner) {
      ManagedRoutine inner = Flat(std::move(*routine.Value().inner));
      while (inner.Next()) co_yield {};
    } else {
      co_yield {};
    }
  }
}

ManagedRoutine StepsOf(std::shared_ptr<ITask> task) {
  try {
    task->Execute();
  } catch (...) {
    // A task that throws at its start is logged and over; IsDone is not asked.
    LogCaught(std::source_location::current());
    co_return;
  }
  while (!task->IsDone()) co_yield {};
}

}  // namespace

void TaskSet::Add(std::shared_ptr<ITask> task) { Add(StepsOf(std::move(task))); }

ManagedRoutine SerialTasks::Run() {
  while (!members_.empty()) {
    ManagedRoutine member = Flat(std::move(members_.front()));
    members_.pop_front();
    while (member.Next()) co_yield {};
  }
  onComplete();
}

ManagedRoutine ParallelTasks::Run() {
  std::deque<ManagedRoutine> running;
  // The exchange empties members_ before the first step, so later additions stay out of this run.
  for (ManagedRoutine& member : std::exchange(members_, {})) running.push_back(Flat(std::move(member)));
  while (!running.empty()) {
    ManagedRoutine member = std::move(running.front());
    running.pop_front();
    if (!member.Next()) continue;
    running.push_back(std::move(member));
    co_yield {};
  }
  onComplete();
}

}  // namespace Tasks
