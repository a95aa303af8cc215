#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/controls/Input.h"
#include "foundation/Singleton.h"

// A key that calls something, and those that are held with it.
struct HotKey {
  engine::Key key = engine::Key::None;
  std::vector<engine::Key> subKeys = {};
  bool isContinuous = false;  // in every frame while it is held
};

// What a class offers to developers, one row of its table: a button of the panel, and a key if it has one.
template <class T>
struct Cheat {
  std::string buttonName;
  std::function<void(T&)> call;
  HotKey hotKey = {};
};

// The same of one object, or of nobody: then it is always offered.
struct CheatInfo {
  std::string buttonName;
  std::function<void()> call;
  HotKey hotKey = {};
  Ref<Component> caller = {};

  bool HasCaller() const { return caller.Id() != 0; }
  // Not so while its object is out of sight.
  bool IsCurrent() const { return !HasCaller() || (caller && caller->IsActive()); }
};

// Knows what developers can do just now: what is always offered, then what those objects offer that are current, such
// as the open screens. The panel's buttons and the hot keys both come from here.
class CheatManager : public Singleton<CheatManager> {
 public:
  // Something was added or removed.
  Event<> changed;

  // Before objects of the class are added. Several rooms may have something for it, and a class that derives from it
  // offers the same.
  //   CheatManager::Instance().Offer<IngameMain>({{"Next level", &IngameMain::OnEditClear}});
  template <std::derived_from<Component> T>
  void Offer(std::vector<Cheat<T>> table) {
    tables_.push_back([table = std::move(table)](Component& caller, Infos& infos) {
      T* object = dynamic_cast<T*>(&caller);
      if (!object) return;
      for (const Cheat<T>& cheat : table)
        infos.push_back(std::make_shared<CheatInfo>(CheatInfo{
            cheat.buttonName, [object = Ref<T>(object), call = cheat.call] { call(*object); }, cheat.hotKey, object}));
    });
  }
  void OfferAlways(std::vector<CheatInfo> table);

  // Added twice, an object still counts once. It leaves by itself when it is destroyed.
  void AddCheatButtons(Component& caller);
  void RemoveCheatButtons(Component& caller);
  // From now on the screens come and go by themselves.
  void FollowScreens();

  using Infos = std::vector<std::shared_ptr<const CheatInfo>>;
  // In the order in which they were added, without those of objects that are out of sight. A holder of a weak pointer
  // learns whether it still counts.
  Infos GetCheatInfos() const;

 private:
  std::vector<std::function<void(Component& caller, Infos& infos)>> tables_;
  Infos infos_;
};
