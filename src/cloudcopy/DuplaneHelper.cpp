#include "cloudcopy/DuplaneHelper.h"

#include <algorithm>
#include <ranges>

#include "account/NetworkRecoveryHelper.h"
#include "account/VantorState.h"
#include "cloudcopy/CloudCopyServer.h"
#include "engine/data/EnumName.h"
#include "engine/data/Preferences.h"
#include "foundation/Flag.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"
#include "net/ConfigManager.h"

namespace vantor {

namespace {

// How a sync ended, and what was chosen where two games met.
struct Outcome {
  SyncResult sync = SyncResult::Fail;
  ResolveDataConflictResult choice = ResolveDataConflictResult::None;

  static Outcome Failure() { return {}; }
};

// Of this run of the program.
struct Run {
  std::vector<std::unique_ptr<DataConverterBase>> converters;
  std::unique_ptr<IDataConflictResolver> resolver;
  // The last sync has joined both sides, and every upload since has arrived. Otherwise one more could overwrite what
  // others have won, or hide that an earlier one was lost.
  bool isInStep = false;
  // How often the game has slept, and had slept when the copy was last read. Another device may have changed it since.
  int sleeps = 0, sleepsAtLook = 0;
  bool isChanged = false, isUploading = false, isSending = false;
  int syncs = 0;
  bool isSyncing = false;   // the newest has not ended yet
  bool isHeldBack = false;  // it waits until the game can be changed
  bool hasAskedPlayer = false;
  bool isLeftInPeace = false;  // he closed a sync's question: it comes again with the next start
  Event<SyncResult, ResolveDataConflictResult> onCompleteDataSync;
  Event<> onGameChanged;
};
Run& Current() { return World::Current().Own<Run>(); }

constexpr const char* alwaysKey = "DUPLANE_USE_ALWAYS_SYNC";

}  // namespace

// ---- the game's records ----

static CopyRecords Gather() {
  CopyRecords records;
  for (const auto& converter : Current().converters) records[converter->Key()] = converter->LoadFromClient();
  return records;
}

static constexpr const char* uploadsName = "uploads";

// The record as it travels: with the numbers of all devices' uploads behind it.
static std::string WithUploads(const std::string& record, const std::map<std::string, int>& uploads) {
  engine::Json json = engine::Json::Parse(record);
  json[uploadsName] = engine::ToJson(uploads);
  return json.Text();
}
static std::map<std::string, int> UploadsIn(const std::string& record) try {
  std::map<std::string, int> uploads;
  const engine::Json json = engine::Json::Parse(record);
  if (const engine::Json* stored = json.IsObject() ? json.Find(uploadsName) : nullptr)
    engine::FromJson(*stored, uploads, {.skipBad = true});
  return uploads;
} catch (const engine::JsonError&) {
  return {};
}

// What this game can make use of.
static AgreedCopy Read(const std::string& account, const LoadDataResult& reply) {
  AgreedCopy copy{.account = account, .stamp = reply.lastUpdatedAt};
  for (const auto& converter : Current().converters) {
    const auto stored = reply.serverData.find(converter->Key());
    if (stored == reply.serverData.end()) continue;
    if (auto record = converter->Read(stored->second)) copy.records[converter->Key()] = std::move(*record);
    if (converter == Current().converters.front()) copy.uploads = UploadsIn(stored->second);
  }
  return copy;
}

// Writes what the copy brings into the game. One that the player has chosen comes as it is, and what was here is gone.
enum class Basis { Agreed, Theirs, Larger };
static void Join(const AgreedCopy& theirs, Basis basis, const AgreedCopy& agreed = {}) {
  std::vector<std::pair<DataConverterBase*, std::string>> changes;
  for (const auto& converter : Current().converters) {
    const auto record = theirs.records.find(converter->Key());
    if (record == theirs.records.end()) continue;
    if (basis == Basis::Theirs) converter->MakeRoom();
    const std::string ours = converter->LoadFromClient();
    std::optional<std::string> common;
    if (const auto known = agreed.records.find(converter->Key()); known != agreed.records.end()) common = known->second;
    std::string joined = converter->Join(record->second, ours, common);
    if (joined != ours) changes.emplace_back(converter.get(), std::move(joined));
  }
  // The first one's comes last: it takes back from the joined wallet what was paid twice.
  for (const auto& [converter, record] : std::views::reverse(changes)) converter->SaveToClient(record);
  if (basis == Basis::Theirs || !changes.empty()) Current().onGameChanged();
}

// The same, and both sides agree from now on. All of it changes in one frame.
static void Take(const AgreedCopy& theirs, Basis basis, const AgreedCopy& agreed = {}) {
  Join(theirs, basis, agreed);
  CopyNotes& notes = CopyNotes::Current();
  notes.agreed = theirs;
  notes.isLost = false;
  notes.sent.reset();
  notes.Keep();
}

// ---- uploads ----

enum class Upload { Update, Replace };

// The one way in which anything is sent. `known` is the server's copy as it is now. Number and records are stored
// before they leave, so that a lost answer costs nothing.
static RaisingTask<ErrorCode> Send(Upload kind, AgreedCopy known, CopyRecords records, Asker account = {}) {
  Run& run = Current();
  const Flag sending(run.isSending);
  CopyNotes& notes = CopyNotes::Current();
  AgreedCopy next = known;
  for (const auto& [key, text] : records) next.records[key] = text;
  int& number = next.uploads[CopyNotes::DeviceId()];
  number = notes.uploads = std::max(notes.uploads, number) + 1;
  notes.sent = next;
  notes.Keep();
  co_await NextFrame();

  const std::string carrier = run.converters.front()->Key();
  records[carrier] = WithUploads(next.records.at(carrier), next.uploads);
  const Reply<UpdateDataResult> reply =
      co_await (kind == Upload::Update ? CloudCopyServer::Update(std::move(records))
                                       : CloudCopyServer::Replace(account, known.stamp, std::move(records)));
  TSNLogger::Log("Duplane :: upload " + std::to_string(notes.uploads) + ": " + engine::NameOf(reply.error) + " " +
                 reply.reason);
  if (reply) {
    if (!reply->lastUpdatedAt.empty()) next.stamp = reply->lastUpdatedAt;
    notes.agreed = std::move(next);
    notes.isLost = false;
  }
  if (!reply.IsSilence()) notes.sent.reset();
  notes.Keep();
  co_return reply.error;
}

// The player has chosen this device's game in place of the account's.
static RaisingTask<ErrorCode> SendInPlaceOf(AgreedCopy theirs, Asker account = {}) {
  theirs.BeginAnew();
  co_return co_await Send(Upload::Replace, std::move(theirs), Gather(), std::move(account));
}

static Task<> UploadChanges() {
  Run& run = Current();
  const Flag uploading(run.isUploading);
  while (run.isInStep && run.isChanged) {
    run.isChanged = false;
    co_await NextFrame();  // what belongs together has changed by then
    if (run.isSyncing) co_await Unhurried(Until([&run] { return !run.isSyncing; }));
    if (!run.isInStep) break;
    const AgreedCopy& agreed = CopyNotes::Current().agreed;
    CopyRecords changes = Gather();
    std::erase_if(changes, [&](const auto& record) {
      const auto known = agreed.records.find(record.first);
      return known != agreed.records.end() && known->second == record.second;
    });
    if (!changes.empty() && co_await Send(Upload::Update, agreed, std::move(changes)) != ErrorCode::None)
      run.isInStep = false;
  }
}

void DuplaneHelper::UploadClientData() try {
  Run& run = Current();
  run.isChanged = true;
  if (run.isInStep && !run.isUploading) UploadChanges().Forget();
}
FAILS_WITH()

// ---- syncs ----

static SyncResult ResultOf(ErrorCode error) {
  if (error == ErrorCode::None) return SyncResult::Success;
  return error == ErrorCode::ServiceUnavailable ? SyncResult::ServiceUnavailable : SyncResult::Fail;
}

static int RecordCount() { return static_cast<int>(Current().converters.size()); }

bool DuplaneHelper::IsReadyToSync() {
  const auto& converters = Current().converters;
  return VantorHelper::IsReady() && !converters.empty() &&
         std::ranges::all_of(converters, [](const auto& converter) { return converter->IsReadyToSync(); });
}

// The copy as it is once this device is registered: another one may have written until then.
static RaisingTask<Reply<LoadDataResult>> Register(Asker account, Reply<LoadDataResult> before) {
  if (const auto registered = co_await CloudCopyServer::Register(account); !registered)
    co_return Reply<LoadDataResult>{registered.error, registered.reason};
  Reply<LoadDataResult> now = co_await CloudCopyServer::Load(account, before->lastUpdatedAt, RecordCount());
  co_return now && now->isEqual ? std::move(before) : std::move(now);
}

// Without an agreement the player may have to choose. Nothing changes until then. Where another device of his has put
// another game in place of the one that both had, he has chosen before, unless he has won something here since.
// Nobody else chooses for him.
static RaisingTask<ResolveDataConflictResult> Choose(AgreedCopy theirs, bool isOwnerHere) {
  Run& run = Current();
  if (!run.resolver || theirs.records.size() != run.converters.size()) co_return ResolveDataConflictResult::Error;
  const AgreedCopy& left = CopyNotes::Current().agreed;
  const bool haveMet = left.account == theirs.account && left.records.size() == theirs.records.size();
  if (haveMet && run.resolver->AreSame(Gather(), left.records)) co_return ResolveDataConflictResult::SelectServer;
  if (!isOwnerHere) co_return ResolveDataConflictResult::None;
  const ResolveDataConflictResult choice = co_await run.resolver->Execute(Gather(), theirs.records);
  // The account's game may also come unasked.
  run.hasAskedPlayer |= choice == ResolveDataConflictResult::None || choice == ResolveDataConflictResult::SelectClient;
  co_return choice;
}

// The newest sync counts. An older one, which may still wait for the player, ends without a word.
class Turn {
 public:
  Turn() : number_(++Current().syncs) { Current().isSyncing = true; }
  ~Turn() {
    if (!IsOver()) Current().isSyncing = false;
  }
  Turn(const Turn&) = delete;

