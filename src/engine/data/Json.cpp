#include "engine/data/Json.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/core/Log.h"
#include "engine/data/Text.h"

namespace engine {

namespace {

constexpr std::size_t deepest = 500;  // so that a hostile text cannot exhaust the stack

// Reads a text byte by byte and knows the line of the last one.
struct LineReader {
  using iterator_category = std::input_iterator_tag;
  using value_type = char;
  using difference_type = std::ptrdiff_t;
  using pointer = const char*;
  using reference = const char&;

  const char* at;
  const char* begin;
  int* line;

  // The reader takes each byte once. A number ends with the byte behind it, so a line break counts only when the next
  // line is read.
  const char& operator*() const {
    if (at != begin && at[-1] == '\n') ++*line;
    return *at;
  }
  LineReader& operator++() {
    ++at;
    return *this;
  }
  bool operator==(const LineReader& other) const { return at == other.at; }
  bool operator!=(const LineReader& other) const { return at != other.at; }
};

std::string Escaped(const std::string& text) {
  const bool isPlain =
      std::ranges::all_of(text, [](unsigned char c) { return c >= 32 && c < 127 && c != '"' && c != '\\'; });
  if (isPlain) return '"' + text + '"';
  return nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

std::string NumberAsJson(double number) {
  // JSON has no such numbers; as texts they read back.
  if (std::isnan(number)) return "\"NaN\"";
  if (std::isinf(number)) return number > 0 ? "\"Infinity\"" : "\"-Infinity\"";
  std::string text = fmt::format("{}", number);
  if (text.find_first_of(".e") == std::string::npos) text += ".0";
  return text;
}

class Writer {
 public:
  explicit Writer(JsonWriting writing) : writing_(writing) {}

  void Write(const Json& json, int depth) {
    if (json.IsObject())
      WriteObject(json.AsObject(), depth);
    else if (json.IsList())
      WriteList(json.AsList(), depth);
    else if (json.IsText())
      text += Escaped(json.AsText());
    else if (json.IsInteger())
      text += fmt::format_int(json.AsInteger()).str();
    else if (json.IsNumber())
      text += NumberAsJson(json.AsNumber());
    else
      text += json.IsNull() ? "null" : json.AsBool() ? "true" : "false";
  }

  std::string text;

 private:
  void WriteObject(const Json::Members& members, int depth) {
    text += '{';
    bool isFirst = true;
    for (const auto& [name, value] : members) {
      if (writing_.leaveOutEmpty && value.IsNull()) continue;
      Separate(isFirst, depth + 1);
      text += Escaped(name);
      text += writing_.indented ? ": " : ":";
      Write(value, depth + 1);
    }
    Close('}', isFirst, depth);
  }
  void WriteList(const Json::List& list, int depth) {
    text += '[';
    bool isFirst = true;
    for (const Json& element : list) {
      Separate(isFirst, depth + 1);
      Write(element, depth + 1);
    }
    Close(']', isFirst, depth);
  }
  void Separate(bool& isFirst, int depth) {
    if (!isFirst) text += ',';
    isFirst = false;
    BreakLine(depth);
  }
  void Close(char bracket, bool isEmpty, int depth) {
    if (!isEmpty) BreakLine(depth);
    text += bracket;
  }
  void BreakLine(int depth) {
    if (writing_.indented) text.append("\n").append(2 * static_cast<std::size_t>(depth), ' ');
  }

  JsonWriting writing_;
};

}  // namespace

// Takes the values from the library's reader, as it meets them.
class JsonParser {
 public:
  explicit JsonParser(std::string_view text) : text_(text) {}

  Json Parse() {
    const char* const first = text_.data();
    const LineReader begin{first, first, &line_}, end{first + text_.size(), first, &line_};
    nlohmann::json::sax_parse(begin, end, this, nlohmann::json::input_format_t::json, true, true);
    return std::move(root_);
  }

  bool null() { return Take({}); }
  bool boolean(bool value) { return Take(value); }
  bool number_integer(std::int64_t value) { return Take(value); }
  bool number_unsigned(std::uint64_t value) {
    return value <= INT64_MAX ? Take(static_cast<std::int64_t>(value)) : Take(static_cast<double>(value));
  }
  bool number_float(double value, const std::string&) { return Take(value); }
  bool string(std::string& value) { return Take(std::move(value)); }
  bool binary(nlohmann::json::binary_t&) { return false; }
  bool start_object(std::size_t) { return Open(Json::Members()); }
  bool start_array(std::size_t) { return Open(Json::List()); }
  bool end_object() { return Close(); }
  bool end_array() { return Close(); }
  bool key(std::string& name) {
    open_.back()->AsObject().push_back({std::move(name), {}});
    return true;
  }
  bool parse_error(std::size_t, const std::string&, const nlohmann::json::exception& error) {
    const std::string_view what = error.what();
    const auto reason = what.find("syntax error");
    throw JsonSyntaxError(line_, std::string(reason == what.npos ? what : what.substr(reason)));
  }

