#pragma once

// What the automatic player and people play, written into spreadsheets, with two tabs of the developers' panel.

// Makes the classes known that its templates name.
void RegisterSheets();
// Before the first scene.
void StartSheets();
