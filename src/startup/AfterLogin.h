#pragma once

// What follows the account's login: the game that counts, the values that go with it, and letters from the studio.
void WatchLogin();
