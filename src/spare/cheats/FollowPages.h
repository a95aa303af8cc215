#pragma once

// From now on pages and popups of the spare wing offer developers what their classes have for them, as the game's
// screens do.
void FollowPages();
