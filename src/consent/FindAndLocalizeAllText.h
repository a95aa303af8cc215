#pragma once

#include <boost/describe.hpp>

#include "config/BaseLocalizationManager.h"

// The words of the consent windows. They follow the device's language, whatever language the game was left in.
class CustomLocalizationManager : public utility::BaseLocalizationManager {
 public:
  CustomLocalizationManager();
  // In English where the language has none.
  std::optional<std::string> TryGetWords(const std::string& key) const;
};

// Puts everything that stands below its object into the device's language. A text is known by its object's name; what a
// piece of the kit calls Title or Label, by the name of what it stands in.
class FindAndLocalizeAllText : public Component {
 public:
  void Enabled() override;

 private:
  BOOST_DESCRIBE_CLASS(FindAndLocalizeAllText, (), (), (), ())
};

// Opens the pages that explain what is asked.
class RichTextLinker : public Component {
 public:
  // TOS, PrivacyPolicy, Ads, TOS_KR or PrivacyPolicy_KR.
  void OnClickLink(std::string link);

 private:
  BOOST_DESCRIBE_CLASS(RichTextLinker, (), (OnClickLink), (), ())
};
