#pragma once

#include <memory>
#include <string>
#include <vector>

#include "debug/CheatManager.h"

namespace engine {
class Text;
}

// Calls what developers bind to keys, and shows a sheet with all of them. Some keys are the game's own; the others come
// and go with the objects that offer them.
class HotKeyView : public Component {
 public:
  // Once; it stays for the whole run.
  static void Initialize();

  void Show();
  void Hide();

  void Created() override;
  void Tick() override;

 private:
  using Binding = std::shared_ptr<const CheatInfo>;

  std::vector<Binding> Bindings() const;
  void CheckTriggers();
  void RunPending();

  std::vector<Binding> globals_;
  // What was pressed. Whoever leaves meanwhile is not called any more.
  std::vector<std::weak_ptr<const CheatInfo>> pending_;  // until this key goes up
  engine::Key pressedTriggerKey_ = engine::Key::None;
  std::weak_ptr<const CheatInfo> continuous_;

  // Parts of the template.
  Ref<SceneObject> curtain;
  Ref<engine::Text> globalHotkeyText, localHotkeyText;

  BOOST_DESCRIBE_CLASS(HotKeyView, (), (Hide), (), (curtain, globalHotkeyText, localHotkeyText))
};
