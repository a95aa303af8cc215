// The copies of the players' games. A copy takes changes from one device alone, the last to register.

#include "cloudcopy/CloudCopyRecords.h"
#include "engine/data/Codecs.h"
#include "tools/town/Service.h"

namespace town {

namespace {

// One row of the copies table. While stamp is empty no upload has been taken yet, though device
// may already be set.
struct Copy {
  std::string account, stamp, device;
  std::map<std::string, std::string> records;
};

}  // namespace

// An account that has registered a device has no copy before its first upload: no stamp.
static Copy Find(Visit& visit, const std::string& account) {
  Copy copy{.account = account};
  const auto found = visit.database.Run("select stamp, device, records from copies where account = ?", {copy.account});
  if (found.empty()) return copy;
  copy.stamp = found[0][0];
  copy.device = found[0][1];
  copy.records = engine::FromJsonText<std::map<std::string, std::string>>(found[0][2]);
  return copy;
}
// Writes the whole row: account is the primary key, so the old row goes and nothing of it is
// merged. Callers therefore start from Find and change only what they mean to.
static void Keep(Visit& visit, const Copy& copy) {
  visit.database.Run("replace into copies values (?, ?, ?, ?)",
                     {copy.account, copy.stamp, copy.device, engine::ToJsonText(copy.records)});
}

static LoadDataResult Load(Visit& visit, const std::string& account, const LoadDataIfNotEqualParam& question) {
  const Copy copy = Find(visit, account);
  if (copy.stamp.empty()) return {{"firstSync", ""}};
  LoadDataResult answer{{"success", ""}, false, copy.stamp};
  // The records themselves are not compared, only stamp, device and their number. With the same
  // stamp and device, 12 keys against 12 records is equal and sends no data; 13 against 12 sends
  // all 12 records.
  answer.isEqual = question.lastUpdatedAt == copy.stamp && question.deviceId == copy.device &&
                   question.keyCounts == static_cast<int>(copy.records.size());
  if (!answer.isEqual) answer.serverData = copy.records;
  return answer;
}

static TSBSResponse Register(Visit& visit, const std::string& account, const UpdateDeviceIdParam& question) {
  // Read first, so that stamp and records outlive the rewrite of the row. From here on Update
  // refuses the device that was registered before.
  Copy copy = Find(visit, account);
  copy.device = question.deviceId;
  Keep(visit, copy);
  return {"success", ""};
}

// ---- uploads, as compressed forms ----

namespace {

struct Upload {
  std::string deviceId;
  std::map<std::string, std::string> records;
};

}  // namespace

// Unpacks the form and keeps the fields written as map[name]. With map "maps", the field
// "maps[gold]" has 10 letters: the name starts at 5 and is 10 - 4 - 2 = 4 long, "gold".
static Upload ReadUpload(const Visit& visit, std::string_view map) {
  Upload upload;
  for (const auto& [name, value] : ReadQuery(engine::Gunzip(visit.request.body).value())) {
    if (name == "deviceId") upload.deviceId = value;
    if (name.starts_with(std::string(map) + "[") && name.ends_with("]"))
      upload.records[name.substr(map.size() + 1, name.size() - map.size() - 2)] = value;
  }
  return upload;
}

// The last step of both uploads. A new stamp each time makes Load send the records to whoever
// still holds the old one.
static UpdateDataResult TakeNew(Visit& visit, Copy copy) {
  copy.stamp = engine::NewGuid();
  Keep(visit, copy);
  for (const auto& [name, text] : copy.records) visit.note += " " + name + "=" + text;
  return {{"success", ""}, copy.stamp};
}

static UpdateDataResult Replace(Visit& visit, const std::string& account) {
  Copy copy = Find(visit, account);
  Upload upload = ReadUpload(visit, "clientData");
  // The stamp must be there too: a first upload without records could otherwise equal the empty
  // copy and never get one.
  if (!copy.stamp.empty() && copy.records == upload.records && copy.device == upload.deviceId)
    return {{"No Need for Data Sync", ""}};
  copy.device = upload.deviceId;
  copy.records = std::move(upload.records);
  return TakeNew(visit, std::move(copy));
}

static UpdateDataResult Update(Visit& visit, const std::string& account) {
  Copy copy = Find(visit, account);
  Upload upload = ReadUpload(visit, "maps");
  if (copy.device != upload.deviceId) return {{"failure", "Unauthorized device"}};
  // Names that were not sent stay as they are: a=1, b=2 with an upload of b=3, c=4 becomes a=1,
  // b=3, c=4. Only Replace can drop a name.
  for (auto& [name, text] : upload.records) copy.records[name] = std::move(text);
  return TakeNew(visit, std::move(copy));
}

extern const Service cloud{
    .name = "cloud",
    .settings = {"duplane.url"},
    .rows = {{"POST", "/LoadDataIfNotEqual", AccountJson<Load>},
             {"POST", "/UpdateDeviceId", AccountJson<Register>},
             {"POST", "/ReplaceDataIfNotEqual", AccountJson<Replace>},
             {"POST", "/UpdateData", AccountJson<Update>}},
    .tables = {"create table if not exists copies (account primary key, stamp, device, records)"}};

}  // namespace town
