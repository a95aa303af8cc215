/*
 * Turns a record, read as JSON, into a flat list of places and gives each a line on screen.
 * Refresh drives it: it reads the record, collects the places in table order, matches them with
 * the lines of the last round and arranges them. An edit goes the other way: a line's event finds
 * its place, the JSON is changed along that place's path and written back, and another Refresh
 * shows the result. Places point at rows of the table, so the table must stay as it is while they
 * are in use.
 */
#include "ui/widgets/Form.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/Templates.h"

using engine::Json;

namespace {

constexpr std::size_t shortLabel = 12;  // letters that leave room for a second row beside this one

bool IsNumber(const std::string& step) { return step.find_first_not_of("0123456789") == std::string::npos; }

// "missionInfo." for the second element of that list.
std::string NameOf(const FormPath& path) {
  std::string name;
  for (const std::string& step : path)
    if (!IsNumber(step)) name += step + ".";
  return name;
}

FormPath Below(FormPath path, std::string step) {
  path.push_back(std::move(step));
  return path;
}

// Follows the first `steps` steps, so one less than the path's length gives what holds the value.
// A list element must exist, as at() throws beyond the end; Edit lengthens a short list before it
// asks for one.
Json& At(Json& record, const FormPath& path, std::size_t steps) {
  Json* value = &record;
  for (std::size_t i = 0; i < steps; ++i)
    value = value->IsList() ? &value->AsList().at(std::stoul(path[i])) : &(*value)[path[i]];
  return *value;
}

}  // namespace

// The record asked is the one that directly holds the row's member, not the outermost.
Form::Condition Form::Is(std::string member, int value) {
  return [=](const Json& record) { return record.At(member).AsInteger() == value; };
}
Form::Condition Form::Both(Condition one, Condition other) {
  return [=](const Json& record) { return one(record) && other(record); };
}
Form::Condition Form::Either(Condition one, Condition other) {
  return [=](const Json& record) { return one(record) || other(record); };
}

void Form::Begin(std::unique_ptr<FormRecord> record, Table table) {
  // Old rows die with the old table. A null row matches no new place, so GiveLines hands these
  // lines out afresh, with the new names.
  for (Place& place : places_) place.row = nullptr;  // it was another table's
  record_ = std::move(record);
  table_ = std::move(table);
  Refresh();
}

// Refresh does nothing while the form is inactive, so what it missed is made up here.
void Form::Enabled() { Refresh(); }

// Filters outermost members alone; those within are sorted out in CollectMembers. A hidden member
// is absent from the JSON, so writing leaves it as it was, and a condition cannot ask for it. A
// row whose condition fails is still read.
Json Form::Read() {
  return record_->Read([this](std::string_view member) {
    bool isWanted = true;
    for (const auto& [name, row] : table_) {
      if (name == member) return !row.hidden;
      if (name == "*") isWanted = !row.hidden;
    }
    return isWanted;
  });
}

void Form::Tick() {
  if (!record_) return;
  if (record_->HasChanged()) Refresh();
  if (Object().GetRect().Size().x != width_) Arrange();
}

void Form::Refresh() {
  if (!record_ || !IsActive()) return;
  // The old places stay alive until the end: their lines are needed again, and a caller's Place
  // may be one of them.
  std::vector<Place> before = std::exchange(places_, {});
  CollectMembers(Read(), {});
  GiveLines(std::move(before));
  Arrange();
}

// ---- what is to be seen ----

void Form::CollectMembers(const Json& record, const FormPath& path) {
  // Static, because places keep its address after this call.
  static const Row plain;
  const std::string around = NameOf(path);
  std::vector<std::string_view> named;
  bool showsOthers = true;
  for (const auto& [name, row] : table_) {
    // Takes the rows directly at this level. Within "missionInfo.", "missionInfo.blockLife"
    // passes, while "mapMove" and a deeper "missionInfo.a.b" do not.
    if (!name.starts_with(around) || name.find('.', around.size()) != std::string::npos) continue;
    const std::string member = name.substr(around.size());
    if (member == "*") showsOthers = !row.hidden;
    // Noted even when hidden or ruled out by its condition, or the loop below would show it as an
    // unnamed member.
    named.push_back(std::string_view(name).substr(around.size()));
    const Json* value = record.Find(member);
    if (value && !row.hidden && (!row.when || row.when(record))) Collect(*value, Below(path, member), row);
  }
  for (const auto& [name, value] : record.AsObject())
    if (showsOthers && std::ranges::find(named, name) == named.end()) Collect(value, Below(path, name), plain);
}

