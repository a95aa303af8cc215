#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace engine {

enum class LogKind { Information, Warning, Error };

// The program's log. Lines may come from any thread; listeners hear them on that thread, save those that a listener
// writes itself. Writing never fails.
class Log {
 public:
  struct Line {
    LogKind kind;
    std::string_view text;
    std::string_view stackTrace;  // of warnings and errors, while anybody listens
  };
  using Listener = std::function<void(const Line&)>;

  static void Information(std::string_view text) { Write(LogKind::Information, text); }
  static void Warning(std::string_view text) { Write(LogKind::Warning, text); }
  static void Error(std::string_view text) { Write(LogKind::Error, text); }
  static void Write(LogKind kind, std::string_view text);

  // Gives the number by which the listener is removed.
  static int AddListener(Listener listener);
  static void RemoveListener(int number);

  // Off: neither lines nor listeners.
  static void SetEnabled(bool enabled);
};

// The calling thread's stack, one line a function.
std::string StackTrace();

}  // namespace engine
