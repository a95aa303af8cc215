#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

namespace engine {
class Text;
class TextInput;
}  // namespace engine

// From now on the game's screens show what only developers see: facts, settings, and below a popup the buttons that it
// offers. The screens know nothing of it.
void PutToolsOnScreens();

// In the lobby: whose levels are played, and what kind of buyer the player is.
class LobbyTools : public Component {
 public:
  void Enabled() override { refreshing_ = CoRefresh(); }
  void Disabled() override { refreshing_.Stop(); }

 private:
  Routine CoRefresh();

  Routine refreshing_;
  Ref<engine::Text> facts;
  BOOST_DESCRIBE_CLASS(LobbyTools, (), (), (), (facts))
};

// Among the settings: the server's time, and the database of the tests that counts from the next start on.
class SettingTools : public Component {
 public:
  void Created() override;
  void Enabled() override;
  void Tick() override;

 private:
  void OnEditEndTeamDBRootRefPath(std::string path);

  Ref<engine::Text> serverTime;
  Ref<engine::TextInput> teamDBRootRefPath;
  BOOST_DESCRIBE_CLASS(SettingTools, (), (), (), (serverTime, teamDBRootRefPath))
};
