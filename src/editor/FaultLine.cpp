#include "editor/FaultLine.h"

#include <fmt/format.h>

#include "editor/LevelActs.h"
#include "editor/OpenLevel.h"
#include "engine/draw/Text.h"

void FaultLine::Started() {
  OpenLevel::Current().changed.Add(Ref(this), &FaultLine::Show);
  Show();
}

void FaultLine::OnClickNumber() { LevelActs::Reopen().Forget(); }

void FaultLine::OnClickSave() { LevelActs::Save().Forget(); }

void FaultLine::Show() {
  const OpenLevel& level = OpenLevel::Current();
  std::string text = level.Trouble().empty() ? "" : "Not kept: " + level.Trouble();
  for (const LevelFault& fault : level.Faults()) text += (text.empty() ? "" : "  ·  ") + fault.text;
  const std::string set = level.DataSet() == "MASTER" ? "" : level.DataSet() + "  ";
  number->SetText(fmt::format("{}{} / {}", set, level.Stage() + 1, level.Count()));
  words->SetText(text);
  dot->SetActive(level.IsChanged());
  save->SetActive(level.IsChanged());
  sign->SetActive(!text.empty());
}
