/*
 * Binds the open level to the page's forms and sends each edit back through OpenLevel or
 * LevelActs. The level and tutorial forms share one getter and one setter, so they show and change
 * the same data. Moving to another level only starts an act; place_ takes on the new set and
 * number when OpenLevel reports the change and Follow runs.
 */
#include "editor/pages/LevelPage.h"

#include "editor/EditLevelConditions.h"
#include "editor/OpenLevel.h"
#include "editor/pages/LevelRows.h"
#include "engine/ui/LayoutBox.h"
#include "platform/NativeInterface.h"
#include "ui/screens/SceneUIManager.h"

using Data::LevelGameData;

static constexpr const char* editScene = "IngameV2_Edit";

// A number of columns or rows that was typed: they come and go at the right and at the top.
static void Resize(const LevelGameData& wanted) {
  OpenLevel& open = OpenLevel::Current();
  while (open.Level().width < wanted.width) open.Grow(Direction::Right);
  while (open.Level().width > wanted.width) open.Cut(Direction::Right);
  while (open.Level().height < wanted.height) open.Grow(Direction::Up);
  while (open.Level().height > wanted.height) open.Cut(Direction::Up);
}

static void Change(const LevelGameData& changed) {
  OpenLevel& open = OpenLevel::Current();
  const LevelGameData& now = open.Level();
  // A new size cannot simply be assigned with the rest: the board grows or is cut line by line,
  // from 7 to 9 columns in two steps. An edit without a new size replaces the level in one change.
  if (changed.width != now.width || changed.height != now.height) return Resize(changed);
  open.Change([&](LevelGameData& level) { level = changed; });
}

void LevelPage::Started() {
  OpenLevel& open = OpenLevel::Current();
  open.changed.Add(Ref(this), &LevelPage::Follow);
  Follow();
  const auto levels = [] { return FormBounds{1, static_cast<double>(OpenLevel::Current().Count())}; };
  // The setter gets a copy of the place with the edit in it, and GoTo compares it with place_ to
  // see what was changed.
  place->Show<Place>([this]() -> const Place& { return place_; }, [this](Place wanted) { GoTo(wanted); },
                     {{"dataSet", {.label = "Data set"}},
                      {"level", {.label = "Level", .slider = levels}},
                      {"changeLevel", {.label = "ChangeLevel", .slider = levels}}});
  // Asks for the level at each call, so the forms also show one that is opened later.
  const auto read = [&open]() -> const LevelGameData& { return open.Level(); };
  level->Show<LevelGameData>(read, Change, LevelRows());
  tutorial->Show<LevelGameData>(read, Change, TutorialRows());
  EditLevelConditions& conditions = EditLevelConditions::Current();
  easy->Show(conditions, {{"*", {.hidden = true}}, {"isEasyRate", {}}});
  trial->Show(conditions, {{"*", {.hidden = true}}, {"playTutorial", {.label = "Play Tutorial"}}});
  check->Show(conditions, {{"*", {.hidden = true}},
                           {"startCheckLevel", {.label = "Start Level", .bounds = {0, 9999}}},
                           {"endCheckLevel", {.label = "End Level", .bounds = {0, 9999}}}});
}

void LevelPage::Follow() {
  const OpenLevel& open = OpenLevel::Current();
  place_.dataSet = open.DataSet();
  // Stages count from 0, people from 1: stage 4 is shown as level 5, and GoTo takes the 1 off
  // again.
  place_.level = open.Stage() + 1;
  // The sliders end at the number of levels, so the form is refreshed when that number has
  // changed.
  if (std::exchange(count_, open.Count()) != open.Count()) place->Refresh();
}

void LevelPage::GoTo(const Place& wanted) {
  // Kept at once, as it opens nothing; OnChange reads it when its button is pressed.
  place_.changeLevel = wanted.changeLevel;
  if (wanted.dataSet != place_.dataSet)
    LevelActs::OpenDataSet(wanted.dataSet).Forget();
  else if (wanted.level != place_.level)
    LevelActs::Open(wanted.level - 1).Forget();
}

void LevelPage::Tick() {
  const bool isOnTable = SceneUIManager::Instance()->CurrentSceneName() == editScene;
  onTable->SetActive(isOnTable);
  inPlay->SetActive(!isOnTable);
}

// Goals have lines of their own, further up. The buttons stay under the hand, which wants the next one.
void LevelPage::OnAutoMission() {
  // Measured before the goals change. If new lines move the buttons from 300 to 260, the list is
  // shifted by 40 and they are back at 300. The layout has to run in between, or the second
  // position would still be the old one.
  const float before = proposals->Position().y;
  LevelActs::SetGoals();
  level->Refresh();
  engine::Layout::Run();
  engine::Rect& list = proposals->Parent()->GetRect();
  list.SetAnchoredPosition(list.AnchoredPosition() + Vec2{0, before - proposals->Position().y});
}

void LevelPage::OnEditScene() { SceneUIManager::Instance()->ChangeScene(editScene); }

void LevelPage::OnOpenPath() { NativeInterface::OpenURL("file://" + OpenLevel::Current().Folder().Path()); }
