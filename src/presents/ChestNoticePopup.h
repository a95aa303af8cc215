/*
 * Declares the popup that explains a closed chest; the question's type decides which of its two
 * reward areas is visible.
 */
#pragma once

#include "presents/ChestQuestions.h"
#include "ui/screens/Question.h"

namespace engine {
class Text;
}

// A chest that still sleeps, and what opens it.
class ChestNoticePopup : public Screen<ChestNoticeQuestion> {
 private:
  void OnOpen(const ChestNoticeQuestion& question) override;

  Ref<SceneObject> starRewardArea, packageRewardArea;
  Ref<engine::Text> popupTitle, episodeChestContentText;
  // Stands inside the class because the description needs access to private members; the last list
  // is the one for these.
  BOOST_DESCRIBE_CLASS(ChestNoticePopup, (UIBase), (), (),
                       (starRewardArea, packageRewardArea, popupTitle, episodeChestContentText))
};
