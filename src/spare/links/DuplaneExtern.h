#pragma once

#include <optional>

#include "cloudcopy/DuplaneHelper.h"

// The cloud copy for other modules, in texts by the names of records. What fails or is cancelled gives false or
// nothing.
class DuplaneExtern {
 public:
  static std::string DeviceId();
  static bool IsReadyToUpload() { return DuplaneHelper::IsReadyToSync(); }
  static bool IsReadyToRequest() { return VantorHelper::IsReady(); }

  static Task<bool> SendMyDeviceIdToServerAsync(CancelToken token = {});
  // The whole copy, and some records of it.
  static Task<bool> ReplaceDataIfNotEqualAsync(CopyRecords gameData, CancelToken token = {});
  static Task<bool> UpdateDataAsync(CopyRecords updatedData, CancelToken token = {});
  // Of the account that this access token belongs to.
  static Task<std::optional<CopyRecords>> DownloadServerGameDataAsync(std::string session, CancelToken token = {});

  static CopyRecords GetAllClientGameData() { return DuplaneHelper::GetAllClientData(); }
  // False when nothing was written.
  static bool ReplaceCurrentGameDataWithRequestedData(const CopyRecords& requestedData) {
    return IsReadyToUpload() && DuplaneHelper::SaveExternalDataToClient(requestedData);
  }
};
