#pragma once

#include "foundation/Host.h"

// Lets a player send the log that support needs. The studio's item "log_upload" opens a window of seven days; as long
// as it is open the program's log is captured, also after a restart, and the settings have a button that sends it.
// After eleven times, or when the time is over, this ends and the item is used up. What had not arrived by then is sent
// at a later start.
class LogFileUploader {
 public:
  // As soon as there is a log: support needs most what happens before the game can be played.
  static void Start();
  // Once the wallet is there, and whenever the item comes.
  static void Refresh();
  static bool IsRunning();
  // What was captured, and what could not be sent before. True once all of it has arrived.
  static Task<bool> UploadLogFile();
};
