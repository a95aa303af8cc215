/*
 * Reads one text row by row and pins down how quotes, breaks, empty fields and empty lines come
 * out.
 */
#include "spare/records/CsvFileReader.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

TEST(CsvFileReader, TakesLinesApart) {
  CsvFileReader reader("hello,\"a,b\",x\r\n\"say \"\"hi\"\"\",2\n\"open,end\n\"q\"junk,z\na\\nb,\n,a,,b\n,\n\nlast");
  CsvRow row;
  const auto next = [&] { return reader.ReadRow(row) ? row : CsvRow(); };
  EXPECT_THAT(next(), ElementsAre("hello", "a,b", "x"));
  EXPECT_THAT(next(), ElementsAre("say \"hi\"", "2"));
  EXPECT_THAT(next(), ElementsAre("open,end"));
  // What stands between a closing quote and the next comma is dropped.
  EXPECT_THAT(next(), ElementsAre("q", "z"));
  EXPECT_THAT(next(), ElementsAre("a\nb"));
  // The written \n is already a real break here, and the last comma stays although it yields no
  // field.
  EXPECT_EQ(row.LineText, "a\nb,");
  EXPECT_THAT(next(), ElementsAre("", "a", "", "b"));
  EXPECT_THAT(next(), ElementsAre(""));
  // False does not have to mean the end: the next call still finds "last".
  EXPECT_FALSE(reader.ReadRow(row)) << "an empty line";
  EXPECT_THAT(row, ElementsAre(""));
  EXPECT_THAT(next(), ElementsAre("last"));
  EXPECT_FALSE(reader.ReadRow(row)) << "the end";
}

}  // namespace
