/*
 * Cuts the text into lines first and each line into fields after that, so a real line break ends a
 * row even within quotes. `next_` moves on with each line and stops at the text's size.
 */
#include "spare/records/CsvFileReader.h"

#include <algorithm>

std::string CsvFileReader::TakeLine() {
  const std::size_t end = std::min(text_.find_first_of("\r\n", next_), text_.size());
  std::string line = text_.substr(next_, end - next_);
  // A "\r\n" counts as one break of two characters, a lone "\r" or "\n" as one.
  next_ = std::min(end + (text_.compare(end, 2, "\r\n") == 0 ? 2 : 1), text_.size());
  return line;
}

// The text between the quotes; `place` moves behind the closing one.
static std::string TakeQuoted(const std::string& line, std::size_t& place) {
  std::string field;
  for (++place; place < line.size(); ++place) {
    // A quote closes the field unless another follows: "a ""b""" in the file becomes a "b".
    if (line[place] == '"' && line.compare(place, 2, "\"\"") != 0) break;
    if (line[place] == '"') ++place;
    field += line[place];
  }
  return field;
}

bool CsvFileReader::ReadRow(CsvRow& row) {
  row.LineText = TakeLine();
  if (row.LineText.empty()) return false;
  std::string& line = row.LineText;
  for (std::size_t at = line.find("\\n"); at != line.npos; at = line.find("\\n", at)) line.replace(at, 2, "\n");

  std::size_t count = 0, place = 0;
  while (place < line.size()) {
    const bool isQuoted = line[place] == '"';
    std::string field = isQuoted ? TakeQuoted(line, place) : std::string();
    // Whatever stands between a closing quote and the next comma is dropped.
    const std::size_t comma = std::min(line.find(',', place), line.size());
    if (!isQuoted) field = line.substr(place, comma - place);
    // Strings from the row before are used again; the resize below cuts off those left over.
    if (count == row.size()) row.emplace_back();
    row[count++] = std::move(field);
    place = comma + 1;
  }
  row.resize(count);
  return true;
}
