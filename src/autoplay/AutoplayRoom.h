#pragma once

// From now on runs play on the play screen, and a developer there can let the game play by itself.
void StartAutoplay();
