#pragma once

#include <deque>
#include <functional>
#include <memory>

#include "platform/TaskRunner.h"

// Many pieces of work as one routine for the TaskRunner.
namespace Tasks {

// Something that is begun once and is over at some time.
class ITask {
 public:
  virtual ~ITask() = default;
  virtual void Execute() = 0;
  virtual bool IsDone() const = 0;
};

class FuncTask : public ITask {
 public:
  explicit FuncTask(std::function<void()> func) : func_(std::move(func)) {}
  void Execute() override {
    func_();
    isDone_ = true;
  }
  bool IsDone() const override { return isDone_; }

 private:
  std::function<void()> func_;
  bool isDone_ = false;
};

class TaskSet {
 public:
  virtual ~TaskSet() = default;
  void Add(platform::ManagedRoutine routine) { members_.push_back(std::move(routine)); }
  // One that fails has ended.
  void Add(std::shared_ptr<ITask> task);

  // Runs all that was added. The set must live as long.
  virtual platform::ManagedRoutine Run() = 0;
  Event<> onComplete;

 protected:
  std::deque<platform::ManagedRoutine> members_;
};

// One after the other, also those that join meanwhile.
class SerialTasks : public TaskSet {
 public:
  platform::ManagedRoutine Run() override;
};

// A step of each in turn. Those that join meanwhile wait for the next run.
class ParallelTasks : public TaskSet {
 public:
  platform::ManagedRoutine Run() override;
};

}  // namespace Tasks
