#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "foundation/Host.h"

namespace utility {

// Lies over the whole screen and keeps every touch away from it: unseen, or as a dimmed curtain with words and a
// spinner. It stays through scene changes.
class IndicatorWithMessage : public Component {
 public:
  Ref<engine::Image> curtain;
  Ref<engine::Text> message;
  Ref<SceneObject> indicator;

  // A copy of its template. Throws when there is none.
  static Ref<IndicatorWithMessage> Make();

  void ShowInternal(bool enableCurtain, const std::string& text, bool enableIndicator);
  void HideInternal();
  void SetInternalText(const std::string& text);

  // The same for the copy that all share.
  static void Initialize();
  static void Show(bool enableCurtain, const std::string& text, bool enableIndicator);
  static void Hide();
  static void SetText(const std::string& text);

  void Created() override;
  void Enabled() override;

 private:
  static Ref<IndicatorWithMessage> Shared();
};
BOOST_DESCRIBE_STRUCT(IndicatorWithMessage, (), (curtain, message, indicator))

}  // namespace utility
