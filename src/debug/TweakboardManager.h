#pragma once

#include <string>
#include <vector>

#include "foundation/Singleton.h"

class TweakboardObject;

// A tab of the developers' panel: the words on it, and the template of what it shows. A template in assets/tools, with
// a class of its own room, is all that a tab needs.
struct TweakboardView {
  std::string title, templateName;
  std::string removeKey = {};
};

// The door to the developers' panel. It is made as soon as the player's profile may cheat, which is asked whenever the
// user level is set, and it stays for the whole run.
class TweakboardManager : public Singleton<TweakboardManager> {
 public:
  void Start();

  // At any time. Tabs stand in the order in which they came.
  void AddTweakboardView(TweakboardView view);
  // All that were added with this key.
  void RemoveTweakboardView(const std::string& removeKey);

  // Whether the panel is open.
  bool IsActive() const;
  void OpenTweakboard();
  void CloseTweakboard();

 private:
  void CreateTweakboardObject();

  std::vector<TweakboardView> views_;
  Ref<TweakboardObject> object_;
};
