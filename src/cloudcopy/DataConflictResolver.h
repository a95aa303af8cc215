#pragma once

#include <functional>

#include "cloudcopy/DataConverterBase.h"

// Asks the player which of two games to keep, where that is a question: not on a device that has nothing to lose, and
// not between two games that have come equally far.
class DataConflictResolver : public IDataConflictResolver {
 public:
  // `isQuiet` tells whether nobody is playing and nothing is open.
  explicit DataConflictResolver(std::function<bool()> isQuiet) : isQuiet_(std::move(isQuiet)) {}
  bool IsReadyToResolve() const override { return isQuiet_(); }
  // Both have come equally far.
  bool AreSame(const CopyRecords& one, const CopyRecords& other) const override;
  Task<ResolveDataConflictResult> Execute(CopyRecords client, CopyRecords server) override;

 private:
  const std::function<bool()> isQuiet_;
};
