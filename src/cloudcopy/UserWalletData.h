/*
 * Turns the wallet into a flat list of item names and counts, loads such a list back, and joins
 * two of them.
 */
#pragma once

#include "cloudcopy/DataConverterBase.h"

// What the player owns, as the cloud copy keeps it: ["heart",5,"lumicoin",1200].
class UserWalletDataConverter : public DataConverterBase {
 public:
  // Does more than construct: if the wallet has begun anew, the notes in CopyNotes are forgotten.
  UserWalletDataConverter();
  std::string Key() const override { return "userwalletdata"; }
  bool IsReadyToSync() const override { return true; }
  std::string LoadFromClient() const override;
  void SaveToClient(const std::string& record) override;
  std::optional<std::string> Read(const std::string& foreign) const override;
  void MakeRoom() override;
  std::string Join(const std::string& theirs, const std::string& ours,
                   const std::optional<std::string>& agreed) const override;
};
