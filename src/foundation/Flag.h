#pragma once

// Holds a flag up for as long as it lives: whatever ends the work, nobody waits for it for good.
class Flag {
 public:
  explicit Flag(bool& flag) : flag_(flag) { flag_ = true; }
  ~Flag() { flag_ = false; }
  Flag(const Flag&) = delete;

 private:
  bool& flag_;
};
