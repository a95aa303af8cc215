#pragma once

// Before the first scene, and before the platform's own module joins: from now on events find their ways.
void StartAnalytics();
