/*
 * Leads the player to the help desk or, without one, to a mail. What is known of the player
 * gathers in a list of pairs kept with the current world: TellPlayer renews its entries whenever
 * help is opened, and SetCustomMetaData lets others add theirs. The desk receives the whole list,
 * while the mail's subject takes only the user's id from it. Start installs the desk and connects
 * it to the push messages.
 */
#include "account/Help.h"

#include <fmt/format.h>

#include <algorithm>

#include "analytics/AnalyticsHelper.h"
#include "config/Configuration.h"
#include "engine/data/Codecs.h"
#include "engine/data/EnumName.h"
#include "engine/device/Device.h"
#include "engine/services/Services.h"
#include "foundation/Host.h"
#include "platform/ApplicationUtil.h"
#include "platform/NativeInterface.h"
#include "platform/Platform.h"
#include "platform/PlatformContext.h"
#include "platform/Profile.h"

// ---- what is known of the player ----

namespace {
struct MetaData {
  engine::TextPairs pairs;
};
}  // namespace

const engine::TextPairs& Help::CustomMetaData() { return World::Current().Own<MetaData>().pairs; }

void Help::SetCustomMetaData(const std::string& metaKey, std::string metaValue) {
  engine::TextPairs& pairs = World::Current().Own<MetaData>().pairs;
  // The old pair goes first, so a key set twice occurs once, with its latest value, at the end of
  // the list.
  std::erase_if(pairs, [&](const auto& pair) { return pair.first == metaKey; });
  pairs.emplace_back(metaKey, std::move(metaValue));
}

static void TellPlayer() {
  const auto tell = [](const char* key, auto value) { Help::SetCustomMetaData(key, fmt::format("{}", value)); };
  tell("purchase_count", Platform::TotalPurchaseCount.Get());
  tell("purchase_amount", Platform::TotalPurchaseAmount.Get());
  tell("DeviceMemory", engine::Device::Current().facts.memoryMegabytes);
  tell("vid", Profile::VID());
  tell("agreed_ad_targeting_time", Platform::GetTargetingAdsAgreedTime());
}

// ---- a mail ----

// Also whoever could not log in is known by his id.
static std::string UserId() {
  // The keys form the outer loop, so "vantor_user_id" wins even if the other one stands earlier in
  // the list.
  for (const char* key : {"vantor_user_id", "vantor_fail_user_id"})
    for (const auto& [name, value] : Help::CustomMetaData())
      if (name == key) return value;
  return "none";
}

static std::string Subject() {
  const engine::DeviceFacts& facts = engine::Device::Current().facts;
  const char* platform = ApplicationUtil::IsRuntimeAndroid() ? "Android"
                         : ApplicationUtil::IsRuntimeIOS()   ? "iOS"
                                                             : "Linux";
  return fmt::format("{} | {}-{} | {}, {} | {} | {}", engine::NameOf(PlatformContext::storeType()),
                     PlatformContext::AppID(), facts.version, platform, facts.system, Profile::VID(), UserId());
}

std::string Help::MailAddress(const std::string& about, const std::string& words) {
  // Both parts are escaped, since spaces and line breaks may not stand in an address. The subject
  // follows `about` directly, so a caller brings its own separator.
  return fmt::format("mailto:{}?subject={}&body={}", Configuration::Get<std::string>("SupportAddress", {}),
                     engine::UrlEscape(about + Subject()), engine::UrlEscape(words));
}

// ---- help ----

static engine::HelpDesk* Desk() {
  // Null in the Amazon store even where the device has a desk; help then goes by mail.
  return ApplicationUtil::IsAmazonStore() ? nullptr : engine::Services::Current().help.get();
}

// The desk's answers arrive as push messages, too.
void Help::Start() {
  if (!Desk()) return;
  const platform::ConfigurationTable& table = PlatformContext::ConfigurationTable();
  Desk()->Install(table.helpshift_appid, table.helpshift_domain);
  engine::CloudService& cloud = *engine::Services::Current().cloud;
  cloud.tokenReceived.Add([](const std::string& token) { Desk()->SetPushToken(token); });
  cloud.messageReceived.Add([](const engine::PushMessage& message) {
    // Other services' messages arrive here too; only those marked with this origin are the desk's.
    if (std::ranges::count(message.data, std::pair<std::string, std::string>("origin", "helpshift")) > 0)
      Desk()->HandlePush(message.data);
  });
}

void Help::ShowHelp() {
  // Comes before the list is handed over, so that the desk sees the present purchases and not
  // those of an earlier visit.
  TellPlayer();
  AnalyticsHelper::LogEvent("helpshift_click");
  Platform::SetRecoverPoint("helpshift");
  if (Desk())
    Desk()->ShowQuestions(CustomMetaData());
  else
    NativeInterface::OpenURL(MailAddress("", "From my " + engine::Device::Current().facts.model + "\r\n"));
}
