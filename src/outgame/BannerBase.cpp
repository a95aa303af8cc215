#include "outgame/BannerBase.h"

#include <map>

#include "analytics/AnalyticsHelper.h"
#include "foundation/Guard.h"
#include "net/ServerTime.h"
#include "ui/screens/SceneUIManager.h"

struct Seasons {
  std::map<std::string, std::function<std::string()>> keys;
};

void BannerBase::AddSeason(const std::string& eventName, std::function<std::string()> key) {
  World::Current().Own<Seasons>().keys[eventName] = std::move(key);
}

std::string BannerBase::GetEventSeasonLogKey(const std::string& eventName) try {
  if (eventName == "LuckySpin") return "LuckySpin_" + ServerTime::Instance().GetServerTime().ToLocal().Text("yyyyMMdd");
  const auto& seasons = World::Current().Own<Seasons>().keys;
  const auto season = seasons.find(eventName);
  return season == seasons.end() ? "" : season->second();
}
FAILS_WITH({})

bool BannerBase::IsOffered(const char* screen, bool isThere) {
  return isThere && SceneUIManager::Instance()->HasScreen(screen);
}

void BannerBase::Show(bool isShown) {
  const Ref<SceneObject> self = &Object();
  const bool comes = isShown && !self->IsActiveItself();
  self->SetActive(isShown);
  if (comes) FadeTo(self, 1, 0.3f).From(0);
}

void BannerBase::OnClickLoggingEventBanner(const std::string& eventName) {
  if (const std::string season = GetEventSeasonLogKey(eventName); !season.empty())
    AnalyticsHelper::LogEvent("Mainicon_click", eventName, season);
}
