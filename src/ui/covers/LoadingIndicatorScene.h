#pragma once

#include <boost/describe.hpp>
#include <string>

#include "ui/covers/CountedOverlay.h"

namespace engine {
class Text;
}

// Says over the whole screen what the game is busy with.
class LoadingIndicatorScene : public CountedOverlay<LoadingIndicatorScene> {
 public:
  static void ShowIndicator(const std::string& text = "Now Loading your latest progress");

 private:
  Ref<engine::Text> infoText;
  BOOST_DESCRIBE_CLASS(LoadingIndicatorScene, (), (), (), (infoText))
};
