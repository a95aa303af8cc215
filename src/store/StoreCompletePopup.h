#pragma once

#include "store/OfferQuestions.h"
#include "ui/screens/Question.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// Says how a purchase ended. It grants nothing.
class StoreCompletePopup : public Screen<StoreCompleteQuestion> {
 private:
  void OnOpen(const StoreCompleteQuestion& question) override;

  Ref<engine::Image> picture;
  Ref<engine::Text> title, description;
  BOOST_DESCRIBE_CLASS(StoreCompletePopup, (UIBase), (), (), (picture, title, description))
};
