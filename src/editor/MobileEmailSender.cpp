/*
 * Mails the .json files of one data set's folder as attachments and shows the outcome in an alert.
 * The button's handler asks first where the set is MASTER or changes are unsaved, and then starts
 * Send, which reads the settings, gathers the files and waits for the mail. What fails before the
 * sending ends as "Canceled", a failed sending as "Error".
 */
#include "editor/MobileEmailSender.h"

#include <fmt/format.h>

#include "config/Translated.h"
#include "editor/MailSettings.h"
#include "editor/OpenLevel.h"
#include "engine/data/Files.h"
#include "engine/data/Resources.h"
#include "engine/device/Alerts.h"
#include "engine/net/Mail.h"
#include "foundation/TSNLogger.h"
#include "platform/PlatformContext.h"
#include "puzzle/level/LevelFolder.h"

using engine::Files;

static void Tell(const std::string& message, const std::string& button = "OK") {
  engine::Alerts::Current().Show({.title = "Email Result", .message = message, .yes = button});
}

static MailSettings ReadSettings() {
  static constexpr const char* name = "mail.json";
  // A "mail" resource goes before the file mail.json, which is read only where there is no such
  // resource.
  const auto given = engine::Resources::Load<engine::TextAsset>("mail");
  const auto text = given ? given->text : Files::Read(name);
  if (!text)
    throw std::runtime_error(fmt::format("{}/{} is missing, which names account and receiver", Files::Folder(), name));
  try {
    return engine::FromJsonText<MailSettings>(*text);
  } catch (const engine::JsonError& error) {
    // Its own words quote the file, and so the password.
    throw std::runtime_error(fmt::format("{}: {}", name, engine::KindAndPlaceOf(error)));
  }
}

// All that git knows of a data set: no drafts.
static std::vector<engine::Mail::File> FilesOf(const std::string& folder) {
  // Subfolders are not entered. A file that cannot be read makes value() throw, which cancels the
  // whole mail rather than sending it with a level missing.
  std::vector<engine::Mail::File> files;
  for (const Files::Entry& entry : Files::List(folder))
    if (!entry.isFolder && entry.name.ends_with(".json"))
      files.push_back({entry.name, Files::Read(folder + "/" + entry.name).value()});
  return files;
}

// Takes the name by value: the coroutine goes on after its caller has returned, and a reference
// could then point to nothing.
static Task<> Send(std::string dataSet) {
  const std::string folder = LevelFolder::Of(engine::Resources::Folder(), dataSet).Path();
  if (!Files::Exists(folder)) co_return Tell("Directory is empty");
  MailSettings settings;
  engine::Mail mail;
  try {
    settings = ReadSettings();
    mail = {.from = settings.emailAccount,
            .to = settings.emailReceiver,
            .subject = fmt::format("[모바일에디터.{}.]({})", PlatformContext::AppID(), dataSet),
            .text = "created from mobile level editor",
            .files = FilesOf(folder)};
  } catch (const std::exception& error) {
    TSNLogger::Log(fmt::format("Canceled: {}", error.what()));
    co_return Tell(fmt::format("Canceled: {}", error.what()));
  }
  TSNLogger::Log("Email sent async...");
  const engine::MailOutcome outcome = co_await engine::SendMail(
      {settings.smtpClient, settings.smtpPortNumber, settings.emailAccount, settings.emailAppPassword}, mail);
  TSNLogger::Log(outcome.isSent ? "Email sent successfully." : "Error: " + outcome.error);
  if (outcome.isSent)
    Tell("Email sent successfully", "GOOD");
  else
    Tell("Error:" + outcome.error);
}

// Nobody waits for the task, so its outcome reaches the designer through the alerts alone.
void MobileEmailSender::SendEmail(std::string dataSet) { Send(std::move(dataSet)).Forget(); }

void MobileEmailSender::OnClickSendEmail(const std::string& dataSet) {
  if (dataSet.empty()) return Tell(Translated("The data set has no name!"));
  const OpenLevel& open = OpenLevel::Current();
  const bool isMaster = dataSet == "MASTER", hasDrafts = open.IsChanged() || !open.OthersChanged().empty();
  if (!isMaster && !hasDrafts) return SendEmail(dataSet);
  const std::string question = std::string(hasDrafts ? "Changes that are not saved stay here.\n" : "") +
                               (isMaster ? "The data set is MASTER. Send it?" : "Send it?");
  // The answer may come after this function has returned, so the callback holds its own copy of
  // the name.
  engine::Alerts::Current().Show({.title = "Email Result", .message = Translated(question), .yes = "YES", .no = "NO"},
                                 [dataSet](bool yes) {
                                   if (yes) SendEmail(dataSet);
                                 });
}
