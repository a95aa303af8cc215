#pragma once

#include <boost/describe.hpp>
#include <string>

#include "foundation/Host.h"

// Stands on a text field and keeps out what its letters cannot show: it warns while the player writes and removes it at
// the end. Templates bind both methods to the field's events.
class InputFieldChecker : public Component {
 public:
  void OnInputFieldValueChanged(const std::string& text);
  void OnInputFieldEndEdit(const std::string& text);

 private:
  BOOST_DESCRIBE_CLASS(InputFieldChecker, (), (OnInputFieldValueChanged, OnInputFieldEndEdit), (), ())
};