void Form::Collect(const Json& value, const FormPath& path, const Row& row) {
  const std::string label = row.label.empty() ? path.back() : row.label;
  if (value.IsList()) return CollectList(value, path, row);
  if (value.IsObject()) {
    // The heading comes before its members, since the order of places is the order on screen.
    AddPlace("FormGroup", path, row, label, {});
    if (IsOpen(path, row)) CollectMembers(value, path);
    return;
  }
  // The first that fits wins: names go before a slider, and both before the value's own type.
  const char* piece = !row.names.empty() ? "FormChoice"
                      : row.slider       ? "FormSlider"
                      : value.IsBool()   ? "FormSwitch"
                      : value.IsText()   ? "FormText"
                                         : "FormNumber";
  AddPlace(piece, path, row, label, value);
}

void Form::CollectList(const Json& list, const FormPath& path, const Row& row) {
  const std::string label = row.label.empty() ? path.back() : row.label;
  const std::size_t length = list.AsList().size();
  AddPlace(row.parts.empty() ? "FormList" : "FormGroup", path, row, label, static_cast<int>(length));
  if (!IsOpen(path, row)) return;
  // A list with parts shows them all, even beyond its length: with three parts and one element,
  // the second and third show 0 until an edit creates them.
  for (std::size_t i = 0; i < std::max(length, row.parts.size()); ++i) {
    const FormPath place = Below(path, std::to_string(i));
    const Json value = i < length ? list.At(i) : Json(0);
    std::string name = row.entry.empty() ? "{}" : row.entry;
    if (i < row.parts.size()) name = row.parts[i];
    // Counted from one: "Spawn {}" for element 0 becomes "Spawn 1".
    if (const std::size_t number = name.find("{}"); number != std::string::npos)
      name.replace(number, 2, std::to_string(i + 1));
    AddPlace(value.IsObject() ? "FormEntry" : value.IsText() ? "FormText" : "FormNumber", place, row, name, value);
    if (value.IsObject()) CollectMembers(value, place);
  }
}

void Form::AddPlace(const char* piece, const FormPath& path, const Row& row, std::string label, Json value) {
  places_.push_back({path, &row, piece, std::move(label), std::move(value)});
}

bool Form::IsOpen(const FormPath& path, const Row& row) const {
  const auto touched = folds_.find(path);
  return touched == folds_.end() ? row.isOpen : touched->second;
}

// ---- what shows it ----

// Rows keep their lines, so that one in use stays where the player is. What is free shows the others.
void Form::GiveLines(std::vector<Place> before) {
  for (Place& place : places_) {
    // The row is compared too, because a member that stands twice in the table has two places with
    // one path.
    const auto same = std::ranges::find_if(before, [&](const Place& old) {
      return old.line && old.path == place.path && old.row == place.row && old.piece == place.piece;
    });
    if (same != before.end()) place.line = std::exchange(same->line, {});
  }
  for (const Place& old : before) {
    if (!old.line) continue;
    old.line->Object().SetActive(false);  // before another row has it: what was typed there goes with its own
    spare_.emplace_back(old.piece, old.line);
  }
  for (Place& place : places_) {
    const Row& row = *place.row;
    if (!place.line) {
      place.line = MakeLine(place.piece);
      if (!row.names.empty()) place.line->SetNames(row.names);
    }
    // As a string_view it is compared by its letters; two plain pointers would be compared by
    // address.
    const bool isList = std::string_view(place.piece) == "FormList";
    // A list's line edits its length, so the row's bounds are left to the elements. Adding 0.
    // makes a double, which the braces demand.
    place.line->SetBounds(isList ? FormBounds{0, row.longest + 0.} : row.slider ? row.slider() : row.bounds);
    place.line->Say(place.label);
    place.line->Show(place.value);
  }
}

