#pragma once

// One level after the other: what the scene "Play" does until the play screen and the lobby stand.
void RegisterPlayScene();
