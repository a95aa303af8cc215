#pragma once

#include <boost/describe.hpp>

#include "puzzle/control/HeuristicScriptable.h"
#include "ui/widgets/Form.h"

// How the automatic player plays: which levels, how fast, and what a tap is worth to it.
class HeuristicPage : public Component {
 public:
  void Started() override;

 private:
  void OnSave();
  void OnLoad();

  Ref<Form> settings;
  BOOST_DESCRIBE_CLASS(HeuristicPage, (), (), (), (settings, OnSave, OnLoad))
};
