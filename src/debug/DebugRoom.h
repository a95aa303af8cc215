#pragma once

// The developers' panel, its cheats and hot keys, in the order of a program's start.

// Makes the classes known that its templates name.
void RegisterDebug();
// From now on the panel comes once the profile may cheat.
void StartDebug();
