#pragma once

#include <boost/describe.hpp>
#include <string>

#include "foundation/Host.h"

namespace engine {
class Control;
class Text;
class TextInput;
}  // namespace engine

// The panel's tab that records how people play.
class PlayRecordView : public Component {
 public:
  void Created() override;
  void Enabled() override { UpdateUI(); }
  void Tick() override;

  void OnClickStartRecord();
  void OnClickStopRecord();

 private:
  void UpdateUI();

  std::string problem_;

  // Parts of the template.
  Ref<engine::TextInput> sheetName;
  Ref<engine::Control> startButton, stopButton;
  Ref<engine::Text> status;

  BOOST_DESCRIBE_CLASS(PlayRecordView, (), (OnClickStartRecord, OnClickStopRecord), (),
                       (sheetName, startButton, stopButton, status))
};
