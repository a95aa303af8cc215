/*
 * Changes single values of a JSON text in place, so that comments, spacing and order elsewhere
 * survive. Scanner walks the text and notes where a member or element begins, where its value
 * begins and where it ends; finding, replacing, adding and removing work on these places. Nothing
 * is remembered between calls: a search scans the current text anew, and a Piece found before an
 * edit no longer fits what lies behind that edit.
 */
#include "puzzle/level/EditedText.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>

using engine::Json;

namespace {

using Piece = EditedText::Piece;

// Sees where things stand in a text that is known to be JSON.
class Scanner {
 public:
  Scanner(const std::string& text, std::size_t at) : text_(text), at_(at) {}

  // What stands directly in the object or list that begins here.
  std::vector<Piece> Pieces() {
    std::vector<Piece> pieces;
    SkipSpace();
    const char close = text_.at(at_++) == '{' ? '}' : ']';
    for (SkipSpace(); text_.at(at_) != close; SkipSpace()) {
      if (text_[at_] == ',') {
        ++at_;
        continue;
      }
      // Elements of a list keep this: value equals begin, and the name is empty.
      Piece piece{.begin = at_, .value = at_};
      if (close == '}') {
        SkipText();
        // The name is taken raw, without its quotes: "end" at place 3 leaves at_ at 8, and 8 - 3 -
        // 2 gives its 3 letters.
        piece.name = text_.substr(piece.begin + 1, at_ - piece.begin - 2);
        SkipSpace();
        ++at_;  // the colon
        SkipSpace();
        piece.value = at_;
      }
      SkipValue();
      piece.end = at_;
      pieces.push_back(piece);
    }
    return pieces;
  }

  void SkipSpace() {
    for (;;) {
      while (at_ < text_.size() && std::isspace(static_cast<unsigned char>(text_[at_]))) ++at_;
      if (text_.compare(at_, 2, "//") == 0)
        at_ = std::min(text_.find('\n', at_), text_.size());
      else if (text_.compare(at_, 2, "/*") == 0)
        at_ = text_.find("*/", at_) + 2;
      else
        return;
    }
  }

 private:
  void SkipText() {
    for (++at_; text_.at(at_) != '"'; ++at_)
      if (text_[at_] == '\\') ++at_;
    ++at_;
  }
  void SkipValue() {
    if (text_.at(at_) == '"') return SkipText();
    if (text_[at_] != '{' && text_[at_] != '[') {
      // A slash ends a number or a word too, as a comment may follow it directly.
      at_ = std::min(text_.find_first_of(",]} \t\r\n/", at_), text_.size());
      return;
    }
    // Texts are skipped whole, so that brackets in them do not count: [1, {"a": "]"}] goes through
    // the depths 1, 2, 1, 0 and ends.
    int depth = 0;
    do {
      SkipSpace();
      const char letter = text_.at(at_);
      if (letter == '"') {
        SkipText();
        continue;
      }
      depth += letter == '{' || letter == '[' ? 1 : letter == '}' || letter == ']' ? -1 : 0;
      ++at_;
    } while (depth > 0);
  }

  const std::string& text_;
  std::size_t at_;
};

}  // namespace

std::string InWords(const Json& json) {
  std::string text;
  if (json.IsList()) {
    for (const Json& element : json.AsList()) text += (text.empty() ? "" : ", ") + InWords(element);
    return "[" + text + "]";
  }
  if (json.IsObject()) {
    for (const auto& [name, value] : json.AsObject())
      text += fmt::format("{}{}: {}", text.empty() ? "" : ", ", Json(name).Text(), InWords(value));
    return text.empty() ? "{}" : "{ " + text + " }";
  }
  return json.Text();
}

std::vector<Piece> EditedText::Members() const { return Scanner(text_, 0).Pieces(); }
std::vector<Piece> EditedText::Within(const Piece& piece) const { return Scanner(text_, piece.value).Pieces(); }

std::optional<Piece> EditedText::Find(std::string_view name) const {
  const auto members = Members();
  const auto found = std::ranges::find(members, name, &Piece::name);
  return found == members.end() ? std::nullopt : std::optional(*found);
}

void EditedText::Replace(const Piece& piece, const std::string& value) {
  text_.replace(piece.value, piece.end - piece.value, value);
}

// The value is JSON text, with its quotes if it needs them. A member that exists keeps its place;
// a new one needs at least one other member to stand beside.
void EditedText::Set(std::string_view name, const std::string& value) {
  if (const auto member = Find(name)) return Replace(*member, value);
  const std::string line = fmt::format("\"{}\": {}", name, value);
  const auto members = Members();
  for (const Piece& piece : members)
    if (piece.name == "legend" || piece.name == "board") return Insert(piece.begin, line + ",\n  ");
  Insert(members.back().end, ",\n  " + line);
}

void EditedText::Remove(std::string_view name) {
  const auto members = Members();
  const auto gone = std::ranges::find(members, name, &Piece::name);
  if (gone == members.end()) return;
  const bool isLast = gone + 1 == members.end();
  // The comma has to go with the member: from {"a": 1, "b": 2}, removing b cuts from behind the 1,
  // and removing a cuts up to the name of b.
  const std::size_t begin = isLast && gone != members.begin() ? (gone - 1)->end : gone->begin;
  text_.erase(begin, (isLast ? gone->end : (gone + 1)->begin) - begin);
}

void EditedText::SetList(std::string_view name, const std::vector<std::string>& values,
                         const std::vector<bool>& isNew) {
  const auto member = Find(name);
  const auto elements = member ? Within(*member) : std::vector<Piece>();
  if (values.empty()) return Remove(name);
  if (elements.size() == values.size()) {
    // From back to front, so that a value of another length does not shift the places that are
    // still to be used.
    for (std::size_t i = values.size(); i-- > 0;)
      if (isNew[i]) Replace(elements[i], values[i]);
    return;
  }
  // With another number of elements the list is laid out anew, one element to a line; those that
  // are not new keep their old text.
  std::string list;
  for (std::size_t i = 0; i < values.size(); ++i)
    list +=
        fmt::format("{}\n    {}", i == 0 ? "" : ",", !isNew[i] && i < elements.size() ? Value(elements[i]) : values[i]);
  Set(name, "[" + list + "\n  ]");
}

// Rows are compared place by place as JSON text, so one that is inserted at the top can mark all
// behind it as new.
void EditedText::SetRows(std::string_view name, const std::vector<std::string>& rows) {
  std::vector<std::string> before, values;
  if (const auto member = Find(name))
    for (const Piece& row : Within(*member)) before.push_back(Value(row));
  std::vector<bool> isNew;
  for (std::size_t i = 0; i < rows.size(); ++i) {
    values.push_back(Json(rows[i]).Text());
    isNew.push_back(i >= before.size() || before[i] != values[i]);
  }
  SetList(name, values, isNew);
}
