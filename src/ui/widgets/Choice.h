#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

#include "engine/controls/Control.h"
#include "engine/draw/Text.h"
#include "foundation/Host.h"

class ChoiceList;

// One of several names. A tap opens them all as a list.
class Choice : public engine::Control {
 public:
  // The player chose another. Code that selects one needs no telling.
  Event<int> changed;

  int Selected() const { return selected; }
  // None for a number that has no name.
  void Select(int index);
  void SetOptions(std::vector<std::string> names);
  const std::vector<std::string>& Options() const { return options; }
  bool IsOpen() const;

  void TakeClick() override;
  void Enabled() override;
  void Disabled() override;

  // For templates; code uses Select and SetOptions.
  std::vector<std::string> options;
  int selected = -1;

 private:
  Ref<engine::Text> label;
  Ref<ChoiceList> list_;
  BOOST_DESCRIBE_CLASS(Choice, (engine::Control), (changed, options, selected), (), (label))
};
