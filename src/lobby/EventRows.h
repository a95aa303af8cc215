#pragma once

#include <span>
#include <string>

#include "engine/data/Date.h"
#include "foundation/Host.h"

struct EventWords {
  std::string title, description;
};

// An event as the events page tells of it.
struct EventRow {
  const char* name;  // in the template, and for those who count presses
  EventWords words;
  const char* screen;
  bool (*isRunning)();
  bool (*isRewardable)();  // the player can take something now
  Task<> (*open)();

  // ---- what only some have ----

  EventWords (*wordsOfToday)() = nullptr;
  bool (*isAfterReward)() = nullptr;  // all was taken
  engine::Date (*end)() = nullptr;    // UTC; the row counts down
  std::string (*season)() = nullptr;  // for those who count presses; else what the event's sign tells them
};

// In the order in which they stand on the page.
std::span<const EventRow> EventRows();
