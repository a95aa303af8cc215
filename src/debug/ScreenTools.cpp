/*
 * Places developer tools on the game's screens as they enter, and runs the tools for the lobby and
 * the settings. EquipScreen chooses the template and its place by the screen's key, or by whether
 * the screen offers cheats. The lobby's facts are renewed by a routine each second, the server
 * time in every frame, and the database path is written when its field is left.
 */
#include "debug/ScreenTools.h"

#include <algorithm>
#include <array>

#include "calendar/DailyCalendar.h"
#include "debug/CheatManager.h"
#include "engine/controls/TextInput.h"
#include "engine/data/EnumName.h"
#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "engine/draw/Text.h"
#include "engine/ui/Templates.h"
#include "player/Root.h"
#include "store/purchase/UserGradeInfo.h"
#include "time/ServerTime.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/widgets/MessageSystem.h"

using engine::Preferences;

// ---- where they stand ----

// Once for each copy of a screen: it is kept for its next opening.
static void Put(const char* tools, const Ref<SceneObject>& place) {
  // A missing place is passed over, and tools that already stand there are not made again.
  if (place && !place->Find(tools)) engine::Templates::Make(tools, place);
}

static void EquipScreen(UIBase& screen) {
  if (screen.Key == "OutgameMain") return Put("LobbyTools", screen.Object().Find("Pages/Lobby/Page/Safe"));
  if (screen.Key == "SettingPopup") return Put("SettingTools", screen.Object().Find("Panel/Body/Rows/Content"));
  const auto isOffered = [&](const auto& info) { return info->caller == Ref<Component>(&screen); };
  // The list leaves out inactive callers, so at this moment the screen must be active and its
  // cheats already added.
  if (std::ranges::any_of(CheatManager::Instance().GetCheatInfos(), isOffered))
    Put("PopupTools", screen.Object().Find("Panel"));
}

void PutToolsOnScreens() {
  SceneUIManager::OnUITransactionEvent().Add([](UITransaction transaction, const std::string&, Ref<UIBase> screen) {
    if (transaction == UITransaction::Entering) EquipScreen(*screen);
  });
}

// ---- the lobby ----

Routine LobbyTools::CoRefresh() {
  // Has no end of its own; Disabled stops it.
  for (;;) {
    facts->SetText(Root::GetPostfix() + "\n" + engine::NameOf(UserGradeInfo::GetUserGrade()));
    co_await Seconds(1);
  }
}

// ---- settings ----

static constexpr const char* pathKey = "TeamDB_RootRefPath";

void SettingTools::Created() { teamDBRootRefPath->ended.Add(Ref(this), &SettingTools::OnEditEndTeamDBRootRefPath); }

// Reads the stored path at each opening, so text that was refused does not stay in the field.
void SettingTools::Enabled() { teamDBRootRefPath->SetText(Preferences::GetText(pathKey)); }

void SettingTools::Tick() {
  serverTime->SetText(ServerTime::Instance().IsValidServerTime()
                          ? ServerTime::LocalNow().Text("yyyy/MM/dd ddd\nHH:mm:ss")
                          : "Invalid\nserver time");
}

void SettingTools::OnEditEndTeamDBRootRefPath(std::string path) {
  // The database has them already.
  static constexpr std::array taken{"chat_list", "data",     "team_list", "team_name_list", "team_search_list",
                                    "user_list", "test_dbs", "map_id",    "FACEBOOK",       "user_root"};
  // A reserved name such as "user_list" ends here, with nothing saved and no message.
  if (std::ranges::find(taken, path) != taken.end()) return;
  // Trimming only decides whether the text is blank: "  " deletes the key, while any other path is
  // saved just as typed.
  if (engine::Trimmed(path).empty())
    Preferences::Delete(pathKey);
  else
    Preferences::SetText(pathKey, path);
  DailyCalendar::ResetRewardDays();
  MessageSystem::Instance()->ShowMessage("You need to restart game\nto apply db path.");
}
