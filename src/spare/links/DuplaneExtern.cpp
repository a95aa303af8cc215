/*
 * Offers the cloud copy as single static calls. Each task first checks its token and whether the
 * service is ready, then awaits one server call and reduces the reply to a bool or to the records.
 */
#include "spare/links/DuplaneExtern.h"

#include "cloudcopy/CloudCopyServer.h"

using vantor::CloudCopyServer;

// Whoever has no stamp is told everything.
static constexpr const char* noStamp = "NONE";

std::string DuplaneExtern::DeviceId() { return vantor::CopyNotes::DeviceId(); }

Task<bool> DuplaneExtern::SendMyDeviceIdToServerAsync(CancelToken token) {
  if (token.IsFired() || !IsReadyToRequest()) co_return false;
  co_return bool(co_await CloudCopyServer::Register({}));
}

Task<bool> DuplaneExtern::ReplaceDataIfNotEqualAsync(CopyRecords gameData, CancelToken token) {
  // Writing asks for readiness to sync, which is a different test from the one for registering and
  // downloading.
  if (token.IsFired() || !IsReadyToUpload()) co_return false;
  co_return bool(co_await CloudCopyServer::Replace({}, noStamp, std::move(gameData)));
}

Task<bool> DuplaneExtern::UpdateDataAsync(CopyRecords updatedData, CancelToken token) {
  if (token.IsFired() || !IsReadyToUpload()) co_return false;
  co_return bool(co_await CloudCopyServer::Update(std::move(updatedData)));
}

Task<std::optional<CopyRecords>> DuplaneExtern::DownloadServerGameDataAsync(std::string session, CancelToken token) {
  if (token.IsFired() || !IsReadyToRequest()) co_return std::nullopt;
  const auto reply = co_await CloudCopyServer::Load({.accessToken = std::move(session)}, noStamp, 0);
  // A reply can arrive and still report something other than success, so both are tested before
  // the records are handed on.
  co_return reply && reply->result == "success" ? std::optional(reply->serverData) : std::nullopt;
}