  bool IsOver() const { return number_ != Current().syncs; }
  // Until the game can be changed. Whoever waits for the sync has made sure of that.
  RaisingTask<bool> Begin(bool isPlayerWaiting) const {
    Run& run = Current();
    const Flag heldBack(run.isHeldBack);
    if (!isPlayerWaiting)
      co_await Unhurried(
          Until([this, &run] { return IsOver() || (run.resolver && run.resolver->IsReadyToResolve()); }));
    co_return !IsOver();
  }

  using LivesLong = void;  // the sync awaits its own turn

 private:
  const int number_;
};

static RaisingTask<Outcome> Meet(const Turn& turn, AgreedCopy theirs) {
  using Choice = ResolveDataConflictResult;
  if (const auto agreed = CopyNotes::Current().AgreedWith(theirs)) {
    Take(theirs, Basis::Agreed, *agreed);
    co_return Outcome{SyncResult::Success};
  }
  const Choice choice =
      CopyNotes::Current().isLost ? Choice::Both : co_await Choose(theirs, VantorHelper::IsSocialLoggedIn());
  if (turn.IsOver()) co_return Outcome{};
  if (choice == Choice::Both || choice == Choice::SelectServer) {
    Take(theirs, choice == Choice::Both ? Basis::Larger : Basis::Theirs);
    co_return Outcome{SyncResult::Success, choice};
  }
  if (choice == Choice::None) co_return Outcome{SyncResult::Closed, choice};
  if (choice != Choice::SelectClient) co_return Outcome{SyncResult::Fail, choice};
  co_return Outcome{ResultOf(co_await SendInPlaceOf(std::move(theirs))), choice};
}

// The copy as it is now, at a moment when the game can be changed. When nothing is heard of it, uploads go on as
// before. No answer is waited for that went astray while the game slept.
static RaisingTask<Reply<LoadDataResult>> Look(const Turn& turn, Asker me, std::string stamp, bool isPlayerWaiting) {
  const Run& run = Current();
  const int sleeps = run.sleeps;
  Task<Reply<LoadDataResult>> asked = CloudCopyServer::Load(me, std::move(stamp), RecordCount());
  co_await Unhurried(Until([&] { return asked.IsDone() || sleeps != run.sleeps; }));
  if (!asked.IsDone()) co_return Reply<LoadDataResult>::Failure();
  Reply<LoadDataResult> reply = co_await asked;
  if (!reply || turn.IsOver()) co_return reply;
  Current().isInStep = false;
  if (reply->isEqual || reply->result == "firstSync") co_return reply;
  reply = co_await Register(me, std::move(reply));
  if (reply) co_await turn.Begin(isPlayerWaiting);
  co_return reply;
}

static RaisingTask<Outcome> Sync(bool isPlayerWaiting) {
  const Turn turn;
  Run& run = Current();
  if (!co_await UntilOrTimeout([] { return DuplaneHelper::IsReadyToSync() && !Current().isSending; }, 15))
    co_return Outcome{};
  const Asker me{*VantorHelper::UserId(), VantorHelper::AccessToken()};
  const AgreedCopy& agreed = CopyNotes::Current().agreed;
  const std::string stamp = agreed.account == me.userId ? agreed.stamp : AgreedCopy{}.stamp;
  Reply<LoadDataResult> reply;
  int sleeps = 0;
  do {
    sleeps = run.sleeps;
    reply = co_await Look(turn, me, stamp, isPlayerWaiting);
    if (turn.IsOver()) co_return Outcome{};
  } while (sleeps != run.sleeps);
  if (!reply) co_return Outcome{ResultOf(reply.error)};
  run.sleepsAtLook = sleeps;

  Outcome outcome{SyncResult::Success};
  if (reply->result == "firstSync")
    outcome.sync = ResultOf(co_await Send(Upload::Replace, {.account = me.userId}, Gather()));
  else if (!reply->isEqual)
    outcome = co_await Meet(turn, Read(me.userId, reply.record));
  if (turn.IsOver()) co_return Outcome{};
  run.isInStep = outcome.sync == SyncResult::Success;
  run.isLeftInPeace = outcome.sync == SyncResult::Closed;
  DuplaneHelper::UploadClientData();
  co_return outcome;
}

static Task<SyncResult> SyncAndTell(bool isPlayerWaiting, LoginResult login) {
  Outcome outcome;
  if (!DuplaneHelper::IsAllowedDataSync())
    outcome.sync = SyncResult::NotAllowed;
  else if (IsSuccess(login))
    outcome = co_await Sync(isPlayerWaiting);
  else if (login == LoginResult::ServiceUnavailable)
    outcome.sync = SyncResult::ServiceUnavailable;
  if (outcome.sync == SyncResult::Success) engine::Preferences::SetInt(alwaysKey, 1);
  TSNLogger::Log("Duplane :: Sync end : " + engine::NameOf(outcome.sync));
  DuplaneHelper::OnCompleteDataSync()(outcome.sync, outcome.choice);
  co_return outcome.sync;
}

Task<SyncResult> DuplaneHelper::SyncWithInitLoginResult(LoginResult result, LoginBridge::TYPE) {
  return SyncAndTell(false, result);
}
Task<SyncResult> DuplaneHelper::SyncWithSocialLoginResult(LoginResult result, LoginBridge::TYPE) {
  return SyncAndTell(true, result);
}

Task<> DuplaneHelper::CatchUp() {
  const Run& run = Current();
  if (run.isInStep && run.sleeps == run.sleepsAtLook) co_return UploadClientData();
  if (run.isSyncing || run.isLeftInPeace || !IsAllowedDataSync()) co_return;
  if (!co_await NetworkRecoveryHelper::EnsureVantorReadyAsync() || run.isSyncing) co_return;
  co_await SyncAndTell(false, LoginResult::Success);
}

Task<> DuplaneHelper::LookAgain() {
  ++Current().sleeps;
  return CatchUp();
}

bool DuplaneHelper::IsUnderWay() {
  return IsAllowedDataSync() && (!VantorHelper::IsInitFinished() || Current().isSyncing);
}

bool DuplaneHelper::IsHeldBack() { return Current().isHeldBack; }

bool DuplaneHelper::IsAllowedDataSync() {
  if (engine::Preferences::GetInt(alwaysKey) != 0 || VantorHelper::IsSocialLoggedIn()) return true;
  const auto settings = ConfigManager::GetConfig<engine::Json>("duplane");
  const engine::Json* isForAll = settings ? settings->Find("useAnonymousSync") : nullptr;
  return isForAll && isForAll->AsBool();
}

// ---- two accounts ----

// The account that this device leaves belongs to somebody who will look for all that he has won here, unless he has put
// another game in its place elsewhere. If the game slept meanwhile and looks again, that may have to wait for this very
// sign-in, and the upload waits for it: so he tries once more.
static RaisingTask<bool> BringUpToDate() {
  const Run& run = Current();
  const Outcome outcome = co_await Sync(true);
  co_await Unhurried(Until([&run] { return !run.isUploading || run.isSyncing; }));
  if (outcome.sync == SyncResult::Closed) co_return CopyNotes::Current().agreed.account == VantorHelper::UserId();
  if (outcome.sync != SyncResult::Success) co_return false;
  co_return run.isInStep && !run.isSyncing;
}

Task<ResolveDuplicateLoginResult> DuplaneHelper::ResolveDuplicateLogin(AccountMeeting meeting) {
  using Result = ResolveDuplicateLoginResult;
  using Choice = ResolveDataConflictResult;
  const Asker& other = meeting.other;
  if (meeting.isAnothers && !co_await BringUpToDate()) co_return Result::Error;
  const Turn turn;
  Current().isInStep = false;
  co_await Unhurried(Until([] { return !Current().isSending; }));
  Reply<LoadDataResult> reply = co_await CloudCopyServer::Load(other, AgreedCopy{}.stamp, RecordCount());
  if (!reply || turn.IsOver()) co_return Result::Error;
  if (reply->result == "firstSync") {
    if (!meeting.isAnothers) co_return Result::SelectClient;
    meeting.adopt();  // the next sync brings it a copy
    co_return Result::SelectServer;
  }
  if (!co_await turn.Begin(meeting.isPlayerWaiting)) co_return Result::Error;

  const Choice choice = co_await Choose(Read(other.userId, reply.record), true);
  if (choice == Choice::None) co_return Result::Closed;
  if (choice == Choice::Error) co_return Result::Error;
  if (choice == Choice::SelectClient && !meeting.isAnothers) co_return Result::SelectClient;
  reply = co_await Register(other, std::move(reply));
  if (!reply || turn.IsOver()) co_return Result::Error;
  AgreedCopy theirs = Read(other.userId, reply.record);
  if (choice == Choice::SelectClient) {
    if (co_await SendInPlaceOf(std::move(theirs), other) != ErrorCode::None) co_return Result::Error;
    meeting.adopt();
    co_return Result::SelectServer;
  }
  meeting.adopt();
  // Games that count as the same go on in the other account, where the player's other devices are.
  const bool isOwnAsWell = choice == Choice::Both && !meeting.isAnothers;
  Take(theirs, isOwnAsWell ? Basis::Larger : Basis::Theirs);
  co_return Result::SelectServer;
}

// ---- the game as a copy ----

CopyRecords DuplaneHelper::GetAllClientData() { return Gather(); }

bool DuplaneHelper::SaveExternalDataToClient(const CopyRecords& records) {
  const AgreedCopy copy = Read("", {.serverData = records});
  if (copy.records.empty()) return false;
  Join(copy, Basis::Theirs);
  OnCompleteDataSync()(SyncResult::Success, ResolveDataConflictResult::SelectServer);
  return true;
}

// ---- what the game brings, and whom it concerns ----

void DuplaneHelper::AddDataConverter(std::unique_ptr<DataConverterBase> converter) {
  Current().converters.push_back(std::move(converter));
}
void DuplaneHelper::SetDataConflictResolver(std::unique_ptr<IDataConflictResolver> resolver) {
  Current().resolver = std::move(resolver);
  VantorState::Current().chooseGame = ResolveDuplicateLogin;
}
bool DuplaneHelper::HasAskedPlayer() { return Current().hasAskedPlayer; }
Event<SyncResult, ResolveDataConflictResult>& DuplaneHelper::OnCompleteDataSync() {
  return Current().onCompleteDataSync;
}
Event<>& DuplaneHelper::OnGameChanged() { return Current().onGameChanged; }

}  // namespace vantor
