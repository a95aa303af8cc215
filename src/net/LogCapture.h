#pragma once

#include <deque>
#include <mutex>
#include <string>
#include <vector>

// Keeps what the program's log says, from any thread, while it captures: the newest 100,000 lines. For as long, the log
// is on for every player.
class LogCapture {
 public:
  LogCapture() = default;
  LogCapture(const LogCapture&) = delete;
  ~LogCapture() { Stop(); }

  void Start();
  // What was not taken by then is forgotten.
  void Stop();
  bool IsCapturing() const { return listener_ != 0; }
  // Newest first; they are gone from here.
  std::vector<std::string> Take();
  // What was taken and found no place. It is older than all that came since.
  void GiveBack(std::vector<std::string> lines);

 private:
  void Keep(std::string line);

  int listener_ = 0;
  std::mutex mutex_;
  std::deque<std::string> lines_;
};
