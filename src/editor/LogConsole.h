#pragma once

#include <boost/describe.hpp>
#include <deque>
#include <memory>
#include <mutex>
#include <string>

#include "engine/core/Log.h"
#include "foundation/Host.h"

// The program's last lines, over the board. It opens by itself at an error.
class LogConsole : public Component {
 public:
  // The one of the desk, or nothing.
  static Ref<LogConsole> Current() { return World::Current().FindFirst<LogConsole>(true); }

  bool opensAtErrors = true;
  Event<> opened;  // what covers it makes way

  void Open() {
    panel->SetActive(true);
    opened();
  }
  void OnClickClose() { panel->SetActive(false); }
  bool IsOpen() const { return panel->IsActive(); }

  void Created() override;
  void Destroyed() override;
  void Tick() override;

 private:
  struct Line {
    engine::LogKind kind;
    std::string text;
  };
  void Add(const Line& line);

  // Lines come from any thread.
  struct Arrived {
    std::mutex mutex;
    std::deque<Line> lines;
  };
  std::shared_ptr<Arrived> arrived_ = std::make_shared<Arrived>();
  int listener_ = 0;

  // Parts of the template.
  Ref<SceneObject> panel, row, list;
  BOOST_DESCRIBE_CLASS(LogConsole, (), (opensAtErrors, OnClickClose), (), (panel, row, list))
};
