#pragma once

// Before anybody plays: events and reminders learn of the champions league what its manager knows.
void StartLeague();
