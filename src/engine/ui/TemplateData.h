#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

// What the templates' files say, before objects are made of it.
namespace engine::templates {

struct Place {
  std::shared_ptr<const std::string> file;
  int line = 0;
};

// What is wrong with a template; the message begins with file and line.
class TemplateError : public std::runtime_error {
 public:
  TemplateError(const Place& place, const std::string& what);
};

struct Member;

// A JSON value that knows where it was written, and in which use of which template.
struct Data {
  enum class Kind { Null, Flag, Number, Text, List, Object };

  Kind kind = Kind::Null;
  bool flag = false;
  double number = 0;
  std::string text;
  std::vector<Data> items;
  std::vector<Member> members;
  Place place;
  int scope = 0;           // the use that wrote it
  std::vector<int> opens;  // the uses whose root this object is, outermost first

  bool Is(Kind k) const { return kind == k; }
  // What "if" asks.
  explicit operator bool() const {
    return !(Is(Kind::Null) || (Is(Kind::Flag) && !flag) || (Is(Kind::Text) && text.empty()));
  }

  const Data* Find(std::string_view key) const;
  Data* Find(std::string_view key) { return const_cast<Data*>(std::as_const(*this).Find(key)); }
  Data Take(std::string_view key);  // removes it; nothing when it is not there
  void Set(std::string key, Data value);

  // These throw for another kind, in words that continue "'size' needs ...".
  float Number() const;
  bool Flag() const;
  const std::string& Words() const;
  [[noreturn]] void Wrong(const std::string& what) const { throw TemplateError(place, what); }
  std::vector<std::string> Keys() const;
  // A text as if it stood here.
  Data AsText(std::string words) const;
};

struct Member {
  std::string name;
  Data value;
};

// A capital letter begins an object, a small one a property.
inline bool IsObjectName(std::string_view key) { return !key.empty() && key[0] >= 'A' && key[0] <= 'Z'; }

Data ReadFile(const std::string& path);

// " Did you mean 'this'?", or nothing when no known word is near.
std::string DidYouMean(std::string_view word, const std::vector<std::string>& known);

}  // namespace engine::templates
