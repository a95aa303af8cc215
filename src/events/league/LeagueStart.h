#pragma once

// Before anybody plays: the lobby, reminders and reports learn how the champions league stands.
void StartLeague();
