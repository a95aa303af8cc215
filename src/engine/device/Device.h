#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

namespace engine {

enum class Orientation : int { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

// What is known of the machine and of the running program.
struct DeviceFacts {
  std::string model = "Desktop";
  std::string system = "Linux";  // without a version: who reads one here takes it for that of a phone
  int memoryMegabytes = 0;
  Vec2 screenSize{1080, 1920};  // pixels of the window
  Vec2 displaySize{1080, 1920};
  float density = 160;             // dots per inch
  Box safeArea{0, 0, 1080, 1920};  // the part of the window without notches and bars, from its lower left corner
  float keyboardHeight = 0;        // pixels that the system's keyboard covers, from below; 0 while it is gone
  Orientation orientation = Orientation::Portrait;
  std::string language = "en", country = "US";
  std::string zone;  // "Europe/Oslo"

  std::string programName, programId, company, version;
  int versionCode = 0;
  int androidLevel = 0;    // the API level of an Android phone; 0 on anything else
  bool readsAstc = false;  // textures that are packed in this way
  // The same for as long as the program's files live: made once, kept outside the preferences.
  std::string deviceId;
  std::vector<std::string> arguments;
  std::string activatingLink;  // the address that started the program, or an empty text
};

// What the game may ask to be changed.
struct DeviceSettings {
  int frameRate = 60;
  bool fullScreen = false;
  int qualityLevel = 0;
  float resolutionScale = 1;  // pixels drawn for each of the screen's; a desktop always draws them all
};

struct MemoryUse {
  std::int64_t total, available;  // bytes of the machine
  std::int64_t used;              // of the program
};

// The machine that the game runs on. Facts, settings and services are plain members, so that a test sets what it needs.
class Device {
 public:
  static Device& Current();
  Device();

  DeviceFacts facts;
  DeviceSettings settings;

  // The screen's size or safe area changed.
  Event<> screenChanged;
  // The system runs short of memory. Can be raised by hand.
  Event<> lowMemory;

  // Makes the device's id at the first use.
  const std::string& Id();
  MemoryUse Memory() const;

  // Opens web, mail and market addresses, other programs of the same maker, and pages that come with the program, such
  // as "asset://legal/terms.html". It gives false for any other.
  bool OpenLink(const std::string& address);
  static bool IsOpenable(const std::string& address);
  std::string Clipboard() const { return readClipboard ? readClipboard() : clipboard_; }
  void SetClipboard(const std::string& text);
  void Vibrate(int milliseconds);

  // How the system does it. Without them a link goes nowhere and the clipboard is the program's own.
  std::function<bool(const std::string& address)> openLink;
  std::function<std::string()> readClipboard;
  std::function<void(const std::string& text)> writeClipboard;
  std::function<void(int milliseconds)> vibrate;
  // Another program that was built beside this one, in a window of its own. False when there is none.
  std::function<bool(const std::string& name)> startProgram;

 private:
  std::string clipboard_;
};

}  // namespace engine
