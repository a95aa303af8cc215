/*
 * Answers the game's questions about the phone, and puts questions to the player, by calling Java
 * through java_, partly in system classes and partly in the plug-in. Dialogs share one path: the
 * callback goes to its place in askers_, the plug-in gets the listener, the method is called, and
 * the answer empties the place before the callback runs. Sharing takes the same path or, with a
 * picture, goes straight to an Android intent.
 */
#include "spare/android/AndroidExt.h"

#include "engine/data/Codecs.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Renderer.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"
#include "platform/ApplicationUtil.h"

namespace platform {

// Made at the first use and kept for later calls.
JavaObject AndroidExt::PlugIn() {
  if (!plugIn_) plugIn_ = java_->Make("com.zandor.vadiraziv.vadiraziv", {});
  return plugIn_;
}

// ---- the program and the device ----

std::string AndroidExt::GetCurrentLocaleID() {
  if (!country_.empty()) return country_;
  const auto locale = java_->Ask<JavaObject>("java.util.Locale", "getDefault");
  country_ = java_->Ask<std::string>(locale, "getCountry");
  // A locale may name no country: plain "de" then gives de. The result is kept, so a change of
  // locale while the program runs goes unseen.
  if (country_.empty()) country_ = java_->Ask<std::string>(locale, "getLanguage");
  return country_;
}

// The dollar sign is Java's way to name a nested class.
int AndroidExt::GetAndroidAPILevel() { return std::get<int>(java_->Read("android.os.Build$VERSION", "SDK_INT")); }

// Hashes the stored id, so it stays the same as long as that one does.
std::string AndroidExt::VendorIdentifier() { return engine::HexText(engine::Md5(StaticAdvertiserIdentifier())); }

static constexpr const char *noId = "empty", *hiddenId = "00000000-0000-0000-0000-000000000000";

// Three texts count as no id: an empty one, noId and hiddenId.
bool AndroidExt::IsValidAdvertisingId(const std::string& advertisingID) {
  return !advertisingID.empty() && advertisingID != noId && advertisingID != hiddenId;
}

std::string AndroidExt::AdvertiserIdentifier() try {
  std::string id;
  if (ApplicationUtil::IsGoogleStore()) {
    const auto info = java_->Ask<JavaObject>("com.google.android.gms.ads.identifier.AdvertisingIdClient",
                                             "getAdvertisingIdInfo", java_->Activity());
    id = java_->Ask<std::string>(info, "getId");
  } else if (ApplicationUtil::IsAmazonStore()) {
    const auto resolver = java_->Ask<JavaObject>(java_->Activity(), "getContentResolver");
    id = java_->Ask<std::string>("android.provider.Settings$Secure", "getString", resolver, "advertising_id");
  }
  // A store that is neither of the two leaves id empty, which becomes noId as well.
  return IsValidAdvertisingId(id) ? id : noId;
}
FAILS_WITH(noId)

std::string AndroidExt::StaticAdvertiserIdentifier() {
  constexpr const char* key = "DeviceUniqueId";
  std::string id = engine::Preferences::GetText(key);
  // A stored id wins over the present one, so the answer stays the same when the advertising id
  // changes.
  if (IsValidAdvertisingId(id)) return id;
  id = AdvertiserIdentifier();
  // The ending keeps a made id apart from a real one. It passes IsValidAdvertisingId, so the next
  // call finds it stored and makes no other.
  if (id == noId) id = engine::NewGuid() + "_GUID";
  engine::Preferences::SetText(key, id);
  return id;
}

engine::Vec2 AndroidExt::GetContentSize() {
  const auto window = java_->Ask<JavaObject>(java_->Activity(), "getWindow"),
             view = java_->Ask<JavaObject>(java_->Ask<JavaObject>(window, "getDecorView"), "getRootView");
  // In pixels. A view that has not been laid out yet reports 0 for both.
  return {float(java_->Ask<int>(view, "getWidth")), float(java_->Ask<int>(view, "getHeight"))};
}

engine::Vec2 AndroidExt::GetDeviceSize() {
  const auto point = Ask<JavaObject>("GetDeviceSize");
  return {float(std::get<int>(java_->Read(point, "x"))), float(std::get<int>(java_->Read(point, "y")))};
}

bool AndroidExt::HasCamera() { return java_->Ask<int>("android.hardware.Camera", "getNumberOfCameras") > 0; }

bool AndroidExt::HasSystemFeature(const std::string& feature) {
  const auto packages = java_->Ask<JavaObject>(java_->Activity(), "getPackageManager");
  return java_->Ask<bool>(packages, "hasSystemFeature", feature);
}

std::string AndroidExt::GetWebViewVersion() {
  const JavaValue version = java_->Call("com.zandor.vadiraziv.WebViewChecker", "GetWebViewVersion", {});
  // The answer is a variant, and std::get would throw if it held something other than text.
  return std::holds_alternative<std::string>(version) ? std::get<std::string>(version) : "Java NotFound";
}

void AndroidExt::OpenStore(const std::string& appid) {
  // With neither store nothing opens. Amazon's link carries the id in a query, hence the escaping.
  if (ApplicationUtil::IsGoogleStore()) Call("OpenStore", appid);
  if (ApplicationUtil::IsAmazonStore()) OpenURL("amzn://apps/android?p=" + engine::UrlEscape(appid));
}

// ---- questions to the player ----

// The plug-in may keep no more than one, so this hears the answers to all questions. Whoever asked is taken out before
// he is told: his answer may lead to the next question.
JavaObject AndroidExt::Listener() {
  // Built once. Later questions use the same listener, which looks for the waiting callback only
  // when an answer comes.
  if (listener_) return listener_;
  const auto manager = std::make_shared<NativeInterfaceManager>();
  // Makes the receiver for one kind of answer. It shares askers_ and does not hold this object; a
  // second answer to the same question finds the place empty and does nothing.
  const auto give = [askers = askers_]<class... Values>(Callback<Values...> Askers::* asker) {
    return [=](Values... values) {
      if (const auto callback = std::exchange((*askers).*asker, nullptr)) callback(values...);
    };
  };
  // The button comes as its text, so positiveButton has to be set before the alert opens: with OK
  // and Cancel, "Cancel" gives false.
  manager->onAlertButtonClicked.Add([askers = askers_, answer = give(&Askers::alert)](const std::string& button) {
    answer(button == askers->positiveButton);
  });
  manager->onAlertButtonCanceled.Add([answer = give(&Askers::alert)] { answer(false); });
  manager->onNumberInputClicked.Add(give(&Askers::number));
  manager->onDateOfBirthSelected.Add(give(&Askers::birthday));
  manager->onShareClosed.Add(give(&Askers::share));
  manager->onSelectAlbumSucceeded.Add(give(&Askers::album));
  // An empty file name tells the asker that nothing was chosen.
  manager->onSelectAlbumCanceled.Add([answer = give(&Askers::album)] { answer({}); });
  manager->onPermissionGranted.Add(give(&Askers::permission));
  return listener_ = NativeInterfaceManager::ForJava(*java_, manager);
}

// One that waits keeps its place, and nobody will see the second.
template <class... Values>
bool AndroidExt::IsFree(Callback<Values...> Askers::* asker) const {
  const bool isFree = !((*askers_).*asker);
  if (!isFree) TSNLogger::LogWarning("a question of this kind waits already: the second is ignored");
  return isFree;
}

// A question that cannot be put leaves its place free.
template <class... Values, class... Arguments>
void AndroidExt::Question(Callback<Values...> Askers::* asker, Callback<Values...> callback, const char* method,
                          const Arguments&... arguments) {
  Callback<Values...>& place = (*askers_).*asker;
  // An empty callback would make the place look free while the dialog is still open, so a function
  // that does nothing holds it.
  place = callback ? std::move(callback) : [](Values...) {};
  try {
    // The place is filled by now, so even an answer that comes at once finds its callback.
    Call("setListener", Listener());
    Call(method, arguments...);
  } catch (...) {
    // Otherwise IsFree would refuse this kind of question from then on, as no answer would come to
    // empty the place.
    place = nullptr;
    throw;
  }
}

void AndroidExt::ShowAlert(const std::string& title, const std::string& message, const std::string& positiveButton,
                           const std::string& negativeButton, Callback<bool> callback) {
  if (!IsFree(&Askers::alert)) return;
  // Set only after IsFree, so that an alert which waits is still compared with its own text.
  askers_->positiveButton = positiveButton;
  Question(&Askers::alert, std::move(callback), "showAlert", title, message, positiveButton, negativeButton);
}

void AndroidExt::ShowAlertWithLinks(const std::string& title, const std::string& message,
                                    const std::string& positiveButton, const Texts& linkTexts, const Texts& urls,
                                    Callback<bool> callback) {
  if (!IsFree(&Askers::alert)) return;
  askers_->positiveButton = positiveButton;
  // There is no negative button here, and the positive one goes last, unlike in showAlert.
  Question(&Askers::alert, std::move(callback), "showAlertWithLinks", title, message, linkTexts, urls, positiveButton);
}

void AndroidExt::ShowAlertWithNumberInput(const std::string& title, const std::string& message,
                                          const std::string& positiveButton, Callback<int> callback) {
  if (IsFree(&Askers::number))
    Question(&Askers::number, std::move(callback), "showAlertWithNumberInput", title, message, positiveButton);
}

void AndroidExt::ShowDateOfBirthPicker(const std::string& title, const std::string& message,
                                       const std::string& positiveButton, Callback<int, int, int> callback) {
  if (IsFree(&Askers::birthday))
    Question(&Askers::birthday, std::move(callback), "showDateOfBirthPicker", title, message, positiveButton);
}

void AndroidExt::GrantPermission(const std::string& permission, Callback<int> callback) {
  // Does not ask IsFree, so a new request replaces the callback of one that waits.
  Question(&Askers::permission, std::move(callback), "grantPermission", java_->Activity(), permission);
}

void AndroidExt::SelectAlbum(int width, int height, const std::string& fileName, Callback<std::string> callback) {
  Question(&Askers::album, std::move(callback), "selectAlbum", width, height, fileName);
}

// ---- sharing ----

// The player is asked the first time, and this share goes without the picture.
bool AndroidExt::HasImageSharePermission() try {
  constexpr const char* permission = "android.permission.WRITE_EXTERNAL_STORAGE";
  constexpr int granted = 2, notYet = 1;
  const int state = HasPermission(permission);
  // Takes the place for permissions, which leaves the one for the share that follows untouched. A
  // state other than these two gives false without a question.
  if (state == notYet) GrantPermission(permission, {});
  return state == granted;
}
FAILS_WITH(false)

void AndroidExt::ShowShare(const std::string& title, const std::string& message, const Picture& picture,
                           Callback<bool> callback) {
  // Without a picture or the permission the plug-in shares the text, and its listener tells the
  // end. With a picture the callback is posted to the World with false and not called from here.
  if (!picture || !HasImageSharePermission())
    return Question(&Askers::share, std::move(callback), "showShare", title, message);
  ShareWithPicture(title, message, *picture);
  // Android does not tell how it ended.
  if (callback) World::Current().Post([callback] { callback(false); });
}

void AndroidExt::ShareWithPicture(const std::string& title, const std::string& message,
                                  const engine::Picture& picture) {
  const std::string file = engine::Files::Folder() + "/shot.png", intentClass = "android.content.Intent";
  // Saved before the intent starts, since the other app is given the file and not the picture in
  // memory. The name is fixed: one file serves all shares.
  picture.Save(file);
  const JavaObject intent = java_->Make(intentClass, {});
  // Reads Android's constants by name, so their values need not be repeated here.
  const auto word = [&](const char* name) { return java_->Read(intentClass, name); };
  java_->Call(intent, "setAction", {word("ACTION_SEND")});
  java_->Call(intent, "setType", {"image/*"});
  java_->Call(intent, "putExtra", {word("EXTRA_SUBJECT"), title});
  java_->Call(intent, "putExtra", {word("EXTRA_TITLE"), title});
  java_->Call(intent, "putExtra", {word("EXTRA_TEXT"), message});
  const JavaObject javaFile = java_->Make("java.io.File", {file});
  java_->Call(intent, "putExtra", {word("EXTRA_STREAM"), java_->Call("android.net.Uri", "fromFile", {javaFile})});
  java_->Call(java_->Activity(), "startActivity", {intent});
}

}  // namespace platform
