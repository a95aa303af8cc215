/*
 * Declares a tab whose texts are renewed by a routine that runs just as long as the tab is
 * enabled.
 */
#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

namespace engine {
class Text;
}

// The panel's tab on maintenance: how the servers stand, and the alert that players get to see.
class ServiceUnavailableCheatView : public Component {
 public:
  void Enabled() override { refreshing_ = CoRefresh(); }
  // Without this the endless loop would go on writing to a tab that is out of sight.
  void Disabled() override { refreshing_.Stop(); }

  void OnClickSetWithRetryAfter() { RefreshStatus(); }
  void OnClickSetWithoutRetryAfter() { RefreshStatus(); }
  void OnClickClear() { RefreshStatus(); }
  void OnClickToggleOnStart() { RefreshOnStart(); }
  void OnClickShowAlert();

 private:
  Routine CoRefresh();
  void RefreshStatus();
  void RefreshOnStart();

  Routine refreshing_;
  Ref<engine::Text> statusText, onStartStatusText;
  // Reflection finds only what is listed here, so a new handler or text has to be added too.
  BOOST_DESCRIBE_CLASS(ServiceUnavailableCheatView, (),
                       (OnClickSetWithRetryAfter, OnClickSetWithoutRetryAfter, OnClickClear, OnClickToggleOnStart,
                        OnClickShowAlert),
                       (), (statusText, onStartStatusText))
};