 private:
  bool Take(Json value) {
    value.line_ = line_;
    Place() = std::move(value);
    return true;
  }
  bool Open(Json container) {
    if (open_.size() == deepest) throw JsonSyntaxError(line_, "nested too deeply");
    container.line_ = line_;
    Json& place = Place();
    place = std::move(container);
    open_.push_back(&place);
    return true;
  }
  bool Close() {
    open_.pop_back();
    return true;
  }
  Json& Place() {
    if (open_.empty()) return root_;
    Json& container = *open_.back();
    return container.IsList() ? container.AsList().emplace_back() : container.AsObject().back().value;
  }

  std::string_view text_;
  int line_ = 1;
  Json root_;
  std::vector<Json*> open_;  // the containers round the next value
};

JsonSyntaxError::JsonSyntaxError(int line, std::string problem)
    : JsonError(fmt::format("line {}: {}", line, problem)), line(line), problem(std::move(problem)) {}

JsonMappingError::JsonMappingError(int line, std::string place, std::string problem)
    : JsonError((line > 0 ? fmt::format("line {}: ", line) : "") + (place.empty() ? "" : place + ": ") + problem),
      line(line),
      place(std::move(place)),
      problem(std::move(problem)) {}

std::string KindAndPlaceOf(const std::exception& error) {
  if (const auto* syntax = dynamic_cast<const JsonSyntaxError*>(&error))
    return fmt::format("json is broken in line {}", syntax->line);
  if (const auto* mapping = dynamic_cast<const JsonMappingError*>(&error))
    return "json does not fit at " + mapping->place;
  return "the text cannot be read";
}

Json::Json(std::nullptr_t) {}
Json::Json(bool value) : value_(value) {}
Json::Json(double value) : value_(value) {}
Json::Json(float value) {
  char text[32];
  const char* end = std::to_chars(text, text + sizeof text, value).ptr;
  double shortest = value;
  std::from_chars(text, end, shortest);
  value_ = shortest;
}
Json::Json(std::string value) : value_(std::move(value)) {}
Json::Json(std::string_view value) : value_(std::string(value)) {}
Json::Json(const char* value) : value_(std::string(value)) {}
Json::Json(List elements) : value_(std::move(elements)) {}
Json::Json(Members members) : value_(std::move(members)) {}
void Json::SetInteger(std::int64_t value) { value_ = value; }

Json Json::Parse(std::string_view text) { return JsonParser(text).Parse(); }

std::string Json::Text(JsonWriting writing) const {
  Writer writer(writing);
  writer.Write(*this, 0);
  return std::move(writer.text);
}

std::string_view Json::KindName() const {
  static constexpr std::string_view names[] = {"null",   "a truth", "a number", "a number",
                                               "a text", "a list",  "an object"};
  return names[value_.index()];
}

void Json::Refuse(std::string_view expected) const {
  constexpr std::size_t longest = 60;
  const bool isPlain = !IsList() && !IsObject() && !IsNull();
  std::string found = isPlain ? Text() : std::string(KindName());
  if (Utf16Length(found) > longest) found = CutUtf16(found, 0, longest) + "…";
  throw JsonMappingError(line_, "", fmt::format("{} was expected, not {}", expected, found));
}

bool Json::AsBool() const {
  if (IsBool()) return std::get<bool>(value_);
  if (IsNumber()) return AsNumber() != 0;
  if (IsText() && IsSameWord(AsText(), "true")) return true;
  if (IsText() && IsSameWord(AsText(), "false")) return false;
  Refuse("a truth");
}

std::int64_t Json::AsInteger() const {
  if (IsInteger()) return std::get<std::int64_t>(value_);
  if (IsBool()) return AsBool();
  if (IsNumber()) {
    const double whole = RoundToEven(AsNumber());
    if (whole >= -0x1p63 && whole < 0x1p63) return static_cast<std::int64_t>(whole);
  }
  if (IsText())
    if (const auto number = ParseLong(AsText())) return *number;
  Refuse("a whole number");
}

double Json::AsNumber() const {
  if (IsInteger()) return static_cast<double>(std::get<std::int64_t>(value_));
  if (IsNumber()) return std::get<double>(value_);
  if (IsBool()) return AsBool();
  if (IsText())
    if (const auto number = ParseNumber(AsText())) return *number;
  Refuse("a number");
}

std::string Json::AsText() const {
  if (IsText()) return std::get<std::string>(value_);
  if (IsNull()) return {};
  if (IsBool()) return AsBool() ? "True" : "False";
  if (IsInteger()) return std::to_string(AsInteger());
  if (IsNumber()) return NumberText(AsNumber());
  Refuse("a text");
}

const Json::List& Json::AsList() const {
  if (!IsList()) Refuse("a list");
  return std::get<List>(value_);
}
const Json::Members& Json::AsObject() const {
  if (!IsObject()) Refuse("an object");
  return std::get<Members>(value_);
}
Json::List& Json::AsList() { return const_cast<List&>(std::as_const(*this).AsList()); }
Json::Members& Json::AsObject() { return const_cast<Members&>(std::as_const(*this).AsObject()); }

const Json* Json::Find(std::string_view name) const {
  if (!IsObject()) return nullptr;
  const Members& members = AsObject();
  auto found = std::ranges::find(members, name, &Member::name);
  if (found == members.end())
    found = std::ranges::find_if(members, [&](const Member& member) { return IsSameWord(member.name, name); });
  return found == members.end() ? nullptr : &found->value;
}

const Json& Json::At(std::string_view name) const {
  if (const Json* member = Find(name)) return *member;
  throw JsonMappingError(line_, "", fmt::format("there is no '{}'", name));
}

const Json& Json::At(std::size_t index) const {
  if (index < AsList().size()) return AsList()[index];
  throw JsonMappingError(line_, "", fmt::format("there is no element {}", index));
}

Json& Json::operator[](std::string_view name) {
  if (IsNull()) value_ = Members();
  Members& members = AsObject();
  const auto found = std::ranges::find(members, name, &Member::name);
  return found != members.end() ? found->value : members.emplace_back(Member{std::string(name), {}}).value;
}

bool operator==(const Json& a, const Json& b) { return a.value_ == b.value_; }

namespace json {

static void FailAt(const Json& json, std::string_view place, const std::exception& error) {
  const auto* inner = dynamic_cast<const JsonMappingError*>(&error);
  if (!inner) throw JsonMappingError(json.Line(), std::string(place), error.what());
  std::string whole(place);
  if (!inner->place.empty() && inner->place[0] != '[') whole += '.';
  throw JsonMappingError(inner->line, whole + inner->place, inner->problem);
}

void FailOrSkipAt(const Json& json, std::string_view place, const std::exception& error, const JsonReading& reading) {
  try {
    FailAt(json, place, error);
  } catch (const JsonMappingError& whole) {
    if (!reading.skipBad) throw;
    if (!json.IsNull()) Log::Warning(whole.what());
  }
}

void ReadFields(const Json& json, void* record, std::span<const Field> fields, const JsonReading& reading) {
  // Members mostly come in the declared order, so the next field is tried first.
  std::size_t next = 0;
  const auto find = [&](std::string_view name) -> const Field* {
    if (next < fields.size() && fields[next].name == name) return &fields[next];
    auto found = std::ranges::find(fields, name, &Field::name);
    if (found == fields.end())
      found = std::ranges::find_if(fields, [&](const Field& field) { return IsSameWord(field.name, name); });
    return found == fields.end() ? nullptr : &*found;
  };
  for (const auto& [name, value] : json.AsObject()) {
    const Field* field = find(name);
    if (!field) continue;
    next = static_cast<std::size_t>(field - fields.data()) + 1;
    try {
      field->read(value, record, reading);
    } catch (const std::exception& error) {
      FailOrSkipAt(value, field->name, error, reading);
    }
  }
}

Json WriteFields(const void* record, std::span<const Field> fields) {
  Json::Members members;
  members.reserve(fields.size());
  for (const Field& field : fields) members.push_back({std::string(field.name), field.write(record)});
  return Json(std::move(members));
}

std::int64_t ReadInteger(const Json& json, std::int64_t least, std::int64_t most) {
  const std::int64_t number = json.AsInteger();
  if (number < least || number > most)
    throw JsonMappingError(json.Line(), "", fmt::format("{} is out of range", number));
  return number;
}

std::int64_t ReadEnum(const Json& json, std::span<const EnumName> names) {
  if (json.IsText()) {
    const std::string text = json.AsText();
    const auto found = std::ranges::find(names, text, &EnumName::name);
    if (found != names.end()) return found->value;
  }
  return ReadInteger(json, INT32_MIN, INT32_MAX);
}

}  // namespace json

Json ToJson(const Color& color) {
  const auto part = [](float value) { return std::lround(std::clamp(value, 0.0f, 1.0f) * 255); };
  const std::string text = fmt::format("#{:02X}{:02X}{:02X}", part(color.r), part(color.g), part(color.b));
  return color.a < 1 ? fmt::format("{}{:02X}", text, part(color.a)) : text;
}
Json ToJson(const Vec2& place) { return Json::List{place.x, place.y}; }
Json ToJson(const Vec3& place) { return Json::List{place.x, place.y, place.z}; }

void FromJson(const Json& json, Color& color, const JsonReading&) {
  const std::optional<Color> read = Color::Read(json.AsText());
  if (!read) throw JsonMappingError(json.Line(), "", "a colour such as \"#5DBB3F\" was expected, not " + json.Text());
  color = *read;
}

static void ReadNumbers(const Json& json, std::initializer_list<float*> numbers) {
  if (json.AsList().size() != numbers.size())
    throw JsonMappingError(json.Line(), "", fmt::format("{} numbers were expected", numbers.size()));
  std::size_t index = 0;
  for (float* number : numbers) *number = static_cast<float>(json.At(index++).AsNumber());
}
void FromJson(const Json& json, Vec2& place, const JsonReading&) { ReadNumbers(json, {&place.x, &place.y}); }
void FromJson(const Json& json, Vec3& place, const JsonReading&) { ReadNumbers(json, {&place.x, &place.y, &place.z}); }

}  // namespace engine
