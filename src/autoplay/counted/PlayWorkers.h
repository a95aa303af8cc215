#pragma once

#include <sys/types.h>

#include <deque>
#include <map>
#include <vector>

#include "autoplay/counted/CountedPlay.h"

// Processes that play levels beside the program, each in a world of its own, for a process has only one. They take the
// plays in the order of the list; one that ends in the middle is replaced, and its plays begin anew.
class PlayWorkers {
 public:
  // The levels by their numbers.
  PlayWorkers(int count, const std::map<int, Data::LevelGameData>& levels, std::vector<CountedPlay> plays);
  ~PlayWorkers();
  PlayWorkers(const PlayWorkers&) = delete;

  // Waits until that play of the list is over, and forgets it then. Throws when the play ends its worker each time.
  CustomSolverResult Take(std::size_t play);

 private:
  struct Worker {
    pid_t process = -1;
    int line = -1;
    std::deque<std::size_t> plays;  // those that it has, the first under way
  };

  void Start(Worker& worker);
  static void End(Worker& worker);
  void Replace(Worker& worker);
  void GivePlays(Worker& worker);
  void Listen();
  [[noreturn]] void Work(int line) const;

  const std::map<int, Data::LevelGameData>& levels_;
  const std::vector<CountedPlay> plays_;
  std::vector<Worker> workers_;
  std::deque<std::size_t> waiting_;
  std::map<std::size_t, int> failures_;
  std::map<std::size_t, CustomSolverResult> results_;
};
