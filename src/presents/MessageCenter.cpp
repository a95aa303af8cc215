#include "presents/MessageCenter.h"

#include <algorithm>
#include <set>

#include "engine/data/Codecs.h"
#include "engine/data/Text.h"
#include "engine/services/Services.h"
#include "foundation/PlayerPrefs.h"
#include "net/EncipheredRequest.h"
#include "net/ServiceAddress.h"
#include "platform/DeepLink.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "presents/CenterRecords.h"
#include "presents/Letters.h"
#include "presents/StudioGoods.h"

using engine::Preferences;
using Messages = std::vector<CenterMessage>;

static constexpr const char* unnamed = "fbmessage";

// ---- which were used ----

// The server names the mark. It must not be able to name anything else that the game keeps.
static std::string MarkOf(const CenterMessage& message) {
  const bool isHarmless =
      message.idx == unnamed ||
      (!message.idx.empty() && std::ranges::all_of(message.idx, [](char c) { return c >= '0' && c <= '9'; }));
  return isHarmless ? message.idx : "ControlCenter_" + message.idx;
}

// Pushed without a name, it stands for no other.
static bool MayComeAgain(const CenterMessage& message, Letter::From from) {
  return message.idx == unnamed && from == Letter::From::Push;
}
static bool IsUsed(const CenterMessage& message, Letter::From from) {
  return !MayComeAgain(message, from) && Preferences::Has(MarkOf(message));
}

// ---- pushed ones ----

static JsonPlayerPrefs<Messages> Pushed() { return JsonPlayerPrefs<Messages>("PushMessages"); }

static void Forget(const CenterMessage& message) {
  Messages pushed = Pushed().Get();
  const auto isThis = [text = engine::ToJsonText(message)](const auto& one) { return engine::ToJsonText(one) == text; };
  const auto found = std::ranges::find_if(pushed, isThis);
  if (found == pushed.end()) return;
  pushed.erase(found);
  Pushed().Set(pushed);
}

// ---- letters ----

// In one step: the goods, and that they were given.
static Task<Answer> Use(CenterMessage message, Letter::From from, Goods goods) {
  Forget(message);
  if (IsUsed(message, from)) co_return Answer{Said::TakenBefore};
  Preferences::SetInt(MarkOf(message), 1);
  const std::string where = "ControlCenter_" + message.idx;
  Earn({where.c_str()}, goods);
  co_return Answer{Said::Yes, goods};
}

// Each once in a run of the program. What cannot be given is left alone.
static void HandIn(const CenterMessage& message, Letter::From from) {
  struct Shown {
    std::set<std::string> marks;
  };
  const bool isEmpty = message.desc.empty() && message.item.empty();
  if (isEmpty || IsUsed(message, from)) return Forget(message);
  Goods goods;
  if (!message.item.empty())
    goods = StudioGoods(message.source, message.item, engine::ParseInt(message.amount).value_or(0));
  if (!message.item.empty() && goods.empty()) return;
  if (!MayComeAgain(message, from) && !World::Current().Own<Shown>().marks.insert(MarkOf(message)).second) return;
  Letters::Instance().HandIn({.from = from,
                              .title = engine::UrlUnescape(message.title),
                              .words = engine::UrlUnescape(message.desc),
                              .goods = goods,
                              .take = [=] { return Use(message, from, goods); }});
}

// What the phone has shown of a message is a letter only where nothing else came with it: the help desk's answers, for
// one, have an inbox of their own.
static void Receive(const engine::PushMessage& push) {
  CenterMessage message{.idx = unnamed};
  if (push.data.empty()) message.title = engine::UrlEscape(push.title), message.desc = engine::UrlEscape(push.body);
  const std::map<std::string, std::string CenterMessage::*> fields{
      {"idx", &CenterMessage::idx},       {"title", &CenterMessage::title}, {"desc", &CenterMessage::desc},
      {"source", &CenterMessage::source}, {"item", &CenterMessage::item},   {"amount", &CenterMessage::amount}};
  for (const auto& [name, value] : push.data)
    if (const auto field = fields.find(name); field != fields.end()) message.*field->second = value;
  if (message.title.empty() || message.desc.empty()) return;
  Messages pushed = Pushed().Get();
  pushed.push_back(message);
  Pushed().Set(pushed);
  HandIn(message, Letter::From::Push);
}

// ---- the center ----

// Where the law asks for consent to such things, nobody is looked up.
static Task<> AskCenter() {
  if (Platform::IsNeedTargetingAdsAgree()) {
    Profile::SetUserLv(Profile::DEFAULT_USER_LV);
    co_return;
  }
  const std::string url = ServiceAddress("MessageCenterUrl", "/api/v2/profile?data=");
  if (url.empty()) co_return;
  const std::string answer = co_await EncipheredRequest::Get(url, {{"protocolVer", "2.1"}, {"vid", Profile::VID()}});
  if (answer.empty()) co_return;
  const auto data = engine::FromJsonText<CenterData>(answer);
  Profile::SetUserLv(data.userLv);
  for (const CenterMessage& message : data.message) HandIn(message, Letter::From::MessageCenter);
}

// Any web page can hold such a link: it may not switch off advertisements, or open logs.
static void ReadLink() {
  constexpr int forbidden = 1 << 14 | 3 << 22 | 7 << 28;
  const std::optional<DeepLink> link = DeepLink::Activating();
  if (!link || !link->query.contains("UserLv")) return;
  if (const auto level = engine::ParseInt(link->query.at("UserLv"))) Profile::SetUserLv(*level & ~forbidden);
}

// The start waits for nobody.
static Task<> BeginToAsk(Progress) {
  AskCenter().Forget();
  co_return;
}

void MessageCenter::Start() {
  ReadLink();
  Platform::OnCompleteInitialize(BeginToAsk);
  Platform::OnEnterFromApplicationPause().Add([] { AskCenter().Forget(); });
  engine::Services::Current().cloud->messageReceived.Add(Receive);
  for (const CenterMessage& message : Pushed().Get()) HandIn(message, Letter::From::Push);
}
