/*
 * Keeps the player's small values twice: `data` as the game has them and `known` as the server has
 * them. Their difference is what is still to be sent. Save stores both and sends the difference,
 * Download takes the server's values and lays the unsent ones over them, and Upload replaces the
 * server's with all of ours. After a sync of the game, Follow picks one of the last two.
 */
#include "cloudcopy/CommonDBPrefs.h"

#include "account/AccountStart.h"
#include "account/JsonService.h"
#include "cloudcopy/CommonDBRecords.h"
#include "cloudcopy/DuplaneHelper.h"
#include "foundation/PlayerPrefs.h"
#include "net/ConfigManager.h"

static constexpr JsonService server{"commondb"};

namespace {

std::string NameOf(platform::Environment environment) {
  // Indexed by the enum's value, so the order has to match platform::Environment.
  static constexpr const char* names[]{"staging", "production", "dev"};
  return names[static_cast<std::size_t>(environment)];
}

// The order of the members matters, since they are initialised as declared: the environment names
// the two stores, and these fill `data` and `known`.
struct State {
  const std::string environment = NameOf(ConfigManager::TargetEnvironment());
  JsonPlayerPrefs<CommonDBData> storedData{"CommonDBPrefs_" + environment},
      storedKnown{"CommonDBPrefs_" + environment + ".known"};
  CommonDBData data = storedData.Get(), known = storedKnown.Get();

  void Keep() {
    storedData.Set(data);
    storedKnown.Set(known);
  }
};
State& Now() { return World::Current().Own<State>(); }

// What `from` has and `known` has not, or otherwise.
template <class Map>
Map Difference(const Map& from, const Map& known) {
  // With a=1 and b=2 against known a=1 and b=3, the result is b=2. A key that only `known` has is
  // not reported, so a removal would not be sent.
  Map difference;
  for (const auto& [key, value] : from)
    if (const auto same = known.find(key); same == known.end() || same->second != value) difference.emplace(key, value);
  return difference;
}
CommonDBData Unsent() {
  const auto& [data, known] = std::tie(Now().data, Now().known);
  return {Difference(data.intData, known.intData), Difference(data.floatData, known.floatData),
          Difference(data.stringData, known.stringData)};
}

void Lay(const CommonDBData& over, CommonDBData& data) {
  for (const auto& [key, value] : over.intData) data.intData[key] = value;
  for (const auto& [key, value] : over.floatData) data.floatData[key] = value;
  for (const auto& [key, value] : over.stringData) data.stringData[key] = value;
}

}  // namespace

static void Follow(SyncResult sync, ResolveDataConflictResult choice) {
  // NotAllowed uploads whatever the choice was. After Success, SelectClient uploads, Error does
  // nothing and any other choice downloads. Other outcomes of the sync do nothing.
  const bool isChosen = sync == SyncResult::Success && choice != ResolveDataConflictResult::Error;
  if (sync == SyncResult::NotAllowed || (isChosen && choice == ResolveDataConflictResult::SelectClient))
    CommonDBPrefs::Upload().Forget();
  else if (isChosen)
    CommonDBPrefs::Download().Forget();
}
void CommonDBPrefs::Start() { DuplaneHelper::OnCompleteDataSync().Add(Follow); }

CommonDBData& CommonDBPrefs::Data() { return Now().data; }
CommonDBData& CommonDBPrefs::Known() { return Now().known; }

void CommonDBPrefs::Save() {
  Now().Keep();
  Tell().Forget();
}

Task<> CommonDBPrefs::Tell() {
  co_await AccountStart::Over();
  // A copy, because values can change during the request. If 5 is sent and the game sets 6
  // meanwhile, `known` gets 5 and 6 still counts as unsent. After a failure `known` stays as it
  // was, so the next save tries again.
  const CommonDBData unsent = Unsent();
  if (unsent == CommonDBData()) co_return;
  if (!co_await server.Ask<CommonDBResponse>("/Update", CommonDBMaps(unsent))) co_return;
  Lay(unsent, Now().known);
  Now().Keep();
}

Task<> CommonDBPrefs::Download() {
  const Reply<CommonDBResponse> reply = co_await server.Ask<CommonDBResponse>("/Read");
  if (!reply || !reply->common) co_return;
  // Taken after the answer, to include what changed during the wait, and before `known` is
  // overwritten, which would lose the difference. With ours 5, known 3 and the server's 4, `data`
  // stays 5 and `known` becomes 4, so 5 is still to be sent.
  const CommonDBData unsent = Unsent();
  Now().data = Now().known = reply->common->Data();
  Lay(unsent, Now().data);
  Now().Keep();
}

Task<> CommonDBPrefs::Upload() {
  // What was sent is what becomes known; a value changed during the request remains unsent.
  const CommonDBData data = Now().data;
  if (!co_await server.Ask<CommonDBResponse>("/Replace", CommonDBMaps(data))) co_return;
  Now().known = data;
  Now().Keep();
}
