#pragma once

#include "spare/updates/StoreUpdateChecker.h"

// Asks the studio's server once it has said something no more.
class TSNServerVersionSuggestionsGetter : public IVersionSuggestionsGetter {
 public:
  Task<VersionSuggestions> Get(float timeoutSeconds) override;

 private:
  VersionSuggestions cache_;
};
