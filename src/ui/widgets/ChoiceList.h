#pragma once

#include <boost/describe.hpp>
#include <functional>
#include <string>
#include <vector>

#include "engine/controls/ScrollView.h"
#include "foundation/Host.h"

// Names in front of everything else, beside the field that offers them. It goes with a choice, a press elsewhere or the
// back key. Until then keys mean nothing to others.
class ChoiceList : public Component {
 public:
  static Ref<ChoiceList> Open(const SceneObject& field, const std::vector<std::string>& names, int selected,
                              std::function<void(int)> chosen);
  void Close();

  void Created() override;

 private:
  void Listen();
  void Fill(const std::vector<std::string>& names, int selected);
  void StandBeside(const SceneObject& field, int selected);

  std::function<void(int)> chosen_;
  Ref<SceneObject> panel, row;  // the pattern of all rows
  Ref<engine::ScrollView> names;
  BOOST_DESCRIBE_CLASS(ChoiceList, (), (Close), (), (panel, row, names))
};
