#pragma once

// Makes the classes of a level in play known to the templates. Once, before the first template is made.
void RegisterPuzzle();
