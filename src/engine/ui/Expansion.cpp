/*
 * Expands a named template into one tree that no longer refers to others. Use copies the file,
 * fills in parameters, applies edits, puts the user's children into the slot and merges the rest,
 * then does the same with the base that "is" names. ExpandChildren goes down the result and treats
 * each child that has an "is" likewise. Each use gets a fresh scope number, which tells its own
 * objects from equally named ones of other uses. Later layers win over earlier ones throughout.
 */
#include "engine/ui/Expansion.h"

#include <algorithm>
#include <filesystem>
#include <sstream>

#include "engine/ui/Classes.h"

namespace engine::templates {

using Kind = Data::Kind;

namespace {

// Marks the whole tree as written by one use. Use does this before Substitute, so values that the
// user passes in keep the scope of whoever wrote them.
void Stamp(Data& data, int scope) {
  data.scope = scope;
  for (Data& item : data.items) Stamp(item, scope);
  for (Member& member : data.members) Stamp(member.value, scope);
}

// A stream writes numbers in short form, 3 as "3" and 0.5 as "0.5", fit to stand within a
// sentence.
std::string AsText(const Data& value) {
  if (!value.Is(Kind::Number)) return value.text;
  std::ostringstream text;
  text << value.number;
  return text.str();
}

// Puts parameter values where "$name" stands.
void Substitute(Data& data, const Data& values) {
  for (Data& item : data.items) Substitute(item, values);
  for (Member& member : data.members) Substitute(member.value, values);
  if (!data.Is(Kind::Text)) return;
  for (std::size_t from = data.text.find('$'); from != std::string::npos; from = data.text.find('$', from)) {
    std::size_t end = from + 1;
    while (end < data.text.size() && std::isalnum(static_cast<unsigned char>(data.text[end]))) ++end;
    const std::string name = data.text.substr(from + 1, end - from - 1);
    if (name.empty() || std::isdigit(static_cast<unsigned char>(name[0]))) {  // a price
      from = end;
      continue;
    }
    const Data* value = values.Find(name);
    if (!value) data.Wrong("there is no parameter '" + name + "'." + DidYouMean(name, values.Keys()));
    // A text that is nothing but the parameter becomes the value itself, of whatever kind, so
    // "$size" can turn into a number or a list. Within other text it is written out: "Buy $n" with
    // 3 gives "Buy 3".
    if (from == 0 && end == data.text.size()) {
      data = *value;
      return;
    }
    const std::string text = AsText(*value);
    data.text.replace(from, end - from, text);
    data.place = value->place;
    // Goes on behind the inserted text, so a "$" in the value is not taken for another parameter.
    from += text.size();
  }
}

// The objects below `object` that the same use names so.
void Named(Data& object, const std::string& name, int scope, std::vector<std::pair<Data*, std::size_t>>& found) {
  for (std::size_t i = 0; i < object.members.size(); ++i) {
    Member& member = object.members[i];
    if (!IsObjectName(member.name)) continue;
    if (member.name == name && member.value.scope == scope) found.emplace_back(&object, i);
    Named(member.value, name, scope, found);
  }
}

// Depth first, so the first object with a "slot" in written order is taken. The root itself is not
// asked; without a slot, Use puts the children there anyway.
Data* Slot(Data& object) {
  for (Member& member : object.members) {
    if (!IsObjectName(member.name)) continue;
    if (member.value.Find("slot")) return &member.value;
    if (Data* slot = Slot(member.value)) return slot;
  }
  return nullptr;
}

// "Name" as { "Name": {} }.
Data AsClassList(Data value) {
  if (!value.Is(Kind::Text)) return value;
  // Both are copies of the name, so they keep its place and scope.
  Data list = value, none = value;
  list.kind = none.kind = Kind::Object;
  list.text.clear();
  none.text.clear();
  list.members.push_back({value.text, std::move(none)});
  return list;
}

}  // namespace

Expansion::Expansion(const std::vector<std::string>& folders) {
  for (const std::string& folder : folders) {
    // The directory iterator would throw for a folder that does not exist.
    if (!std::filesystem::exists(folder)) continue;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
      if (entry.path().extension() == ".json" && !paths_.try_emplace(entry.path().stem(), entry.path()).second)
        twins_[entry.path().stem()] = entry.path();
  }
}

std::vector<std::string> Expansion::Names() const {
  std::vector<std::string> names;
  for (const auto& [name, path] : paths_) names.push_back(name);
  return names;
}

std::string Expansion::TwinOf(const std::string& name) const {
  const auto twin = twins_.find(name);
  return twin == twins_.end() ? "" : twin->second;
}

// Reads each file once. The reference stays good while more files are added, because a std::map
// does not move its entries; Use copies it before changing anything.
const Data& Expansion::File(const std::string& name, const Place& place) {
  if (const auto known = files_.find(name); known != files_.end()) return known->second;
  const auto path = paths_.find(name);
  if (path == paths_.end())
    throw TemplateError(place, "there is no template '" + name + "'." + DidYouMean(name, Names()));
  return files_[name] = ReadFile(path->second);
}

Data Expansion::Expand(const std::string& name) {
  Data root = Use(name, {}, {});
  ExpandChildren(root);
  return root;
}

// A copy of the template with everything that its use says about it.
Data Expansion::Use(const std::string& name, Data use, const Place& place) {
  Data body = File(name, place);
  const int scope = ++scopes_;
  Stamp(body, scope);
  Data values = body.Take("parameters");
  // Taken out of the use, so that the final Merge does not set the value as a property too. A
  // parameter that the use leaves out keeps its default.
  for (Member& parameter : values.members)
    if (use.Find(parameter.name)) parameter.value = use.Take(parameter.name);
  Substitute(body, values);

  body.opens = use.opens;
  body.opens.push_back(scope);
  // Seen from outside, the root belongs to whoever placed it, so that the edits there find it by
  // name. What lies below keeps the new scope.
  if (use.scope) body.scope = use.scope;

  Data removed = body.Take("removed");
  const Data before = use.Take("removed");
  removed.members.insert(removed.members.end(), before.members.begin(), before.members.end());
  // Edits that match nothing here may be meant for the base. Without an "is" there is none, and
  // the first of them is reported.
  Data later = EditIn(body, use.Take("edit"), scope, removed);
  if (!later.members.empty()) {
    if (!body.Find("is")) later.members[0].value.Wrong(name + " has no object '" + later.members[0].name + "' to edit");
    // The template's own edits go first and the user's behind them. The base applies them in this
    // order, so the user has the last word.
    Data passed = body.Take("edit");
    passed.kind = Kind::Object;
    for (Member& member : later.members) passed.members.push_back(std::move(member));
    body.Set("edit", std::move(passed));
  }
  if (!removed.members.empty()) {
    removed.kind = Kind::Object;
    body.Set("removed", std::move(removed));
  }

  Data* slot = Slot(body);
  if (slot) slot->Take("slot");
  Data& home = slot ? *slot : body;
  // Given to the user's children here and not merged into the body, where it would reach the
  // template's children as well.
  const Data each = use.Take("each");
  for (Member& member : use.members)
    if (IsObjectName(member.name)) home.members.push_back({member.name, WithShared(each, std::move(member.value))});
  std::erase_if(use.members, [](const Member& member) { return IsObjectName(member.name); });
  Merge(body, std::move(use));

  if (const Data* is = body.Find("is")) {
    const Place at = is->place;
    const std::string base = is->text;
    // Name and place are copied before, as Take removes what `is` points to. The body then counts
    // as a use of its base, and this goes on until a template has no "is".
    body.Take("is");
    return Use(base, std::move(body), at);
  }
  return body;
}

// Changes the objects that are named. Gives back what none of them matched.
Data Expansion::EditIn(Data& body, Data changes, int scope, Data& removed) {
  Data later;
  for (Member& change : changes.members) {
    std::vector<std::pair<Data*, std::size_t>> found;
    Named(body, change.name, scope, found);
    if (found.size() > 1) change.value.Wrong("there are several '" + change.name + "'");
    if (found.empty()) {
      later.members.push_back(std::move(change));
      continue;
    }
    // Each change searches anew and has exactly one match here, so the erasing leaves no stale
    // index behind. A null removes the object, and its name is kept under "removed".
    auto [parent, index] = found[0];
    if (change.value.Is(Kind::Null)) {
      parent->members.erase(parent->members.begin() + static_cast<std::ptrdiff_t>(index));
      removed.members.push_back({change.name, {}});
    } else {
      Merge(parent->members[index].value, std::move(change.value));
    }
  }
  return later;
}

// A child with what all of them have in common.
Data Expansion::WithShared(const Data& each, Data child) {
  if (!each.Is(Kind::Object) || !child.Is(Kind::Object)) return child;
  Data shared = each;
  // The copy has to pass for the child: errors point to its place, and Named compares its scope.
  shared.place = child.place;
  shared.scope = child.scope;
  Merge(shared, std::move(child));
  return shared;
}

void Expansion::ExpandChildren(Data& object) {
  const Data each = object.Take("each");
  std::vector<Member> kept;
  for (Member& member : object.members) {
    if (!IsObjectName(member.name)) {
      kept.push_back(std::move(member));
      continue;
    }
    Data& child = member.value;
    if (!child.Is(Kind::Object))
      child.Wrong("'" + member.name + "' begins with a capital letter, so it is an object and needs { }");
    child = WithShared(each, std::move(child));
    if (const Data* condition = child.Find("if")) {
      // Tested before "is", so a child that is switched off is dropped without its template being
      // read.
      if (!*condition) continue;
      child.Take("if");
    }
    if (const Data* is = child.Find("is")) {
      const std::string base = is->text;
      const Place at = is->place;
      child.Take("is");
      child = Use(base, std::move(child), at);
    }
    // After Use, so that children which came from the template or went into its slot are expanded
    // too.
    ExpandChildren(child);
    kept.push_back(std::move(member));
  }
  object.members = std::move(kept);
}

// Objects of the same name are merged member by member and classes by MergeClass; anything else is
// replaced, so a list in `over` takes the place of the whole old list.
void Expansion::Merge(Data& under, Data over) {
  for (Member& member : over.members) {
    if (member.name == "class")
      MergeClass(under, std::move(member.value));
    else if (Data* old = under.Find(member.name); old && IsObjectName(member.name))
      Merge(*old, std::move(member.value));
    else
      under.Set(member.name, std::move(member.value));
  }
}

// A class in the place of its base keeps the fields that were set for the base.
void Expansion::MergeClass(Data& under, Data over) {
  // If B derives from A, { A: { x: 1, y: 2 } } below { B: { y: 3 } } gives { B: { x: 1, y: 3 } }.
  // A class that neither equals nor derives from one already there is added beside them.
  Data merged = AsClassList(under.Take("class"));
  Data more = AsClassList(std::move(over));
  merged.kind = Kind::Object;
  merged.place = more.place;
  for (Member& added : more.members) {
    const auto base = std::ranges::find_if(
        merged.members, [&](const Member& old) { return old.name == added.name || Derives(added.name, old.name); });
    if (base == merged.members.end()) {
      merged.members.push_back(std::move(added));
      continue;
    }
    base->name = added.name;
    base->value.place = added.value.place;
    base->value.scope = added.value.scope;
    for (Member& field : added.value.members) base->value.Set(field.name, std::move(field.value));
  }
  under.Set("class", std::move(merged));
}

}  // namespace engine::templates
