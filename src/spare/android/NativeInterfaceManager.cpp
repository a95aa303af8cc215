/*
 * Builds the object through which the plug-in's answers reach the game. Each Java method name is
 * tied to one event of the manager, which is raised on the main thread with typed values.
 */
#include "spare/android/NativeInterfaceManager.h"

JavaObject NativeInterfaceManager::ForJava(JavaBridge& java, std::shared_ptr<NativeInterfaceManager> manager) {
  // The event's own type decides how many arguments are unpacked and as what.
  const auto raise = [&]<class... Values>(Event<Values...> NativeInterfaceManager::* event) {
    // Copies the shared pointer, so the manager lives as long as the listener's methods do.
    return JavaBridge::Method<Values...>([=](const Values&... values) { ((*manager).*event)(values...); });
  };
  using Manager = NativeInterfaceManager;
  // A method that Java calls by a name not in this table is dropped without a word.
  return java.Listen("com.zandor.vadiraziv.NativeInterfaceListener",
                     {{"alertButtonClicked", raise(&Manager::onAlertButtonClicked)},
                      {"alertButtonCanceled", raise(&Manager::onAlertButtonCanceled)},
                      {"numberInputClicked", raise(&Manager::onNumberInputClicked)},
                      {"dateOfBirthSelected", raise(&Manager::onDateOfBirthSelected)},
                      {"showShareClosed", raise(&Manager::onShareClosed)},
                      {"takePhotoSucceeded", raise(&Manager::onTakePhotoSucceeded)},
                      {"takePhotoCanceled", raise(&Manager::onTakePhotoCanceled)},
                      {"selectAlbumSucceeded", raise(&Manager::onSelectAlbumSucceeded)},
                      {"selectAlbumCanceled", raise(&Manager::onSelectAlbumCanceled)},
                      {"OnPermissionGranted", raise(&Manager::onPermissionGranted)}});
}
