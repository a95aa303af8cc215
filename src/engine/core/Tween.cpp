/*
 * Plays tweens and sequences from a shared store of records. Handles carry a record's address and
 * id; Tweens lists what plays, and Step turns clock time into elapsed time for Run, which shows a
 * plain tween or works through a sequence's line. A tween put into a sequence leaves the list and
 * is driven by the sequence alone. Callbacks may end tweens in the midst of this, so ids are
 * compared again after them, and ended records are kept until the outermost Stepping closes.
 */
#include "engine/core/Tween.h"

#include <algorithm>
#include <deque>

#include "engine/core/Way.h"
#include "engine/core/World.h"

namespace engine {

namespace {

using Numbers = std::array<float, 4>;
using Callback = std::function<void()>;

// The total of an endless tween. It is for comparing only: added to a start time, it would
// overflow.
constexpr Microseconds never = INT64_MAX;

// Catches what the callback throws, so the tween that called it carries on.
void Call(const Callback& callback) {
  if (!callback) return;
  try {
    callback();
  } catch (...) {
    LogCaught(std::source_location::current());
  }
}

// One thing on a sequence's time line.
struct Item {
  // A tween goes from Waiting to Running to Over, a call straight from Waiting to Over. `at`
  // counts from the start of one loop of the sequence.
  enum State : std::uint8_t { Waiting, Running, Over };
  Microseconds at;
  Tween::Record* tween;
  Callback call;
  State state = Waiting;
};

// What few tweens have.
struct Extras {
  TweenKey key;
  EaseShape shape;
  std::shared_ptr<const Curve> curve;
  int loops = 1;
  Loop loop = Loop::Restart;
  Callback onStart, onStep, onComplete, onKill;
  std::function<void(float)> set;
  std::optional<Way> way;
  std::optional<Punch> punch;
  std::optional<std::vector<Item>> line;  // of a sequence
  Microseconds played = 0;                // how far the line was run within the present loop
  Microseconds lastAt = 0;                // where the last appended thing begins
  int loopsDone = 0;
};

}  // namespace

struct Tween::Record {
  std::uint32_t id = 0;  // 0 once it is over
  Ref<Living> target;
  const AnyProperty* property = nullptr;
  Numbers start{}, end{};
  // `begin` is a time on the tween's own clock, any delay included; `length` is that of a single
  // loop.
  Microseconds begin = 0, length = 0;
  int place = -1;  // among those that play; -1 inside a sequence
  Ease ease = Ease::OutQuad;
  bool hasTarget = false, begun = false, startGiven = false, relative = false, unscaled = false;
  std::unique_ptr<Extras> extras;

  Extras& Extra() {
    if (!extras) extras = std::make_unique<Extras>();
    return *extras;
  }
  bool IsSequence() const { return extras && extras->line; }
  bool IsEndless() const { return extras && extras->loops < 0; }
  Microseconds Total() const { return !extras ? length : extras->loops < 0 ? never : length * extras->loops; }
  // hasTarget tells a target that is gone from one that was never given, as with sequences.
  bool LostItsTarget() const { return hasTarget && !target; }

