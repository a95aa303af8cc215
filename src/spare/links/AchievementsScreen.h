#pragma once

// Opens the store's own list of achievements. Who is not signed in there is asked to do so first.
void ShowAchievements();
