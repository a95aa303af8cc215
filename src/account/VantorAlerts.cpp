/*
 * Builds the texts about server maintenance in the language of the device, and shows the system
 * alerts of the account. A table holds the wording; TextsOfDevice picks the row, and Message joins
 * its pieces around the end of the outage if that is known. The getters return these texts for
 * screens to show, while the alerts pass theirs to ShowAlert, whose task lasts until the player
 * has pressed the button. The ban and deletion alerts do without the table and are in English on
 * every device.
 */
#include "account/VantorAlerts.h"

#include <algorithm>
#include <array>

#include "account/VantorHelper.h"
#include "config/Language.h"
#include "foundation/Guard.h"
#include "platform/Platform.h"

namespace vantor {

namespace {

// What the player reads while servers are out of service. With the end of that time: the text before it, the time, the
// text behind it.
struct MaintenanceTexts {
  // The key that TextsOfDevice searches by; of two rows with the same language, the second would
  // never be found.
  Language language;
  // The pattern by which GetServiceUnavailableUntilLocalString writes the end time. It stands with
  // the texts because the order of day and month changes with the language.
  std::string_view timeForm;
  // The text before the time and the one behind it bring their own spaces and full stop, since
  // Message adds nothing between them. Two pieces are needed because the time stands in the middle
  // of the sentence in some languages and near its end in others.
  std::string_view title, message, beforeTime, afterTime, button;
  // The same three forms for a screen that goes on with saved data: they say what is shown instead
  // of asking the player to try again.
  std::string_view cached, cachedBeforeTime, cachedAfterTime;
};

// English must stay first, as it is what TextsOfDevice falls back to. The count has to grow with a
// new language: too small a number does not compile, while too large a one leaves rows with empty
// texts at the end. The fields of a row must be named in the order of their declaration. The views
// point at string literals, which last as long as the program.
constexpr std::array<MaintenanceTexts, 11> maintenanceTexts{{
    {.language = Language::English,
     .timeForm = "MMM d, h:mm tt",
     .title = "Server Maintenance",
     .message = "The server is under maintenance.\nPlease try again shortly.",
     .beforeTime = "The server is under maintenance.\nPlease try again after ",
     .afterTime = ".",
     .button = "OK",
     .cached = "The server is under maintenance.\nThe last saved data is shown.",
     .cachedBeforeTime = "The server is under maintenance.\nThe last saved data is shown until ",
     .cachedAfterTime = "."},
    {.language = Language::French,
     .timeForm = "d MMM HH:mm",
     .title = "Maintenance du serveur",
     .message = "Le serveur est en maintenance.\nVeuillez réessayer plus tard.",
     .beforeTime = "Le serveur est en maintenance.\nVeuillez réessayer après ",
     .afterTime = ".",
     .button = "OK",
     .cached = "Le serveur est en maintenance.\nLes dernières données enregistrées sont affichées.",
     .cachedBeforeTime = "Le serveur est en maintenance.\nLes dernières données enregistrées sont affichées jusqu'à ",
     .cachedAfterTime = "."},
    {.language = Language::German,
     .timeForm = "d. MMM HH:mm",
     .title = "Serverwartung",
     .message = "Der Server wird gerade gewartet.\nBitte versuche es später erneut.",
     .beforeTime = "Der Server wird gerade gewartet.\nBitte versuche es nach ",
     .afterTime = " erneut.",
     .button = "OK",
     .cached = "Der Server wird gerade gewartet.\nEs werden die zuletzt gespeicherten Daten angezeigt.",
     .cachedBeforeTime = "Der Server wird gerade gewartet.\nBis ",
     .cachedAfterTime = " werden die zuletzt gespeicherten Daten angezeigt."},
    {.language = Language::Italian,
     .timeForm = "d MMM HH:mm",
     .title = "Manutenzione del server",
     .message = "Il server è in manutenzione.\nRiprova più tardi.",
     .beforeTime = "Il server è in manutenzione.\nRiprova dopo le ",
     .afterTime = ".",
     .button = "OK",
     .cached = "Il server è in manutenzione.\nVengono mostrati gli ultimi dati salvati.",
     .cachedBeforeTime = "Il server è in manutenzione.\nFino alle ",
     .cachedAfterTime = " vengono mostrati gli ultimi dati salvati."},
    {.language = Language::Japanese,
     .timeForm = "M/d HH:mm",
     .title = "サーバーメンテナンス中",
     .message = "サーバーメンテナンス中です。\nしばらくしてから再度お試しください。",
     .beforeTime = "サーバーメンテナンス中です。\n",
     .afterTime = " 以降に再度お試しください。",
     .button = "確認",
     .cached = "サーバーメンテナンス中です。\n最後に保存された情報が表示されます。",
     .cachedBeforeTime = "サーバーメンテナンス中です。\n",
     .cachedAfterTime = " までは最後に保存された情報が表示されます。"},
    {.language = Language::Korean,
     .timeForm = "M/d HH:mm",
     .title = "서버 점검 중",
     .message = "서버 점검 중입니다.\n잠시 후 다시 시도해주세요.",
     .beforeTime = "서버 점검 중입니다.\n",
     .afterTime = " 이후에 다시 시도해주세요.",
     .button = "확인",
     .cached = "서버 점검 중입니다.\n마지막으로 저장된 정보가 표시됩니다.",
     .cachedBeforeTime = "서버 점검 중입니다.\n",
     .cachedAfterTime = " 까지는 마지막으로 저장된 정보가 표시됩니다."},
    {.language = Language::Portuguese,
     .timeForm = "d MMM HH:mm",
     .title = "Manutenção do servidor",
     .message = "O servidor está em manutenção.\nTente novamente mais tarde.",
     .beforeTime = "O servidor está em manutenção.\nTente novamente após ",
     .afterTime = ".",
     .button = "OK",
     .cached = "O servidor está em manutenção.\nSão exibidos os últimos dados salvos.",
     .cachedBeforeTime = "O servidor está em manutenção.\nAté ",
     .cachedAfterTime = " são exibidos os últimos dados salvos."},
    {.language = Language::Russian,
     .timeForm = "d MMM HH:mm",
     .title = "Технические работы",
     .message = "На сервере ведутся технические работы.\nПопробуйте позже.",
     .beforeTime = "На сервере ведутся технические работы.\nПопробуйте снова после ",
     .afterTime = ".",
     .button = "OK",
     .cached = "На сервере ведутся технические работы.\nОтображаются последние сохранённые данные.",
     .cachedBeforeTime = "На сервере ведутся технические работы.\nДо ",
     .cachedAfterTime = " отображаются последние сохранённые данные."},
    {.language = Language::Spanish,
     .timeForm = "d MMM HH:mm",
     .title = "Mantenimiento del servidor",
     .message = "El servidor está en mantenimiento.\nInténtalo de nuevo más tarde.",
     .beforeTime = "El servidor está en mantenimiento.\nInténtalo de nuevo después de las ",
     .afterTime = ".",
     .button = "OK",
     .cached = "El servidor está en mantenimiento.\nSe muestran los últimos datos guardados.",
     .cachedBeforeTime = "El servidor está en mantenimiento.\nHasta las ",
     .cachedAfterTime = " se muestran los últimos datos guardados."},
    {.language = Language::ChineseSimplified,
     .timeForm = "M/d HH:mm",
     .title = "服务器维护中",
     .message = "服务器正在维护中。\n请稍后重试。",
     .beforeTime = "服务器正在维护中。\n请在 ",
     .afterTime = " 之后重试。",
     .button = "确定",
     .cached = "服务器正在维护中。\n当前显示的是最后保存的信息。",
     .cachedBeforeTime = "服务器正在维护中。\n在 ",
     .cachedAfterTime = " 之前显示的是最后保存的信息。"},
    {.language = Language::ChineseTraditional,
     .timeForm = "M/d HH:mm",
     .title = "伺服器維護中",
     .message = "伺服器正在維護中。\n請稍後重試。",
     .beforeTime = "伺服器正在維護中。\n請於 ",
     .afterTime = " 之後重試。",
     .button = "確定",
     .cached = "伺服器正在維護中。\n目前顯示的是最後儲存的資訊。",
     .cachedBeforeTime = "伺服器正在維護中。\n在 ",
     .cachedAfterTime = " 之前顯示的是最後儲存的資訊。"},
}};

// Other languages read the first.
const MaintenanceTexts& TextsOfDevice() {
  // Compares only the language field of each row. What is returned refers into the table, so
  // callers may keep the reference.
  const auto texts = std::ranges::find(maintenanceTexts, DeviceLanguage(), &MaintenanceTexts::language);
  return texts == maintenanceTexts.end() ? maintenanceTexts.front() : *texts;
}

// Chooses the wording by whether an end time is known, which an empty string denies. With an end
// of "14:00" the German alert reads "Bitte versuche es nach 14:00 erneut."; without one, the
// pieces are ignored and the whole sentence is used.
std::string Message(std::string_view withoutTime, std::string_view before, std::string_view after) {
  const std::string end = VantorHelper::GetServiceUnavailableUntilLocalString();
  return end.empty() ? std::string(withoutTime) : std::string(before) + end + std::string(after);
}

// Shared by the alert and by GetServiceUnavailableMessage. It does not ask whether there is an
// outage; that is left to the callers.
std::string MaintenanceMessage() {
  const MaintenanceTexts& texts = TextsOfDevice();
  return Message(texts.message, texts.beforeTime, texts.afterTime);
}

// Turns the callback of the system alert into something that can be awaited. The texts are taken
// by value because the coroutine may outlive the caller's temporaries.
Task<> ShowAlert(std::string title, std::string message, std::string button) {
  const Signal<> answered;
  // The callback keeps its own copy of the signal, and giving that copy has to wake the wait
  // below. Which answer came does not matter, since the alert is only there to be read.
  Platform::SystemAlert(title, message, button, {}, [answered](bool) { answered.Give(); });
  co_await Unhurried(answered.Given());
}

}  // namespace

// The end is kept in UTC and turned into the device's time zone before it is written. An unknown
// end gives an empty text, on which Message relies to choose the wording without a time.
std::string VantorHelper::GetServiceUnavailableUntilLocalString() {
  const std::optional<engine::Date> end = ServiceUnavailableUntilUtc();
  return end ? end->ToLocal().Text(TextsOfDevice().timeForm) : "";
}

// Empty while there is no outage, so the text can also serve as the test for one.
std::string VantorHelper::GetServiceUnavailableMessage() { return IsServiceUnavailable() ? MaintenanceMessage() : ""; }

// For screens that show saved data during an outage; as with the other message, the text is empty
// when there is none.
std::string VantorHelper::GetServiceUnavailableCachedDataMessage() {
  if (!IsServiceUnavailable()) return "";
  const MaintenanceTexts& texts = TextsOfDevice();
  return Message(texts.cached, texts.cachedBeforeTime, texts.cachedAfterTime);
}

// Not a coroutine itself: it hands on the task of ShowAlert, with copies of the title and button.
// It does not check for an outage, so the caller must know that there is one.
Task<> VantorHelper::ShowServiceUnavailableAlert() {
  const MaintenanceTexts& texts = TextsOfDevice();
  return ShowAlert(std::string(texts.title), MaintenanceMessage(), std::string(texts.button));
}

// The task ends with the press of the button. Nothing here quits the game, so that is up to
// whoever awaits it.
Task<> ShowLoginBanAlert() {
  return ShowAlert("Account Banned",
                   "Your account has been banned for violating the terms of service.\n"
                   "This game will be closed after tapping the 'Quit Game' button.",
                   "Quit Game");
}

// Like the ban alert, this only informs and waits. The text promises a start from the tutorial, so
// what is stored on the device has to be cleared elsewhere.
Task<> ShowAccountDeletedAlert() {
  return ShowAlert("Account Deleted",
                   "Your account has been deleted.\n"
                   "This game will be automatically closed after tapping the 'Quit Game' button.\n\n"
                   "When you open the app again, it will start from the tutorial.",
                   "Quit Game");
}

}  // namespace vantor
