#pragma once

#include <string>
#include <vector>

#include "debug/TweakboardManager.h"

namespace engine {
class ToggleGroup;
}

// The panel itself. Over the game, which goes on behind it, stand tabs and what the chosen one shows; while it is open,
// taps and the back key are its own.
class TweakboardObject : public Component {
 public:
  void AddTweakboardView(const TweakboardView& view);
  void RemoveTweakboardView(const std::string& removeKey);

  bool IsOpen() const { return panel->IsActive(); }
  // Refused unless the player's profile may cheat at this moment.
  void Open();
  void Close();

 private:
  struct Tab {
    std::string removeKey;
    Ref<SceneObject> button, content;
  };

  void ChooseFirstTab();

  std::vector<Tab> tabs_;

  // Parts of the template.
  Ref<SceneObject> panel, viewParent;
  Ref<engine::ToggleGroup> toggleGroup;

  BOOST_DESCRIBE_CLASS(TweakboardObject, (), (Open, Close), (), (panel, viewParent, toggleGroup))
};
