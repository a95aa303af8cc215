#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Json.h"

// A JSON value on one line, with room between the words.
std::string InWords(const engine::Json& json);

// The text of a JSON object that people write, too: its values change one by one, and all else stays as it stands.
class EditedText {
 public:
  // A member of an object or an element of a list, by its places in the text.
  struct Piece {
    std::string name;
    std::size_t begin = 0, value = 0, end = 0;  // the name's beginning, the value's, and behind it
  };

  explicit EditedText(std::string text) : text_(std::move(text)) {}
  const std::string& Whole() const { return text_; }

  std::vector<Piece> Members() const;
  std::vector<Piece> Within(const Piece& piece) const;
  std::optional<Piece> Find(std::string_view name) const;
  std::string Value(const Piece& piece) const { return text_.substr(piece.value, piece.end - piece.value); }

  void Replace(const Piece& piece, const std::string& value);
  // A new member stands before the board.
  void Set(std::string_view name, const std::string& value);
  void Remove(std::string_view name);
  void Insert(std::size_t at, const std::string& text) { text_.insert(at, text); }

  // A list of which only those elements are written anew that differ.
  void SetList(std::string_view name, const std::vector<std::string>& values, const std::vector<bool>& isNew);
  void SetRows(std::string_view name, const std::vector<std::string>& rows);

 private:
  std::string text_;
};