  static Record& Begin(float seconds) {
    Record& record = World::Current().tweens.Start();
    record.length = std::max<Microseconds>(0, ToMicroseconds(seconds));
    return record;
  }
  static Record& Of(const Tween& playing) { return *playing.Find(); }
  Tween Handle() { return Tween(*this); }
};

namespace {

using Record = Tween::Record;

// Records never move and are used again; a handle compares ids, so an old one finds nothing.
std::deque<Record> records;
// A leaving record has id 0 but still its extras; a free one may be handed out again.
std::vector<Record*> freeRecords, leavingRecords;
std::uint32_t lastId = 0;
int steppingDepth = 0;
// Holds while a Complete without callbacks runs, also for the parts of a sequence.
bool callbacksOff = false;

void CallUnlessOff(const Callback& callback) {
  if (!callbacksOff) Call(callback);
}

// What a callback still uses must stay until the outermost operation ends.
struct Stepping {
  Stepping() { ++steppingDepth; }
  ~Stepping() {
    if (--steppingDepth > 0) return;
    for (std::size_t i = 0; i < leavingRecords.size(); ++i) {
      Record* record = leavingRecords[i];
      // Not earlier: the function that is running may itself be stored in these extras.
      record->extras.reset();
      freeRecords.push_back(record);
    }
    leavingRecords.clear();
  }
};

void Release(Record& record) {
  if (record.id == 0) return;
  // Makes all handles to the record stale at once and stops a second release. Callers must hold a
  // Stepping, whose end empties the leaving list.
  record.id = 0;
  leavingRecords.push_back(&record);
  if (record.IsSequence())
    for (const Item& item : *record.extras->line)
      if (item.tween) Release(*item.tween);
}

void ReadStart(Record& record) {
  record.begun = true;
  if (record.property) {
    // Read when the tween begins, not when it is made, so a delayed tween sets out from where its
    // target is by then.
    if (!record.startGiven) record.property->read(*record.target, record.start.data());
    // A start of 10 and a relative end of 5 give 15. This must happen once only, hence the checks
    // of `begun` before each call.
    if (record.relative)
      for (int i = 0; i < record.property->count; ++i) record.end[i] += record.start[i];
    if (record.extras && record.extras->way)
      record.extras->way->Begin({record.start[0], record.start[1], record.start[2]});
  }
  if (record.extras) CallUnlessOff(record.extras->onStart);
}

void Write(Record& record, float progress) {
  Numbers now = record.start;
  const int count = record.property ? record.property->count : 1;
  // Progress may lie outside 0 to 1, for instance when loops add up. From 2 to 6, a progress of
  // 0.25 gives 3 and one of 1.5 gives 8.
  for (int i = 0; i < count; ++i) now[i] += (record.end[i] - record.start[i]) * progress;
  if (record.property) return record.property->write(*record.target, now.data());
  // Not a callback in the sense of callbacksOff: a silent Complete still hands over the final
  // number. What it throws reaches Step or Complete, which log it and end the tween.
  if (record.extras && record.extras->set) record.extras->set(now[0]);
}

// Shows a plain tween as it is after `elapsed`.
void Show(Record& record, Microseconds elapsed) {
  if (!record.extras) {
    // A length of 0 counts as finished, which also avoids dividing by it.
    const float t = record.length > 0 ? static_cast<float>(elapsed) / static_cast<float>(record.length) : 1;
    return Write(record, t >= 1 ? 1 : Eased(record.ease, t));
  }
  const Extras& extras = *record.extras;
  std::int64_t turn = 0;
  float t = 1;
  if (record.length > 0) {
    turn = elapsed / record.length;
    t = static_cast<float>(elapsed % record.length) / static_cast<float>(record.length);
    // With three loops of 1 s, 2.5 s is turn 2 at 0.5. At 3 s the division gives turn 3 at 0,
    // which would show the start again, so the end is taken as turn 2 at 1.
    if (elapsed > 0 && elapsed == record.Total()) --turn, t = 1;
  }
  // Mirrored before easing, so the way back retraces the same curve.
  if (extras.loop == Loop::SwingBack && turn % 2 == 1) t = 1 - t;
  float progress = extras.curve ? extras.curve->At(t)
                                : Eased(record.ease, t, extras.shape, static_cast<float>(record.length) * 1e-6f);
  // From 0 to 10 on turn 2, an eased 0.5 becomes 2.5 and shows 25.
  if (extras.loop == Loop::AddUp) progress += static_cast<float>(turn);
  if (extras.way) {
    const Vec3 place = extras.way->At(progress);
    // Hands over three floats from x on, so a way needs a property of three numbers.
    record.property->write(*record.target, &place.x);
  } else {
    // A punch takes the plain time share; ease, curve and added turns do not touch it.
    Write(record, extras.punch ? extras.punch->At(t) : progress);
  }
  CallUnlessOff(extras.onStep);
}

void Run(Record& record, Microseconds elapsed);

// Runs everything on the line that falls due up to `now`, in order of time. A callback may end the sequence.
void RunLine(Record& sequence, Microseconds now) {
  const std::uint32_t id = sequence.id;
  std::vector<Item>& line = *sequence.extras->line;
  for (;;) {
    Item* next = nullptr;
    // One past `now`, so that what is due exactly now still counts. The strict comparison below
    // lets the item added first win a tie.
    Microseconds first = now + 1;
    // Searched anew after each event, since starting a tween makes its end the next thing that may
    // fall due. With a tween from 0 to 300 and a call at 400, a jump to 500 starts the tween, ends
    // it, then calls.
    for (Item& item : line) {
      Microseconds due = never;
      if (item.state == Item::Waiting) due = item.at;
      if (item.state == Item::Running && item.tween->Total() != never) due = item.at + item.tween->Total();
      if (due < first) next = &item, first = due;
    }
    if (!next) break;
    if (!next->tween) {
      next->state = Item::Over;
      CallUnlessOff(next->call);
    } else if (next->tween->LostItsTarget()) {
      next->state = Item::Over;
    } else if (next->state == Item::Waiting) {
      next->state = Item::Running;
      // In later loops the tween has already begun and keeps its first start values.
      if (!next->tween->begun) ReadStart(*next->tween);
    } else {
      next->state = Item::Over;
      Record& tween = *next->tween;
      Run(tween, tween.Total());
      if (sequence.id == id && tween.extras) CallUnlessOff(tween.extras->onComplete);
    }
    if (sequence.id != id) return;
  }
  // What ended above already shows its last state; this moves the rest, endless tweens included,
  // to the present time.
  for (Item& item : line)
    if (item.state == Item::Running && !item.tween->LostItsTarget()) {
      Run(*item.tween, now - item.at);
      if (sequence.id != id) return;
    }
}

void Rewind(Record& sequence) {
  sequence.extras->played = 0;
  for (Item& item : *sequence.extras->line) {
    // `begun` stays set, so the next loop plays from the same start values and onStart is not
    // called again.
    item.state = Item::Waiting;
    if (item.tween && item.tween->IsSequence()) {
      item.tween->extras->loopsDone = 0;
      Rewind(*item.tween);
    }
  }
}

// The way back: no callbacks, only places.
void ShowBackwards(Record& sequence, Microseconds at) {
  std::vector<Item>& line = *sequence.extras->line;
  // Last to first, so that where several tweens write the same property, the earliest has the
  // final word, as it must near the beginning.
  for (auto item = line.rbegin(); item != line.rend(); ++item) {
    if (!item->tween || item->tween->LostItsTarget() || !item->tween->begun) continue;
    // A tween from 200 to 500 shows its start at 100, its middle at 350 and its end at 900.
    const Microseconds inside = std::clamp<Microseconds>(at - item->at, 0, item->tween->Total());
    if (item->tween->IsSequence())
      ShowBackwards(*item->tween, inside);
    else
      Show(*item->tween, inside);
  }
}

void RunSequence(Record& sequence, Microseconds elapsed) {
  const std::uint32_t id = sequence.id;
  Extras& extras = *sequence.extras;
  // A long frame may pass several loops, and each is played to its end so that its calls are not
  // lost. With three loops of 1 s and 2.5 s elapsed, two are finished here and 0.5 s remains. The
  // last loop is left to the code below, and a length of 0 must stay out or an endless sequence
  // would never leave.
  while (sequence.length > 0 && elapsed >= sequence.length * (extras.loopsDone + 1) &&
         (extras.loops < 0 || extras.loopsDone + 1 < extras.loops)) {
    const bool backwards = extras.loop == Loop::SwingBack && extras.loopsDone % 2 == 1;
    backwards ? ShowBackwards(sequence, 0) : RunLine(sequence, sequence.length);
    if (sequence.id != id) return;
    ++extras.loopsDone;
    // When swinging, the line is reset only after the way back, so the next way forth makes its
    // calls again. Loop::AddUp acts like a restart here.
    if (extras.loop != Loop::SwingBack || backwards) Rewind(sequence);
  }
  const Microseconds inside = elapsed - sequence.length * extras.loopsDone;
  if (extras.loop == Loop::SwingBack && extras.loopsDone % 2 == 1)
    ShowBackwards(sequence, sequence.length - inside);
  else
    RunLine(sequence, inside);
  if (sequence.id == id) CallUnlessOff(extras.onStep);
}

void Run(Record& record, Microseconds elapsed) {
  if (record.IsSequence())
    RunSequence(record, elapsed);
  else
    Show(record, elapsed);
}

bool Matches(const Record& record, const TweenKey& key) {
  // A tween answers to its target as well as to the key given by Named. A key still at its first
  // alternative counts as none.
  if (const auto* object = std::get_if<Ref<Living>>(&key); object && record.hasTarget && record.target == *object)
    return true;
  return record.extras && record.extras->key.index() != 0 && record.extras->key == key;
}

Microseconds Now(const Record& record) {
  const Clock& clock = World::Current().clock;
  return record.unscaled ? clock.Unscaled() : clock.Game();
}

}  // namespace

// ---- the handle ----

Tween::Tween(Record& record) : record_(&record), id_(record.id) {}

// A released record has id 0 and a reused one a new id, so an old handle gets null and its methods
// do nothing.
Tween::Record* Tween::Find() const { return record_ && record_->id == id_ ? record_ : nullptr; }

Tween Tween::Eased(Ease ease) const {
  if (Record* record = Find()) record->ease = ease;
  return *this;
}

Tween Tween::Eased(Ease ease, EaseShape shape) const {
  if (Record* record = Find()) record->ease = ease, record->Extra().shape = shape;
  return *this;
}

Tween Tween::Eased(std::shared_ptr<const Curve> curve) const {
  if (Record* record = Find()) record->Extra().curve = std::move(curve);
  return *this;
}

Tween Tween::Delayed(float seconds) const {
  // Delays add up. Call this before the tween goes into a sequence, which reads the delay once, on
  // Insert.
  if (Record* record = Find()) record->begin += ToMicroseconds(seconds);
  return *this;
}

Tween Tween::Relative() const {
  if (Record* record = Find()) record->relative = true;
  return *this;
}

Tween Tween::From(std::initializer_list<float> start) const {
  Record* record = Find();
  if (!record) return *this;
  std::ranges::copy(start, record->start.begin());
  record->startGiven = true;
  // Shown at once, so the old value is not seen during a delay. At most four numbers fit.
  if (record->property && record->target) record->property->write(*record->target, record->start.data());
  return *this;
}

Tween Tween::Looped(int times, Loop loop) const {
  // A negative count means without end.
  if (Record* record = Find()) record->Extra().loops = times, record->extras->loop = loop;
  return *this;
}

Tween Tween::Unscaled() const {
  Record* record = Find();
  if (!record || record->unscaled) return *this;
  // Moves the remaining delay to the other clock: due at 12 s with the game clock at 10 s and the
  // unscaled one at 50 s, it becomes due at 52 s.
  const Microseconds delay = record->begin - Now(*record);
  record->unscaled = true;
  record->begin = Now(*record) + delay;
  return *this;
}

Tween Tween::Named(TweenKey key) const {
  if (Record* record = Find()) record->Extra().key = std::move(key);
  return *this;
}

Tween Tween::OnStart(std::function<void()> callback) const {
  if (Record* record = Find()) record->Extra().onStart = std::move(callback);
  return *this;
}

Tween Tween::OnStep(std::function<void()> callback) const {
  if (Record* record = Find()) record->Extra().onStep = std::move(callback);
  return *this;
}

Tween Tween::OnComplete(std::function<void()> callback) const {
  if (Record* record = Find()) record->Extra().onComplete = std::move(callback);
  return *this;
}

Tween Tween::OnKill(std::function<void()> callback) const {
  if (Record* record = Find()) record->Extra().onKill = std::move(callback);
  return *this;
}

bool Tween::IsPlaying() const {
  const Record* record = Find();
  return record && !record->LostItsTarget();
}

void Tween::Complete(bool callbacks) const {
  Record* record = Find();
  // Parts of a sequence are left to it. Since Take sets the place to -1, a callback that completes
  // or kills the same tween again also stops here.
  if (!record || record->place < 0) return;
  const Stepping stepping;
  World::Current().tweens.Take(*record);
  // Silence is inherited: a tween completed with callbacks inside a silent Complete stays silent.
  const bool before = std::exchange(callbacksOff, callbacksOff || !callbacks);
  try {
    // An endless tween has no final state, so it just stops where it is, without onComplete.
    if (!record->LostItsTarget() && !record->IsEndless()) {
      if (!record->begun) ReadStart(*record);
      Run(*record, record->Total());
      if (record->id == id_ && record->extras) CallUnlessOff(record->extras->onComplete);
    }
  } catch (...) {
    LogCaught(std::source_location::current());
  }
  callbacksOff = before;
  Release(*record);
}

void Tween::Kill() const {
  Record* record = Find();
  if (!record || record->place < 0) return;
  const Stepping stepping;
  World::Current().tweens.Take(*record);
  Release(*record);
  // The handle is already stale when onKill runs. The extras still exist only because of the
  // Stepping above.
  if (record->extras && !record->LostItsTarget()) Call(record->extras->onKill);
}

// ---- all that play ----

Tweens::Tweens() { playing_.reserve(256); }

Tweens::~Tweens() {
  const Stepping stepping;
  for (Tween::Record* record : playing_)
    if (record) Release(*record);
}

Tween::Record& Tweens::Start() {
  Tween::Record* record;
  if (freeRecords.empty()) {
    record = &records.emplace_back();
  } else {
    record = freeRecords.back();
    freeRecords.pop_back();
    *record = {};
  }
  record->id = ++lastId;
  record->begin = World::Current().clock.Game();
  record->place = static_cast<int>(playing_.size());
  playing_.push_back(record);
  return *record;
}

// Out of the list: it is over, or a sequence has it now.
void Tweens::Take(Tween::Record& record) {
  // Leaves a gap instead of erasing, so the places of the others and the loops now running over
  // the list stay valid. Step closes the gaps.
  playing_[static_cast<std::size_t>(record.place)] = nullptr;
  record.place = -1;
  anyLeft_ = true;
}

void Tweens::Step() {
  const Stepping stepping;
  const Clock& clock = World::Current().clock;
  const std::size_t due = playing_.size();  // those that begin meanwhile move from the next frame on
  for (std::size_t i = 0; i < due; ++i) {
    // Fetched by index, as a callback that starts a tween may make the list move in memory.
    Tween::Record* record = playing_[i];
    if (!record) continue;
    if (record->LostItsTarget()) {
      Take(*record);
      Release(*record);
      continue;
    }
    const Microseconds elapsed = (record->unscaled ? clock.Unscaled() : clock.Game()) - record->begin;
    // Still delayed.
    if (elapsed < 0) continue;
    const std::uint32_t id = record->id;
    try {
      if (!record->begun) ReadStart(*record);
      if (record->id != id) continue;
      const Microseconds total = record->Total();
      if (elapsed < total) {
        Run(*record, elapsed);
        continue;
      }
      // Out of the list before its last run, so that Kill or Complete from a callback cannot end
      // it a second time.
      Take(*record);
      Run(*record, total);
    } catch (...) {
      LogCaught(std::source_location::current());
      // A tween that throws is ended, or it would throw again each frame. It may have left the
      // list already, hence the check of its place.
      if (record->id == id && record->place >= 0) Take(*record);
    }
    if (record->id != id) continue;
    if (record->extras && !record->LostItsTarget()) Call(record->extras->onComplete);
    Release(*record);
  }
  if (!anyLeft_) return;
  anyLeft_ = false;
  std::erase(playing_, nullptr);
  // Closing the gaps moved the records, and Take relies on their places.
  for (std::size_t i = 0; i < playing_.size(); ++i) playing_[i]->place = static_cast<int>(i);
}

template <class Act>
int Tweens::ForEach(const TweenKey& key, Act act) {
  int count = 0;
  // The end is fixed beforehand, so tweens that callbacks start meanwhile are not touched. Parts
  // of a sequence are not in this list and cannot be matched one by one.
  for (std::size_t i = 0, end = playing_.size(); i < end; ++i)
    if (Tween::Record* record = playing_[i]; record && Matches(*record, key)) act(Tween(*record)), ++count;
  return count;
}

bool Tweens::IsPlaying(const TweenKey& key) const {
  return std::ranges::any_of(playing_, [&](const Tween::Record* record) {
    return record && !record->LostItsTarget() && Matches(*record, key);
  });
}

int Tweens::Complete(const TweenKey& key, bool callbacks) {
  const Stepping stepping;
  return ForEach(key, [&](Tween tween) { tween.Complete(callbacks); });
}

int Tweens::Kill(const TweenKey& key) {
  const Stepping stepping;
  return ForEach(key, [](Tween tween) { tween.Kill(); });
}

// ---- sequences ----

Sequence Sequence::Begin() {
  Record& record = World::Current().tweens.Start();
  // Still of length 0, so it must be filled before the next Step, which would otherwise finish it.
  record.Extra().line.emplace();
  return Sequence(record);
}

Sequence Sequence::Insert(float at, Tween tween) const {
  Record *record = Find(), *part = tween.Find();
  if (!record || !part || part->place < 0) return *this;
  World::Current().tweens.Take(*part);
  // A delay becomes part of the place on the line: inserted at 0.5 s with a delay of 0.2 s, the
  // tween begins at 0.7 s.
  const Microseconds delay = std::max<Microseconds>(0, part->begin - Now(*part));
  Extras& extras = *record->extras;
  // Without the delay, so that a joined tween counts from the same point and adds only its own.
  extras.lastAt = ToMicroseconds(at);
  extras.line->push_back({extras.lastAt + delay, part, nullptr});
  // An endless part counts with one loop, or the sequence would have no end of its own.
  record->length = std::max(record->length, extras.lastAt + delay + (part->IsEndless() ? part->length : part->Total()));
  return *this;
}

Sequence Sequence::Append(Tween tween) const {
  const Record* record = Find();
  return record ? Insert(static_cast<float>(record->length) * 1e-6f, tween) : *this;
}

Sequence Sequence::Join(Tween tween) const {
  const Record* record = Find();
  // After appending 1 s and then 2 s, a joined tween begins at 1 s, together with the second.
  return record ? Insert(static_cast<float>(record->extras->lastAt) * 1e-6f, tween) : *this;
}

Sequence Sequence::AppendPause(float seconds) const {
  if (Record* record = Find()) {
    // A tween joined after a pause therefore runs during it.
    record->extras->lastAt = record->length;
    record->length += ToMicroseconds(seconds);
  }
  return *this;
}

Sequence Sequence::InsertCall(float at, std::function<void()> callback) const {
  Record* record = Find();
  if (!record) return *this;
  const Microseconds when = ToMicroseconds(at);
  // lastAt stays, so a later Join still goes by the last tween or pause, not by this call.
  record->extras->line->push_back({when, nullptr, std::move(callback)});
  record->length = std::max(record->length, when);
  return *this;
}

Sequence Sequence::AppendCall(std::function<void()> callback) const {
  const Record* record = Find();
  return record ? InsertCall(static_cast<float>(record->length) * 1e-6f, std::move(callback)) : *this;
}

// ---- what moves ----

Tween TweenAny(Ref<Living> target, const AnyProperty& property, std::initializer_list<float> end, float seconds) {
  if (!target) throw MissingObject();
  Tween::Record& record = Tween::Record::Begin(seconds);
  record.target = target;
  record.hasTarget = true;
  // Only the address is kept, so the property must outlive the tween.
  record.property = &property;
  std::ranges::copy(end, record.end.begin());
  return record.Handle();
}

Tween CountTo(Ref<Living> owner, float from, float to, float seconds, std::function<void(float)> set) {
  if (!owner) throw MissingObject();
  Tween::Record& record = Tween::Record::Begin(seconds);
  // The owner is not written to; the count merely stops when it is gone.
  record.target = owner;
  record.hasTarget = true;
  record.start[0] = from;
  record.end[0] = to;
  record.Extra().set = std::move(set);
  return record.Handle();
}

Tween FollowPath(Ref<SceneObject> object, std::vector<Vec3> points, float seconds, PathKind kind) {
  // Without points the object moves to where it already is, so the tween still lasts its time and
  // makes its callbacks.
  const Vec3 to = points.empty() ? object->WorldPosition() : points.back();
  const Tween tween = MoveInWorldTo(object, to, seconds);
  if (!points.empty()) Tween::Record::Of(tween).Extra().way.emplace(std::move(points), kind);
  return tween;
}

Tween PunchScale(Ref<SceneObject> object, Vec3 punch, float seconds, int vibrato, float elasticity) {
  const Tween tween = ScaleTo(object, punch, seconds);
  Tween::Record& record = Tween::Record::Of(tween);
  // The end becomes scale plus punch, so the punch's value acts as a share of it: scale 1, punch
  // 0.2 and a value of 0.5 show 1.1.
  record.relative = true;
  record.Extra().punch = {vibrato, elasticity};
  return tween;
}

}  // namespace engine
