/*
 * Spreads a list of plays over forked processes and collects the results. A worker inherits the
 * levels and plays with its copy of the memory, so just an index travels to it and JSON comes
 * back. Take runs Listen until the wanted result is there; Listen stores whatever has arrived,
 * gives out further plays and replaces workers that have died. Results may come in any order and
 * wait in results_ until they are taken.
 */
#include "autoplay/counted/PlayWorkers.h"

#include <fmt/format.h>
#include <poll.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <numeric>
#include <system_error>

#include "engine/core/Guard.h"
#include "engine/data/Json.h"

PlayWorkers::PlayWorkers(int count, const std::map<int, Data::LevelGameData>& levels, std::vector<CountedPlay> plays)
    : levels_(levels), plays_(std::move(plays)), workers_(static_cast<std::size_t>(count)), waiting_(plays_.size()) {
  std::iota(waiting_.begin(), waiting_.end(), std::size_t{0});
  for (Worker& worker : workers_) Start(worker);
}

PlayWorkers::~PlayWorkers() {
  for (Worker& worker : workers_) End(worker);
}

// ---- processes ----

// Between a worker and the program goes a line of messages: there a play's place in the list, back how it ended.
void PlayWorkers::Start(Worker& worker) {
  std::array<int, 2> ends;
  if (socketpair(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC, 0, ends.data()) != 0)
    throw std::system_error(errno, std::generic_category(), "a line to a worker");
  worker.process = fork();
  if (worker.process < 0) throw std::system_error(errno, std::generic_category(), "a worker");
  if (worker.process == 0) Work(ends[1]);
  // While the program held this end open too, the death of the worker would not show as a closed
  // line, and later workers would inherit it.
  close(ends[1]);
  worker.line = ends[0];
  GivePlays(worker);
}

void PlayWorkers::End(Worker& worker) {
  const pid_t process = std::exchange(worker.process, -1);
  if (process < 0) return;  // -1 would mean all processes
  close(worker.line);
  kill(process, SIGKILL);
  // Collects the ended process, which would otherwise stay behind as a zombie.
  waitpid(process, nullptr, 0);
}

// Somebody has ended it, or the play that it was in.
void PlayWorkers::Replace(Worker& worker) {
  constexpr int mostFailures = 3;
  End(worker);
  // The front play is the one the worker was in, so it alone is blamed; the one behind it was only
  // queued. Two failures are forgiven, the third throws.
  if (!worker.plays.empty() && ++failures_[worker.plays.front()] == mostFailures) {
    const CountedPlay& play = plays_[worker.plays.front()];
    throw std::runtime_error(
        fmt::format("play {} of level {} ends the program that plays it", play.number, play.level));
  }
  waiting_.insert(waiting_.begin(), worker.plays.begin(), worker.plays.end());
  worker.plays.clear();
  Start(worker);
}

void PlayWorkers::Work(int line) const {
  prctl(PR_SET_PDEATHSIG, SIGKILL);  // nobody would be left to read
  try {
    // SOCK_SEQPACKET keeps messages apart, so one recv yields one whole index. A closed line gives
    // 0 and ends the loop.
    for (std::size_t index; recv(line, &index, sizeof index, 0) == sizeof index;) {
      const CountedPlay& play = plays_[index];
      const std::string result = engine::ToJsonText(PlayUnseen(levels_.at(play.level), play));
      send(line, result.data(), result.size(), MSG_NOSIGNAL);
    }
  } catch (...) {
    engine::LogCaught(std::source_location::current());
  }
  _exit(0);  // what the program has open is not the worker's to close
}

// ---- plays ----

// One to play, and one to go on with at once.
void PlayWorkers::GivePlays(Worker& worker) {
  for (; worker.plays.size() < 2 && !waiting_.empty(); waiting_.pop_front()) {
    worker.plays.push_back(waiting_.front());
    send(worker.line, &waiting_.front(), sizeof waiting_.front(), MSG_NOSIGNAL);
  }
}

// The play has to be in the list and not taken before, because its result is removed here and the
// wait has no time limit.
CustomSolverResult PlayWorkers::Take(std::size_t play) {
  while (!results_.contains(play)) Listen();
  return std::move(results_.extract(play).mapped());
}

void PlayWorkers::Listen() {
  std::vector<pollfd> lines;
  for (const Worker& worker : workers_) lines.push_back({.fd = worker.line, .events = POLLIN, .revents = 0});
  // An interrupted poll just returns; Take calls again.
  if (poll(lines.data(), lines.size(), -1) < 0) return;
  for (std::size_t i = 0; i < lines.size(); ++i) {
    if (lines[i].revents == 0) continue;
    Worker& worker = workers_[i];
    // A result's JSON has to fit in here, as the rest of a longer message is dropped.
    std::array<char, 1024> message;
    const ssize_t length = recv(worker.line, message.data(), message.size(), 0);
    if (length <= 0) {
      Replace(worker);
      continue;
    }
    // A worker answers in the order it was given plays, so the message belongs to the front one.
    results_[worker.plays.front()] =
        engine::FromJsonText<CustomSolverResult>({message.data(), static_cast<std::size_t>(length)});
    worker.plays.pop_front();
    GivePlays(worker);
  }
}
