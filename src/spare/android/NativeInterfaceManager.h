#pragma once

#include "spare/android/JavaBridge.h"

// Hears the plug-in's answers to whatever the player was asked.
struct NativeInterfaceManager {
  Event<std::string> onAlertButtonClicked;  // the button's text
  Event<> onAlertButtonCanceled;
  Event<int> onNumberInputClicked;
  Event<int, int, int> onDateOfBirthSelected;                       // year, month, day
  Event<bool> onShareClosed;                                        // whether the player thought better of it
  Event<std::string> onTakePhotoSucceeded, onSelectAlbumSucceeded;  // the file's path
  Event<> onTakePhotoCanceled, onSelectAlbumCanceled;
  Event<int> onPermissionGranted;  // as HasPermission tells it

  // For the plug-in's "setListener".
  static JavaObject ForJava(JavaBridge& java, std::shared_ptr<NativeInterfaceManager> manager);
};
