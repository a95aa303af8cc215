#pragma once

// The boards of those who race.
void RegisterRanking();
