#pragma once

#include <boost/describe.hpp>
#include <string>

#include "foundation/Host.h"

class TweakboardInputField;
namespace engine {
class Text;
class TextInput;
}  // namespace engine

// Composes the name under which a run's rows stand: its day, its number, what it is about and who began it.
class SheetNameHandler : public Component {
 public:
  const std::string& GetSheetName() const;

  // Counts the runs, also over restarts.
  static int JobNumber();
  static void SetJobNumber(int number);

  void Created() override;
  void Enabled() override;

 private:
  void OnEndEdit(std::string);
  void OnEndEditJobNumber(std::string number);
  void UpdateSheetName();

  // Parts of the template.
  Ref<engine::Text> sheetName;
  Ref<engine::TextInput> date, jobNumber;
  Ref<TweakboardInputField> customLabel, operatorName;

  BOOST_DESCRIBE_CLASS(SheetNameHandler, (), (), (), (sheetName, date, jobNumber, customLabel, operatorName))
};
