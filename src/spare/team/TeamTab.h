#pragma once

#include <vector>

#include "foundation/TSNBehaviour.h"
#include "team/TeamRecords.h"

class TeamForm;
namespace engine {
class Image;
class Text;
}  // namespace engine

// The team in a single tab, for a game without pages: who has no team joins, searches or founds one, the others talk. A
// team costs nothing here.
class TeamTab : public TSNBehaviour {
 public:
  enum TabIndex : int { Join, Search, Create };

  void Enabled() override;
  void Disabled() override;

  void OnClickTab(int tab);
  void OnClickCreate();

 private:
  void Refresh();
  void OnChangeMyData(const User&, const Team&) { Refresh(); }
  void OnChangeDBConnection(bool) { Refresh(); }

  int current_ = Join;

  Ref<SceneObject> noConnection, lockUI, soloArea, groupArea, createButton;
  Ref<engine::Text> unLockText, createText;
  std::vector<Ref<engine::Image>> tabs;
  std::vector<Ref<SceneObject>> views;  // in the order of their tabs
  Ref<TeamForm> form;
  BOOST_DESCRIBE_CLASS(TeamTab, (), (OnClickTab, OnClickCreate), (),
                       (noConnection, lockUI, soloArea, groupArea, createButton, unLockText, createText, tabs, views,
                        form))
};
