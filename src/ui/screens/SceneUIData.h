#pragma once

#include <boost/describe.hpp>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "ui/screens/TopMenuBase.h"

// What a screen does to those below it: a popup dims them, a cover hides them once it has arrived.
enum class UIType : int { None, Cover, Overlay, Popup };
BOOST_DESCRIBE_ENUM(UIType, None, Cover, Overlay, Popup)

struct SceneData {
  std::vector<std::string> defaultUINames;  // opened with the scene, in this order
};

struct UIData {
  std::string uiName;
  UIType uiType = UIType::None;
  std::string assetBundleName;  // a screen that names one cannot be loaded
  std::string assetName;
  bool isTopMenuOwn = false;
  TopMenuState topMenuState;
  std::string bgmKey;
};

// The table of all scenes and screens.
struct SceneUITable {
  std::map<std::string, SceneData, std::less<>> scenes;
  std::map<std::string, UIData, std::less<>> uis;

  // Screens that own the top menu and say nothing of it show `standard`. Throws with the place of what is wrong; rows
  // before it stay.
  void Read(std::string_view json, const TopMenuState& standard);
  const UIData* FindUI(std::string_view uiName) const;
};
