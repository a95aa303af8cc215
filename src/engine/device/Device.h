#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

namespace engine {

enum class Orientation : int { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

// What is known of the machine and of the running program.
struct DeviceFacts {
  std::string model;
  std::string system;
  int memoryMegabytes = 0;
  Vec2 screenSize{1080, 1920};  // pixels of the window
  Vec2 displaySize{1080, 1920};
  float density = 160;             // dots per inch
  Box safeArea{0, 0, 1080, 1920};  // the part of the window without notches and bars, from its lower left corner
  Orientation orientation = Orientation::Portrait;
  std::string language = "en", country = "US";
  std::string zone;  // "Europe/Oslo"

  std::string programName, programId, version;
  int versionCode = 0;
  std::vector<std::string> arguments;
  std::string activatingLink;  // the address that started the program, or an empty text
};

// What the game may ask to be changed.
struct DeviceSettings {
  int frameRate = 60;
  bool fullScreen = false;
  int qualityLevel = 0;
  float resolutionScale = 1;
};

struct MemoryUse {
  double total, available;  // megabytes of the machine
  double used;              // of the program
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

  // The same text for as long as the program's data lives: made once, kept outside the preferences.
  const std::string& Id();
  MemoryUse Memory() const;

  // Opens web, mail and market addresses and gives false for any other.
  bool OpenLink(const std::string& address);
  static bool IsOpenable(const std::string& address);
  std::string Clipboard() const { return readClipboard ? readClipboard() : clipboard_; }
  void SetClipboard(const std::string& text);
  void Vibrate();

  // How the system does it. Without them a link goes nowhere and the clipboard is the program's own.
  std::function<bool(const std::string& address)> openLink;
  std::function<std::string()> readClipboard;
  std::function<void(const std::string& text)> writeClipboard;
  std::function<void()> vibrate;

 private:
  std::string id_, clipboard_;
};

}  // namespace engine
