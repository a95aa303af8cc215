#pragma once

#include <boost/describe.hpp>

#include "ui/covers/CountedOverlay.h"

// The spinner over everything while a server or a shop is asked. It takes the touches and the back key.
class LoadingIndicator : public CountedOverlay<LoadingIndicator> {
 public:
  // `resetShowCount` forgets shows that nobody took back.
  static void ShowIndicator(bool resetShowCount = false);

  void Enabled() override;
  void Disabled() override;

 private:
  BOOST_DESCRIBE_CLASS(LoadingIndicator, (), (), (), ())
};
