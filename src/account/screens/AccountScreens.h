#pragma once

// Makes the classes of this room known to templates.
void RegisterAccountScreens();
