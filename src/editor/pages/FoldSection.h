#pragma once

#include <boost/describe.hpp>
#include <string>

#include "engine/draw/Text.h"
#include "foundation/Host.h"

// A part of a page that is folded until somebody wants it.
class FoldSection : public Component {
 public:
  Event<> opened;

  void OnFold();
  void Started() override { Show(); }

 private:
  void Show();

  std::string name;
  Ref<SceneObject> content, arrow;
  Ref<engine::Text> label;
  BOOST_DESCRIBE_CLASS(FoldSection, (), (OnFold, opened), (), (name, content, arrow, label))
};
