/*
 * Checks a field's text against what the font can show: a change brings a message, the end of
 * editing takes the unknown letters out.
 */
#include "ui/widgets/InputFieldChecker.h"

#include "engine/controls/TextInput.h"
#include "engine/draw/Text.h"
#include "ui/widgets/MessageSystem.h"

static std::string WithoutUnknown(const std::string& text) {
  std::string known;
  for (std::size_t from = 0, to; from < text.size(); from = to) {
    // Bytes 10xxxxxx continue a UTF-8 letter: "é" is C3 A9, and both stay together.
    to = from + 1;
    while (to < text.size() && (text[to] & 0xC0) == 0x80) ++to;  // the rest of a letter's bytes
    const std::string letter = text.substr(from, to - from);
    if (engine::Text::CanShow(letter)) known += letter;
  }
  return known;
}

void InputFieldChecker::OnInputFieldValueChanged(const std::string& text) {
  if (!engine::Text::CanShow(text)) MessageSystem::Instance()->ShowMessage("This character\nis not supported.");
}

void InputFieldChecker::OnInputFieldEndEdit(const std::string& text) {
  if (!engine::Text::CanShow(text)) Get<engine::TextInput>()->SetText(WithoutUnknown(text));
}
