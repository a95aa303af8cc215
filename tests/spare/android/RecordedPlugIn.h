/*
 * Plays the Java side of the bridge for tests: what is made or called is answered from a table and
 * written down as text. Make, Call and Implement all go through Note, which throws for the name
 * held in broken before anything is recorded. Listeners given to Implement are kept, and Tell
 * plays an event to them from another thread.
 */
#pragma once

#include <fmt/ranges.h>

#include <thread>

#include "spare/android/JavaBridge.h"

// The Java half of a phone as it would answer. It notes what it is asked for: "showAlert(Hi, how are you?, Fine, )".
class RecordedPlugIn : public JavaBridge {
 public:
  std::vector<std::string> calls;
  std::string broken;  // this method throws
  // Methods and fields share this table by bare name, whatever their target, so "getId" has one
  // answer for all objects.
  std::map<std::string, JavaValue> answers = {
      {"getDefault", Object()},
      {"getCountry", "NO"},
      {"GetBundleVersionCode", 7},
      {"SDK_INT", 34},
      {"GetDeviceSize", Object()},
      {"x", 1080},
      {"y", 2400},
      {"getWindow", Object()},
      {"getDecorView", Object()},
      {"getRootView", Object()},
      {"getWidth", 1080},
      {"getHeight", 2300},
      {"getNumberOfCameras", 2},
      {"getPackageManager", Object()},
      {"hasSystemFeature", true},
      {"getContentResolver", Object()},
      {"getString", "an amazon id"},
      {"getAdvertisingIdInfo", Object()},
      {"getId", "a google id"},
      {"getPSS", std::int64_t(300)},
      {"CanOpenURL", true},
      {"GetMediaVolume", 5},
      {"HasPermission", 0},
      {"getApplication", Object()},
      {"fromFile", Object()},
  };

  static JavaObject Object() { return std::make_shared<int>(); }

  JavaObject Make(const std::string& className, const JavaValues&) override {
    Note(className, {});
    return Object();
  }
  JavaValue Call(const JavaTarget&, const std::string& method, const JavaValues& arguments) override {
    Note(method, arguments);
    // An unknown method is still recorded, and operator[] then adds a default JavaValue for it
    // instead of failing.
    return answers[method];
  }
  // Reading leaves no entry in calls and does not heed broken.
  JavaValue Read(const JavaTarget&, const std::string& field) override { return answers[field]; }
  JavaObject Activity() override { return activity_; }

  // What Java tells whoever listens, from a thread of its own.
  void Tell(const std::string& method, const JavaValues& arguments = {}) {
    // The join holds Tell until the listeners have run, so the captured references stay valid. A
    // listener must not throw here, since an exception leaving the thread ends the program.
    std::thread([&] {
      for (const Listener& listener : listeners_) listener(method, arguments);
    }).join();
  }
  std::vector<std::string> Take() { return std::exchange(calls, {}); }

 protected:
  JavaObject Implement(const std::string& interfaceName, Listener listener) override {
    listeners_.push_back(std::move(listener));
    // Only the part after the last dot is noted. Without a dot rfind gives npos, npos + 1 wraps to
    // 0, and the whole name stays.
    Note("listens to " + interfaceName.substr(interfaceName.rfind('.') + 1), {});
    return Object();
  }

 private:
  // Other kinds, such as a bool or a 64-bit number, become "...".
  static std::string Words(const JavaValue& value) {
    if (const auto* text = std::get_if<std::string>(&value)) return *text;
    if (const auto* number = std::get_if<int>(&value)) return std::to_string(*number);
    if (const auto* texts = std::get_if<std::vector<std::string>>(&value)) return fmt::format("{}", *texts);
    return "...";
  }
  void Note(const std::string& method, const JavaValues& arguments) {
    if (method == broken) throw std::runtime_error(method + ": java.lang.IllegalStateException");
    std::vector<std::string> words;
    for (const JavaValue& argument : arguments) words.push_back(Words(argument));
    calls.push_back(fmt::format("{}({})", method, fmt::join(words, ", ")));
  }

  const JavaObject activity_ = Object();
  std::vector<Listener> listeners_;
};
