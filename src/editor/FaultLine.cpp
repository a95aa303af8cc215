/*
 * Fills the desk's last line from OpenLevel and hands its clicks to LevelActs. Show builds the
 * whole line anew, once at the start and again whenever OpenLevel reports a change, so nothing is
 * remembered here that could grow stale.
 */
#include "editor/FaultLine.h"

#include <fmt/format.h>

#include <algorithm>

#include "editor/LevelActs.h"
#include "editor/OpenLevel.h"
#include "engine/device/Device.h"
#include "engine/draw/Text.h"

// Whoever has changed several levels forgets one easily: their drafts stay on this machine.
static std::string OthersToSave(const std::vector<int>& stages) {
  // Stages count from zero but are shown from one: stages 0 to 6 give "Not saved yet: 1, 2, 3, 4,
  // 5 and 2 more". An empty list gives an empty text.
  constexpr std::size_t most = 5;
  std::string text;
  for (std::size_t i = 0; i < std::min(stages.size(), most); ++i)
    text += fmt::format("{}{}", i == 0 ? "Not saved yet: " : ", ", stages[i] + 1);
  return stages.size() > most ? text + fmt::format(" and {} more", stages.size() - most) : text;
}

void FaultLine::Started() {
  play->SetActive(engine::Device::Current().facts.androidLevel == 0);  // a phone has it on its strip
  OpenLevel::Current().changed.Add(Ref(this), &FaultLine::Show);
  Show();
}

void FaultLine::OnClickNumber() { LevelActs::Reopen().Forget(); }

void FaultLine::OnClickPlay() { LevelActs::Play(); }

void FaultLine::OnClickSave() { LevelActs::Save().Forget(); }

void FaultLine::Show() {
  const OpenLevel& level = OpenLevel::Current();
  std::string text = level.Trouble().empty() ? "" : "Not kept: " + level.Trouble();
  // Trouble stands first, then the faults; the first piece of text gets no dot before it.
  for (const LevelFault& fault : level.Faults()) text += (text.empty() ? "" : "  ·  ") + fault.text;
  const std::string set = level.DataSet() == "MASTER" ? "" : level.DataSet() + "  ";
  const std::string league = level.PlaceInLeague() > 0 ? fmt::format("  league {}", level.PlaceInLeague()) : "";
  number->SetText(fmt::format("{}{} / {}{}", set, level.Stage() + 1, level.Count(), league));
  words->SetText(text.empty() ? OthersToSave(level.OthersChanged()) : text);
  dot->SetActive(level.IsChanged());
  save->SetActive(level.IsChanged());
  // Follows trouble and faults alone: drafts of other levels are named without the sign.
  sign->SetActive(!text.empty());
}
