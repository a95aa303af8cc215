#pragma once

#include <boost/describe.hpp>
#include <map>
#include <optional>
#include <string>

namespace vantor {

// A copy of the player's game as texts, by the names of their records.
using CopyRecords = std::map<std::string, std::string>;

// The server's copy of an account's game as this device last read or wrote it. What the game has now and did not have
// here was won since; what the server has and this has not was won elsewhere.
struct AgreedCopy {
  std::string account;
  std::string stamp = "NONE";
  CopyRecords records;
  std::map<std::string, int> uploads;  // by device: the number of the last upload that is in it

  // The player has put another game in its place. That bears a name of its own, so that no device takes the two for one
  // and joins them.
  void BeginAnew();
  // Empty for the account's first.
  std::string Name() const;
};
BOOST_DESCRIBE_STRUCT(AgreedCopy, (), (account, stamp, records, uploads))

// What outlives the program of it, enciphered: whoever could write here could give himself coins.
struct CopyNotes {
  static CopyNotes& Current();
  // After each change. It lasts with all else that this frame has changed.
  void Keep() const;

  AgreedCopy agreed;
  // What the copy becomes once the last upload has arrived; nothing once that is known.
  std::optional<AgreedCopy> sent;
  int uploads = 0;  // that this device has numbered
  // Nobody knows any more what both sides had in common. It is the account's own game all the same.
  bool isLost = false;
  void Forget();

  // What both sides last had in common, if the account has ever been met here. After an answer that was lost, the
  // upload's number in the server's copy tells whether it arrived.
  std::optional<AgreedCopy> AgreedWith(const AgreedCopy& theirs) const;

  // This installation's, made at its first use.
  static std::string DeviceId();
};
BOOST_DESCRIBE_STRUCT(CopyNotes, (), (agreed, sent, uploads, isLost))

}  // namespace vantor
