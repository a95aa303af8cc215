#pragma once

// Tells the studio to where it sends push messages for this device: at the start, once a day.
void StartDeviceToken();
