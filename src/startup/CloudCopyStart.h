#pragma once

// Tells the cloud copy what the player's game consists of, when it changes and when it can be changed. Before the
// account logs in.
void StartCloudCopy();
