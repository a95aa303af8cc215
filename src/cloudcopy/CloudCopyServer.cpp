/*
 * Puts the operations on the cloud copy into requests to one JSON service. Load and Register send
 * a JSON question, Update and Replace send the records as form fields, and each request names this
 * device. AlsoYes wraps the two requests that know a second word for success.
 */
#include "cloudcopy/CloudCopyServer.h"

#include "engine/data/Codecs.h"

namespace vantor {

static constexpr JsonService server{.section = "duplane"};

// Some requests know a second word for yes. Any other means that nothing was done.
template <class T>
static Task<Reply<T>> AlsoYes(std::string word, Task<Reply<T>> asked) {
  Reply<T> reply = co_await asked;
  // Only the error is cleared. The word stays in `result`, so a caller can still tell "firstSync"
  // from an ordinary copy. Errors that are no refusal pass unchanged.
  if (reply.IsRefusal() && reply->result == word) reply.error = ErrorCode::None;
  co_return reply;
}

Task<Reply<LoadDataResult>> CloudCopyServer::Load(Asker account, std::string stamp, int records) {
  const LoadDataIfNotEqualParam question{CopyNotes::DeviceId(), std::move(stamp), records};
  return AlsoYes("firstSync", server.Ask<LoadDataResult>("/LoadDataIfNotEqual", question, account));
}

Task<Reply<TSBSResponse>> CloudCopyServer::Register(Asker account) {
  return server.Ask<TSBSResponse>("/UpdateDeviceId", UpdateDeviceIdParam{CopyNotes::DeviceId()}, account);
}

// "&maps[userwalletdata]=…" for each record.
static std::string FormOf(const char* map, const CopyRecords& records) {
  // Each field begins with "&", so the result has to follow another field, here the device's. No
  // records give an empty text.
  std::string form;
  for (const auto& [key, text] : records) form += "&" + std::string(map) + "[" + key + "]=" + engine::FormEscape(text);
  return form;
}

Task<Reply<UpdateDataResult>> CloudCopyServer::Update(CopyRecords records) {
  // No account and no stamp go along here, unlike in Replace, and the records travel under "maps"
  // instead of "clientData".
  return server.AskWithForm<UpdateDataResult>("/UpdateData",
                                              "deviceId=" + CopyNotes::DeviceId() + FormOf("maps", records));
}

Task<Reply<UpdateDataResult>> CloudCopyServer::Replace(Asker account, std::string stamp, CopyRecords records) {
  const std::string form = "deviceId=" + CopyNotes::DeviceId() + "&lastUpdatedAt=" + engine::FormEscape(stamp) +
                           FormOf("clientData", records);
  return AlsoYes("No Need for Data Sync",
                 server.AskWithForm<UpdateDataResult>("/ReplaceDataIfNotEqual", form, account));
}

}  // namespace vantor
