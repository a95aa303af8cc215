#pragma once

#include "foundation/Host.h"

namespace engine {
class Text;
}

// Tells a place among others: the first three are medals, as large as the text may be, and no place is "-".
class PlaceText : public Component {
 public:
  // From 1 on. Places behind `last` are told as "1000+"; 0 tells them all.
  void Show(int place, int last = 0);

  void Created() override;

 private:
  float letters_ = 0;  // their size

  Ref<engine::Text> words;
  BOOST_DESCRIBE_CLASS(PlaceText, (), (), (), (words))
};
