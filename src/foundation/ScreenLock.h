#pragma once

#include <concepts>
#include <string>

#include "foundation/Host.h"

namespace utility {

// What both screen locks have in common: the ways to lock, each also as a token that unlocks at its end.
template <class T>
class ScreenLockForms {
 public:
  // Unseen.
  static void Lock() { return Lock(false, "", false); }
  // A bool only: a text must not become one.
  static void Lock(std::same_as<bool> auto enableCurtain) { return Lock(enableCurtain, "Loading...", false); }
  static void Lock(const std::string& message) { return Lock(true, message, true); }
  // Words are seen before the curtain only; the spinner always turns there.
  static void Lock(bool enableCurtain, const std::string& message, bool enableIndicator = false) {
    return T::Begin(enableCurtain, message, enableIndicator);
  }

  ScreenLockForms(const ScreenLockForms&) = delete;

 protected:
  template <class... Arguments>
  explicit ScreenLockForms(const Arguments&... arguments) {
    Lock(arguments...);
  }
  ~ScreenLockForms() {
    if (World::Exists() && !World::Current().IsEnding()) T::Unlock();
  }
};

// Keeps the player from touching the screen. It does not count: the first Unlock opens it, however often it was locked.
class ScreenLock : public ScreenLockForms<ScreenLock> {
 public:
  template <class... Arguments>
  explicit ScreenLock(const Arguments&... arguments) : ScreenLockForms(arguments...) {}

  static bool IsLock();
  static void SetIsLock(bool isLock);
  static void Unlock();
  static void SetText(const std::string& text);

 private:
  friend class ScreenLockForms<ScreenLock>;
  static void Begin(bool enableCurtain, const std::string& message, bool enableIndicator);
};

// The same with a count: it opens when everybody who locked it has unlocked it. The last lock decides what is seen.
class ScreenMultiLock : public ScreenLockForms<ScreenMultiLock> {
 public:
  template <class... Arguments>
  explicit ScreenMultiLock(const Arguments&... arguments) : ScreenLockForms(arguments...) {}

  static bool IsLock();
  static void Initialize();
  static void Unlock();
  static void SetText(const std::string& text);

 private:
  friend class ScreenLockForms<ScreenMultiLock>;
  static void Begin(bool enableCurtain, const std::string& message, bool enableIndicator);
};

}  // namespace utility

using utility::ScreenLock;
using utility::ScreenMultiLock;
