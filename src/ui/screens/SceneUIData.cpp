/*
 * Parses the JSON text of scenes and screens into two maps by name, which FindUI then searches.
 * Each row is built aside and added whole, so one that throws leaves no half-filled entry.
 * FindUI's pointers outlast later additions, because a std::map does not move its nodes.
 */
#include "ui/screens/SceneUIData.h"

#include <stdexcept>

#include "engine/data/Json.h"

using engine::Json;

namespace {

template <class T>
void ReadMember(const Json& row, const char* name, T& value) {
  // A member that is missing or null leaves the value at the struct's default.
  if (const Json* member = row.Find(name); member && !member->IsNull()) engine::FromJson(*member, value);
}

// Exactly a type's name; any other text is none.
UIType TypeOf(const std::string& text) {
  UIType type = UIType::None;
  // Goes through the described enumerators, so a new type must also stand in BOOST_DESCRIBE_ENUM
  // to be found here. "Popup" gives UIType::Popup, "popup" gives None.
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<UIType>>([&](auto known) {
    if (text == known.name) type = known.value;
  });
  return type;
}

TopMenuState StateOf(const Json* json, TopMenuState state) {
  if (!json) return state;
  // Each list is looked up for itself: a row with only buttonTypes keeps the standard panels, and
  // a member that is no list counts as absent.
  const auto read = [&](const char* name, std::vector<int>& types) {
    if (const Json* list = json->Find(name); list && list->IsList()) engine::FromJson(*list, types);
  };
  read("resourcePanelTypes", state.resPanelTypes);
  read("buttonTypes", state.btnTypes);
  return state;
}

template <class T>
void AddRow(std::map<std::string, T, std::less<>>& table, const std::string& name, T row) {
  // emplace never overwrites, so the first row of a name is still in the table when the second
  // throws.
  if (!table.emplace(name, std::move(row)).second) throw std::runtime_error("'" + name + "' stands in the table twice");
}

}  // namespace

void SceneUITable::Read(std::string_view text, const TopMenuState& standard) {
  const Json json = Json::Parse(text);
  if (const Json* rows = json.Find("scenes"); rows && rows->IsList())
    for (const Json& row : rows->AsList()) {
      SceneData scene;
      ReadMember(row, "defaultUINames", scene.defaultUINames);
      AddRow(scenes, row.At("sceneName").AsText(), std::move(scene));
    }
  if (const Json* rows = json.Find("uis"); rows && rows->IsList())
    for (const Json& row : rows->AsList()) {
      UIData ui;
      std::string type;
      ReadMember(row, "uiName", ui.uiName);
      ReadMember(row, "type", type);
      ui.uiType = TypeOf(type);
      ReadMember(row, "assetBundleName", ui.assetBundleName);
      ReadMember(row, "assetName", ui.assetName);
      ReadMember(row, "isTopMenuOwn", ui.isTopMenuOwn);
      ReadMember(row, "bgm", ui.bgmKey);
      if (ui.isTopMenuOwn) ui.topMenuState = StateOf(row.Find("topMenuState"), standard);
      AddRow(uis, ui.uiName, ui);
    }
}

const UIData* SceneUITable::FindUI(std::string_view uiName) const {
  const auto found = uis.find(uiName);
  return found == uis.end() ? nullptr : &found->second;
}
