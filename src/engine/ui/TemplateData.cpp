/*
 * Reads JSON files into trees of Data in which each value keeps its file and line, so that a fault
 * found later can still name its place. ReadFile parses the whole text and FromJson copies it
 * recursively, with one shared file name for the tree. Readers such as Number throw through Wrong
 * when the kind does not fit, and DidYouMean looks for a near word among known ones.
 */
#include "engine/ui/TemplateData.h"

#include <algorithm>
#include <fstream>
#include <iterator>

#include "engine/data/Json.h"

namespace engine::templates {

TemplateError::TemplateError(const Place& place, const std::string& what)
    : std::runtime_error((place.file ? *place.file + ":" + std::to_string(place.line) + ": " : "") + what) {}

const Data* Data::Find(std::string_view key) const {
  for (const Member& member : members)
    if (member.name == key) return &member.value;
  return nullptr;
}

Data Data::Take(std::string_view key) {
  for (auto member = members.begin(); member != members.end(); ++member)
    if (member->name == key) {
      // Moved out before the erase, which destroys the member. Returning at once keeps the loop
      // from using an iterator that is no longer valid.
      Data value = std::move(member->value);
      members.erase(member);
      return value;
    }
  return {};
}

// A known key keeps its position among the members; a new one goes last.
void Data::Set(std::string key, Data value) {
  if (Data* old = Find(key))
    *old = std::move(value);
  else
    members.push_back({std::move(key), std::move(value)});
}

float Data::Number() const {
  if (!Is(Kind::Number)) Wrong("needs a number");
  return static_cast<float>(number);
}

bool Data::Flag() const {
  if (!Is(Kind::Flag)) Wrong("needs true or false");
  return flag;
}

const std::string& Data::Words() const {
  if (!Is(Kind::Text)) Wrong("needs a text");
  return text;
}

std::vector<std::string> Data::Keys() const {
  std::vector<std::string> keys;
  for (const Member& member : members) keys.push_back(member.name);
  return keys;
}

Data Data::AsText(std::string words) const {
  Data data;
  data.kind = Kind::Text;
  data.text = std::move(words);
  data.place = place;
  data.scope = scope;
  return data;
}

static Data FromJson(const Json& json, const std::shared_ptr<const std::string>& file) {
  Data data;
  data.place = {file, json.Line()};
  if (json.IsBool()) {
    data.kind = Data::Kind::Flag;
    data.flag = json.AsBool();
  } else if (json.IsNumber()) {
    data.kind = Data::Kind::Number;
    data.number = json.AsNumber();
  } else if (json.IsText()) {
    data.kind = Data::Kind::Text;
    data.text = json.AsText();
  } else if (json.IsList()) {
    data.kind = Data::Kind::List;
    for (const Json& item : json.AsList()) data.items.push_back(FromJson(item, file));
  } else if (json.IsObject()) {
    data.kind = Data::Kind::Object;
    for (const auto& [name, value] : json.AsObject()) {
      // Find would only reach the first of two equal names, so a second is refused, at its own
      // line.
      if (data.Find(name)) throw TemplateError({file, value.Line()}, "'" + name + "' stands here twice");
      data.members.push_back({name, FromJson(value, file)});
    }
  }
  return data;
}

Data ReadFile(const std::string& path) {
  const auto file = std::make_shared<const std::string>(path);
  std::ifstream in(path, std::ios::binary);
  if (!in) throw TemplateError({file, 1}, "cannot be read");
  const std::string text{std::istreambuf_iterator<char>(in), {}};
  try {
    return FromJson(Json::Parse(text), file);
  } catch (const JsonSyntaxError& error) {
    // The parser's error has the line but not the file; here both come together.
    throw TemplateError({file, error.line}, error.problem);
  }
}

// How many letters must change to turn one word into the other.
static int Distance(std::string_view a, std::string_view b) {
  // One row of the table of edit distances: after round i, row[j] is the distance between the
  // first i letters of a and the first j of b. `corner` saves the value up and to the left before
  // it is overwritten.
  std::vector<int> row(b.size() + 1);
  for (std::size_t j = 0; j <= b.size(); ++j) row[j] = static_cast<int>(j);
  for (std::size_t i = 1; i <= a.size(); ++i) {
    int corner = row[0];
    row[0] = static_cast<int>(i);
    for (std::size_t j = 1; j <= b.size(); ++j) {
      const int old = row[j], differs = std::tolower(a[i - 1]) != std::tolower(b[j - 1]);
      row[j] = std::min({row[j] + 1, row[j - 1] + 1, corner + differs});
      corner = old;
    }
  }
  return row[b.size()];
}

std::string DidYouMean(std::string_view word, const std::vector<std::string>& known) {
  const std::string* best = nullptr;
  // One above the limit, since only smaller distances count: a word of up to 8 letters allows 2
  // changes, one of 12 allows 4. Among equally near words the first wins.
  int nearest = std::max(2, static_cast<int>(word.size()) / 3) + 1;
  for (const std::string& candidate : known)
    if (const int distance = Distance(word, candidate); distance < nearest) nearest = distance, best = &candidate;
  return best ? " Did you mean '" + *best + "'?" : "";
}

}  // namespace engine::templates
