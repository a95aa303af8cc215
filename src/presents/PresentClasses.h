#pragma once

// Makes this room's classes known to the templates. Once, before the first template is made.
void RegisterPresentScreens();
