#pragma once

#include <boost/describe.hpp>
#include <string>

#include "foundation/Host.h"

// Stands on a text field and says so when its letters cannot show something. The field refuses that from the player;
// what code has put there goes at the end of the editing. Templates bind the methods to the field's events.
class InputFieldChecker : public Component {
 public:
  void OnInputFieldValueChanged(const std::string& text);
  void OnInputFieldEndEdit(const std::string& text);
  void OnInputFieldRefuse(const std::string& letters) { OnInputFieldValueChanged(letters); }

 private:
  BOOST_DESCRIBE_CLASS(InputFieldChecker, (), (OnInputFieldValueChanged, OnInputFieldEndEdit, OnInputFieldRefuse), (),
                       ())
};
