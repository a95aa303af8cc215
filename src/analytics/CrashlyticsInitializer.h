#pragma once

#include <string>

// Lets the studio hear of what went wrong: warnings travel with the next crash report, errors are reports of their own.
// Where the law asks for consent, nothing leaves without it.
class CrashlyticsInitializer {
 public:
  static void InitCrashlytics();
};
