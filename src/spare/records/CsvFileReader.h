#pragma once

#include <string>
#include <string_view>
#include <vector>

// The fields of one line, in order. One row can serve for a whole file.
class CsvRow : public std::vector<std::string> {
 public:
  std::string LineText;  // the line as it was read last
};

// Reads comma-separated text line by line. A field in double quotes may hold commas and doubled quotes; the two
// characters "\n" stand for a line break.
class CsvFileReader {
 public:
  explicit CsvFileReader(std::string text) : text_(std::move(text)) {}

  // False at the end of the text and for an empty line: the row then keeps its fields.
  bool ReadRow(CsvRow& row);

 private:
  std::string TakeLine();

  std::string text_;
  std::size_t next_ = 0;
};
