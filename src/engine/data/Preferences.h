#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine {

// Small values that outlive the program, by key. A key holds a text, an integer or a float; asked for another kind, it
// gives the default. What is set can be read at once. Main thread.
//
// Nobody has to save: whatever a frame has changed is written at its end, all or nothing. So what belongs together,
// such as goods and their price, changes within one frame, with no wait between, and no crash can tear it. What the
// store refuses is tried again with the next change.
class Preferences {
 public:
  enum class Store {
    Ready,
    InUse,      // by another program: nothing is read from it, and nothing lasts
    Unwritable  // all is read that can be, but nothing new lasts
  };
  // From now on the values live in this file. A damaged one is set aside, and a new one holds all that could be read of
  // it. Without a file, as before the first Open, they live in memory only.
  static Store Open(const std::string& file = {});

  static std::string GetText(std::string_view key, std::string_view fallback = {});
  static int GetInt(std::string_view key, int fallback = 0);
  static float GetFloat(std::string_view key, float fallback = 0);

  static void SetText(std::string_view key, std::string_view value);
  static void SetInt(std::string_view key, int value);
  static void SetFloat(std::string_view key, float value);

  static bool Has(std::string_view key);
  static void Delete(std::string_view key);
  static void DeleteAll();
  // Keeps what cannot be made sense of under another key too, before something new takes its place.
  static void SetAside(std::string_view key);

  // Opened by whoever must know that something lasts before going on, as a purchase does before its confirmation:
  //
  //   Preferences::Scope purchase;
  //   ... goods, receipt ...
  //   if (!purchase.End()) return;  // not confirmed: it will come again
  //
  // A scope that nobody ends is one transaction all the same, and part of the frame or scope around it.
  class Scope {
   public:
    Scope();
    ~Scope();
    Scope(const Scope&) = delete;

    // Writes at once all that has changed so far, also before the scope and around it, and tells whether it lasts, even
    // through a power cut. What the store refused stays set, and may still last later.
    [[nodiscard]] bool End();

   private:
    bool isOpen_ = true;
  };

  // For what happens outside of frames: at the start, when the program pauses, in tools. Within a frame or a scope it
  // waits for the end of that.
  static void Save();
  // Told once, by the first save that fails: the disk is full, or no longer there.
  static void OnFailure(std::function<void()> listener);
  // When nobody minds some milliseconds: at a pause, and by itself with each new scene.
  static void TidyUp();
};

}  // namespace engine
