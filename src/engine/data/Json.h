#pragma once

#include <array>
#include <boost/describe.hpp>
#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

// What is wrong with a JSON text: its message begins with the place.
class JsonError : public std::runtime_error {
 public:
  using runtime_error::runtime_error;
};
// It is not JSON.
class JsonSyntaxError : public JsonError {
 public:
  JsonSyntaxError(int line, std::string problem);
  int line;
  std::string problem;
};
// It is, but does not fit what it is read into.
class JsonMappingError : public JsonError {
 public:
  JsonMappingError(int line, std::string place, std::string problem);
  int line;             // 0 when unknown
  std::string place;    // "levels[3].width"
  std::string problem;  // "a number was expected, not null"
};
// What is wrong, without a word of the text: the messages above quote it, and it may hold secrets.
std::string KindAndPlaceOf(const std::exception& error);

struct JsonWriting {
  bool indented = false;
  bool leaveOutEmpty = false;  // members without a value, in place of null
};
struct JsonReading {
  bool skipBad = false;  // a member that does not fit keeps what it held, and is logged unless it is null
};

// Any JSON value. Objects keep the order of their members. Whoever knows the record behind it reads and writes that
// with the functions below and needs none of this.
class Json {
 public:
  struct Member;
  using List = std::vector<Json>;
  using Members = std::vector<Member>;

  Json() = default;
  Json(std::nullptr_t);
  Json(bool value);
  template <std::integral T>
  Json(T value) {
    SetInteger(static_cast<std::int64_t>(value));
  }
  Json(double value);
  Json(float value);  // as the shortest number that reads back the same
  Json(std::string value);
  Json(std::string_view value);
  Json(const char* value);
  Json(List elements);
  Json(Members members);

  // Comments are taken for white space. Each value remembers its line.
  static Json Parse(std::string_view text);
  // Bytes that are not UTF-8 come out as the replacement character.
  std::string Text(JsonWriting writing = {}) const;

  bool IsNull() const { return value_.index() == 0; }
  bool IsBool() const { return value_.index() == 1; }
  bool IsInteger() const { return value_.index() == 2; }
  bool IsNumber() const { return IsInteger() || value_.index() == 3; }
  bool IsText() const { return value_.index() == 4; }
  bool IsList() const { return value_.index() == 5; }
  bool IsObject() const { return value_.index() == 6; }
  // "a text", "an object"
  std::string_view KindName() const;

  // These convert between numbers, truths and texts, halves to the even number, and throw where that makes no sense.
  bool AsBool() const;
  std::int64_t AsInteger() const;
  double AsNumber() const;
  std::string AsText() const;

  // The elements or members. Throw for anything else.
  const List& AsList() const;
  List& AsList();
  const Members& AsObject() const;
  Members& AsObject();

  // The member of that name: exactly written first, then whatever the case of its letters; or nothing.
  const Json* Find(std::string_view name) const;
  // Throws when there is none.
  const Json& At(std::string_view name) const;
  const Json& At(std::size_t index) const;
  // The member of exactly this name, added when there is none.
  Json& operator[](std::string_view name);

  int Line() const { return line_; }  // from 1; 0 for what was never a text

  friend bool operator==(const Json& a, const Json& b);

 private:
  friend class JsonParser;
  void SetInteger(std::int64_t value);
  [[noreturn]] void Refuse(std::string_view expected) const;

  std::variant<std::monostate, bool, std::int64_t, double, std::string, List, Members> value_;
  int line_ = 0;
};

struct Json::Member {
  std::string name;
  Json value;
  friend bool operator==(const Member&, const Member&) = default;
};

template <class T>
concept Described = std::is_class_v<T> && boost::describe::has_describe_members<T>::value;

// Records, lists, maps, optionals, enumerations and plain values as JSON. A record is a struct with a
// BOOST_DESCRIBE_STRUCT line; any other class may bring `Json ToJson() const` and `void FromJson(const Json&)`. A list
// of pairs is an object that keeps its order.
template <class T>
Json ToJson(const T& value);
// Overwrites what is present and leaves the rest.
template <class T>
void FromJson(const Json& json, T& value, const JsonReading& reading = {});

// "#RRGGBB", with the opacity behind it if there is one; [x, y]; [x, y, z].
Json ToJson(const Color& color);
Json ToJson(const Vec2& place);
Json ToJson(const Vec3& place);
void FromJson(const Json& json, Color& color, const JsonReading& reading = {});
void FromJson(const Json& json, Vec2& place, const JsonReading& reading = {});
void FromJson(const Json& json, Vec3& place, const JsonReading& reading = {});

template <class T>
std::string ToJsonText(const T& value, JsonWriting writing = {}) {
  return ToJson(value).Text(writing);
}
template <class T>
void ReadJsonText(std::string_view text, T& value, const JsonReading& reading = {}) {
  FromJson(Json::Parse(text), value, reading);
}
template <class T>
T FromJsonText(std::string_view text, const JsonReading& reading = {}) {
  T value{};
  ReadJsonText(text, value, reading);
  return value;
}

}  // namespace engine

#include "engine/data/JsonRecord.h"
