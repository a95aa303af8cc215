#pragma once

// The classes that templates name. The game itself has none of them.
void RegisterSpare();
