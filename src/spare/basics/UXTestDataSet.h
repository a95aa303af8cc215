#pragma once

// Deals the player into one of two groups, "MASTER" or "UXA", half of all players each. He stays in it, and his profile
// names it.
void SetUXTestDataSet();
