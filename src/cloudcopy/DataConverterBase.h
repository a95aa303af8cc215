#pragma once

#include <optional>
#include <string>

#include "cloudcopy/AgreedCopy.h"
#include "foundation/Host.h"

namespace vantor {

// One record of the player's game that the cloud copy keeps, as a JSON text. The game brings one for each.
class DataConverterBase {
 public:
  virtual ~DataConverterBase() = default;
  virtual std::string Key() const = 0;
  virtual bool IsReadyToSync() const = 0;

  virtual std::string LoadFromClient() const = 0;
  // Writes it into the game, where it lasts with all else that this frame changes.
  virtual void SaveToClient(const std::string& record) = 0;

  // A text from outside as this game would have written it: without what it does not know and what cannot be. Nothing
  // if it is no such record.
  virtual std::optional<std::string> Read(const std::string& foreign) const = 0;
  // The player has chosen another game: this one makes room. What then comes finds all that the record holds as in a
  // new game, but for what was paid for on this device.
  virtual void MakeRoom() = 0;

  // What both sides have won since they agreed. Without an agreement two games meet, and the larger of each counts.
  virtual std::string Join(const std::string& theirs, const std::string& ours,
                           const std::optional<std::string>& agreed) const = 0;
};

enum class ResolveDataConflictResult : int {
  None,          // the player closed the question
  SelectClient,  // this device's game stays
  SelectServer,  // the account's comes
  Error,
  Both  // they count as the same, and nobody needs to choose
};

// Decides between two games that have never met; the game asks the player where it has to.
class IDataConflictResolver {
 public:
  using LivesLong = void;  // DuplaneHelper keeps it to the end
  virtual ~IDataConflictResolver() = default;
  // The game can be changed, and the player asked: no level is played, and nothing is open.
  virtual bool IsReadyToResolve() const = 0;
  // Nobody needs to choose between them.
  virtual bool AreSame(const CopyRecords& one, const CopyRecords& other) const = 0;
  virtual Task<ResolveDataConflictResult> Execute(CopyRecords client, CopyRecords server) = 0;
};

}  // namespace vantor
using vantor::CopyRecords;
using vantor::DataConverterBase;
using vantor::IDataConflictResolver;
using vantor::ResolveDataConflictResult;