Ref<FormLine> Form::MakeLine(const char* piece) {
  const auto free = std::ranges::find(spare_, piece, &std::pair<const char*, Ref<FormLine>>::first);
  if (free != spare_.end()) {
    const Ref<FormLine> line = free->second;
    spare_.erase(free);
    line->Object().SetActive(true);
    return line;
  }
  const Ref<FormLine> line = engine::Templates::Make(piece, &Object())->Get<FormLine>();
  // Bound once, when the line is made, though it may serve many places later. So the place is
  // looked up at each event, and an edit from a line that has none by then is dropped.
  line->edited.Add(Ref(this), std::function<void(const Json&)>([=, this](const Json& value) {
                     if (const Place* place = PlaceOf(line)) Edit(*place, value);
                   }));
  line->folded.Add(Ref(this), std::function<void()>([=, this] { Fold(*PlaceOf(line)); }));
  line->added.Add(Ref(this), std::function<void()>([=, this] { Lengthen(*PlaceOf(line)); }));
  line->removed.Add(Ref(this), std::function<void()>([=, this] { Remove(PlaceOf(line)->path); }));
  return line;
}

// Short rows stand two in a line.
void Form::Arrange() {
  constexpr float gap = 8;  // as in the template
  width_ = Object().GetRect().Size().x;
  for (std::size_t i = 0; i < places_.size(); ++i) {
    const Place& place = places_[i];
    const std::string_view piece = place.piece;
    const bool isShort = (piece == "FormNumber" || piece == "FormSwitch") && place.label.size() <= shortLabel;
    SceneObject& line = place.line->Object();
    // Rounded down, so that two and the gap fit: a width of 301 gives 146 each, 300 with the gap.
    line.GetRect().SetWidth(isShort ? std::floor((width_ - gap) / 2) : width_);
    if (line.SiblingIndex() != static_cast<int>(i)) line.SetSiblingIndex(static_cast<int>(i));
    if (piece == "FormGroup" || piece == "FormList") place.line->SetFolded(!IsOpen(place.path, *place.row));
  }
}

// ---- what the player changes ----

const Form::Place* Form::PlaceOf(const Ref<FormLine>& line) const {
  // The pointer holds until the next Refresh replaces the places.
  const auto found = std::ranges::find(places_, line, &Place::line);
  return found == places_.end() ? nullptr : &*found;
}

// The place may belong to the list that Refresh replaces, so nothing may use it after that call.
void Form::Edit(const Place& place, const Json& value) {
  if (std::string_view(place.piece) == "FormList") {
    record_->SetLength(place.path, static_cast<std::size_t>(value.AsInteger()));
    return Refresh();
  }
  Json record = Read();
  Json& holder = At(record, place.path, place.path.size() - 1);
  const Json before = holder;
  if (holder.IsList()) {
    const std::size_t index = std::stoul(place.path.back());
    // Elements up to the edited one are filled with 0: [5] edited at index 2 becomes [5, 0, 0]
    // first.
    if (holder.AsList().size() <= index) holder.AsList().resize(index + 1, Json(0));
  }
  At(record, place.path, place.path.size()) = value;
  if (holder.IsObject()) ClearWhatWent(before, holder, NameOf({place.path.begin(), place.path.end() - 1}));
  record_->Write(record);
  Refresh();
}

void Form::Fold(const Place& place) {
  // Stored by path and kept when another record is shown, so the same path stays open or folded
  // there.
  folds_[place.path] = !IsOpen(place.path, *place.row);
  Refresh();
}

void Form::Lengthen(const Place& list) {
  // Opened before Edit refreshes, so that the new element is seen at once.
  folds_[list.path] = true;
  Edit(list, std::min<std::int64_t>(list.value.AsInteger() + 1, list.row->longest));
}

// A row that an edit takes away leaves no number behind.
void Form::ClearWhatWent(Json before, Json& record, const std::string& around) const {
  // Repeats because a cleared number can take further rows away. Say A needs mode 2 and B needs A
  // to be 1: leaving mode 2 clears A in the first round, and that clears B in the second. It ends
  // since numbers go only to 0.
  while (!(before == record)) {
    // A copy, so that all rows of a round are judged by the same state, whatever their order in
    // the table.
    const Json now = record;
    for (const auto& [name, row] : table_) {
      if (!row.when || !name.starts_with(around) || name.find('.', around.size()) != std::string::npos) continue;
      if (row.when(before) && !row.when(now)) {
        Json& value = record[name.substr(around.size())];
        if (value.IsNumber()) value = 0;
      }
    }
    before = now;
  }
}

void Form::Remove(const FormPath& entry) {
  Json record = Read();
  // The last step is the element's number, the steps before it lead to the list: {"spawns", "2"}
  // erases the third.
  Json::List& list = At(record, entry, entry.size() - 1).AsList();
  list.erase(list.begin() + std::stol(entry.back()));
  record_->Write(record);
  Refresh();
}
