/*
 * Tests text lengths and cuts in UTF-16 units, numbers and dates written and read by pattern, and
 * spans of time. Most rules stand in tables that pair a pattern with its text, and the date
 * patterns are checked in both directions. The current time comes from the World's clock and the
 * zone from the TZ variable, so the zone test sets both and removes TZ at its end.
 */
#include "engine/data/Text.h"

#include <gmock/gmock.h>

#include "engine/core/World.h"
#include "engine/data/Json.h"

namespace {

using namespace engine;

TEST(Text, CountsAsTheGamesLimitsDo) {
  const std::string text = "aé€🌷b";
  // The tulip takes two units and each other character one: 1 + 1 + 1 + 2 + 1 = 6.
  EXPECT_EQ(Utf16Length(text), 6u);
  // Four units would end between the two halves of the tulip, so the cut falls before it.
  EXPECT_EQ(CutUtf16(text, 0, 4), "aé€") << "half a tulip is none";
  EXPECT_EQ(CutUtf16(text, 0, 5), "aé€🌷");
  // Unit 4 is the tulip's second half, so the text begins after it.
  EXPECT_EQ(CutUtf16(text, 4), "b");
  EXPECT_EQ(CutUtf16(text, 9), "");
  EXPECT_EQ(Utf16Length("\xF0\x9F"), 1u) << "a torn character";
}

TEST(Text, WritesNumbersByPattern) {
  // A 0 forces a digit, while # shows one just where there is one, so zero by "#,###" is empty.
  // Halves go away from zero: 0.125 gives 0.13. Rounding follows the decimal digits, as 1.005
  // gives 1.01 although the double lies slightly below it. A result of zero has no minus sign. Up
  // to three parts divided by semicolons serve positive numbers, negative numbers and zero. Each
  // comma right before the point divides by a thousand, so 1234567 by "0,,.0" gives 1.2.
  const std::tuple<double, std::string, std::string> cases[] = {{7, "00", "07"},
                                                                {123, "00", "123"},
                                                                {-7, "00", "-07"},
                                                                {1234567, "#,###", "1,234,567"},
                                                                {0, "#,###", ""},
                                                                {0, "#,##0", "0"},
                                                                {999, "#,###", "999"},
                                                                {1.005, "0.00", "1.01"},
                                                                {0.125, "0.00", "0.13"},
                                                                {2, "0.0", "2.0"},
                                                                {2.5, "#.##", "2.5"},
                                                                {0.25, "#.##", ".25"},
                                                                {-0.001, "0.0", "0.0"},
                                                                {0.256, "0%", "26%"},
                                                                {7, "D3", "007"},
                                                                {-7, "d2", "-07"},
                                                                {7, "D", "7"},
                                                                {1234.5, "N0", "1,235"},
                                                                {1234.5, "N", "1,234.50"},
                                                                {0.5, "F0", "1"},
                                                                {99.995, "F2", "100.00"},
                                                                {0.1234, "P1", "12.3 %"},
                                                                {255, "X4", "00FF"},
                                                                {5, "+0;-0;none", "+5"},
                                                                {-5, "+0;-0;none", "-5"},
                                                                {0, "+0;-0;none", "none"},
                                                                {1234567, "0,,.0", "1.2"},
                                                                {5551234, "000-0000", "555-1234"},
                                                                {1e21, "0", "1000000000000000000000"},
                                                                {1e-7, "0.##", "0"}};
  for (const auto& [number, pattern, text] : cases) EXPECT_EQ(NumberText(number, pattern), text) << pattern;
  // The smallest 64-bit number has no positive counterpart in its type, so it cannot simply be
  // negated and written after a minus sign.
  EXPECT_EQ(NumberText(INT64_MIN, "N0"), "-9,223,372,036,854,775,808");
  // Written with the digits of a float. Widened to a double it would show as 0.10000000149.
  EXPECT_EQ(NumberText(0.1f), "0.1");
}

TEST(Text, PutsValuesIn) {
  EXPECT_EQ(FormatText("{0:00}:{1:00}", 5, 7L), "05:07");
  // Arguments may come in any order, and doubled braces stand for single ones. A width fills up on
  // the left, or on the right when negative: 1.5 in four places is " 1.5" or "1.5 ".
  EXPECT_EQ(FormatText("{1}{0} {{x}} {2,4}|{2,-4}|", "b", std::string("a"), 1.5f), "ab {x}  1.5|1.5 |");
  EXPECT_EQ(FormatText("{0:0.00} {0} {1}", 0.1f, true), "0.10 0.1 True");
  // What follows the colon is a pattern for the value's own type. The backslash makes the second
  // colon a plain character, and 61 minutes give 01:01.
  EXPECT_EQ(FormatText("{0:yyyyMMdd} {1:hh\\:mm}", Date(2024, 2, 3), TimeSpan::OfMinutes(61)), "20240203 01:01");
  // There is one argument, number 0, so asking for number 1 is an error, as is a brace that is
  // never closed.
  EXPECT_THROW(FormatText("{1}", 0), std::invalid_argument);
  EXPECT_THROW(FormatText("{0", 0), std::invalid_argument);
}

TEST(Text, ChangesAndComparesWords) {
  EXPECT_EQ(Replaced("a, b, c", ", ", ",,"), "a,,b,,c");
  EXPECT_TRUE(IsSameWord("AdMob", "admob"));
}

TEST(Text, ReadsNumbers) {
  EXPECT_EQ(ParseInt(" +12 "), 12);
  EXPECT_EQ(ParseInt("12x"), std::nullopt);
  // Above 2,147,483,647, the largest 32-bit number, the result is nothing and not a wrapped value.
  // ParseLong takes numbers of this size.
  EXPECT_EQ(ParseInt("3000000000"), std::nullopt);
  EXPECT_EQ(ParseLong("-3000000000"), -3000000000);
  EXPECT_EQ(ParseNumber("1,234.5"), 1234.5);
  // Commas count just between full groups of three digits. Otherwise "2,99", written with a
  // decimal comma, would be read as 299.
  for (const char* notGrouped : {"2,99", "12,5", "1.234,5", ",234", "1,23,456"})
    EXPECT_EQ(ParseNumber(notGrouped), std::nullopt);
  EXPECT_EQ(ParseNumber(""), std::nullopt);
  // A half goes to the even neighbour, so 2.5 goes down to 2, while 3.5 below goes up to 4.
  EXPECT_EQ(RoundToEven(2.5), 2);
  EXPECT_EQ(RoundToInt(3.5f), 4);
}

TEST(Date, KnowsTheCalendar) {
  const Date date(2024, 2, 29, 13, 5, 9, 70);
  // A Thursday, counted from Sunday as 0.
  EXPECT_EQ(date.DayOfWeek(), 4);
  // 2025 has no 29th of February, so the day is drawn back to the last one of that month.
  EXPECT_EQ(date.AddMonths(12).Text(), "2025-02-28 13:05:09");
  EXPECT_EQ(date.AddMonths(-2).Text(), "2023-12-29 13:05:09");
  EXPECT_EQ(date.AddDays(1).Midnight(), Date(2024, 3, 1));
  // The 70 milliseconds have to survive the way there and back.
  EXPECT_EQ(Date::FromUnixMilliseconds(date.UnixMilliseconds()), date);
  // Half a second before 1970 is -0.5, which is rounded down to -1 and not cut off to 0.
  EXPECT_EQ(Date(1969, 12, 31, 23, 59, 59, 500).UnixSeconds(), -1);
  EXPECT_EQ(Date::Max().Text("O"), "9999-12-31T23:59:59.9999999Z");
  EXPECT_EQ(Date().Text(), "0001-01-01 00:00:00");
  EXPECT_THROW(Date(2023, 2, 29), std::out_of_range);
}

TEST(Date, IsWrittenAndReadByPattern) {
  const Date date(2024, 3, 5, 15, 4, 9);
  // MMM and MMMM are short and full names, h with tt counts twelve hours, and letters in single
  // quotes stand for themselves.
  const std::pair<std::string, std::string> cases[] = {{"yyyy-MM-dd HH:mm:ss", "2024-03-05 15:04:09"},
                                                       {"yyyy/MM/dd HH:mm:ss", "2024/03/05 15:04:09"},
                                                       {"MM/dd/yyyy HH:mm:ss", "03/05/2024 15:04:09"},
                                                       {"G", "03/05/2024 15:04:09"},
                                                       {"yyyyMMddHHmmss", "20240305150409"},
                                                       {"MMM d, yyyy h:mm:ss tt", "Mar 5, 2024 3:04:09 PM"},
                                                       {"dddd d. MMMM yy HH'h'mm:ss", "Tuesday 5. March 24 15h04:09"}};
  // Each pattern has to write the date and read it back, even from a year of two digits.
  for (const auto& [pattern, text] : cases) {
    EXPECT_EQ(date.Text(pattern), text);
    EXPECT_EQ(Date::Parse(text, pattern), date) << text;
  }
  // This text holds neither year nor seconds, so it could not give the date back and is just
  // written.
  EXPECT_EQ(date.Text("d. MMM HH:mm"), "5. Mar 15:04");
  // The usual pattern must fit to the last character: a missing time, a month of one digit, month
  // 13 and a space at the end are all refused.
  for (const char* wrong : {"", "2024-03-05", "2024-3-05 15:04:09", "2024-13-05 15:04:09", "2024-03-05 15:04:09 "})
    EXPECT_EQ(Date::Parse(wrong), std::nullopt) << wrong;
}

TEST(Date, IsReadInAnyUsualForm) {
  const Date date(2024, 3, 5, 15, 4, 9);
  // An offset is taken into account, so 17:04 at +02:00 is 15:04. With slashes the month comes
  // before the day: 3/5 is the 5th of March.
  for (const char* text :
       {"2024-03-05T15:04:09Z", "2024-03-05T17:04:09+02:00", "2024-03-05 15:04:09", "3/5/2024 3:04:09 PM",
        "2024/3/5 15:04:09", "Tue, 05 Mar 2024 15:04:09 GMT", " 03/05/2024 15:04:09"})
    EXPECT_EQ(Date::ParseAny(text), date) << text;
  EXPECT_EQ(Date::ParseAny("2024-03-05"), date.Midnight());
  EXPECT_EQ(Date::ParseAny("soon"), std::nullopt);
  EXPECT_EQ(ToJsonText(date), "\"2024-03-05T15:04:09Z\"");
  // The fraction of a second must not be lost in reading.
  EXPECT_EQ(FromJsonText<Date>("\"2024-03-05T15:04:09.5Z\"") - date, TimeSpan::OfSeconds(0.5));
}

TEST(Date, KnowsTheDevicesZone) {
  setenv("TZ", "Europe/Berlin", 1);
  // Makes the C library take up the changed variable.
  tzset();
  World world;
  // Berlin is two hours ahead in July, so 22:30 is already 00:30 of the next day, and Today has to
  // follow.
  world.clock.SetUtc(Date(2024, 7, 1, 22, 30).ticks);
  EXPECT_EQ(Date::Now(), Date(2024, 7, 2, 0, 30));
  EXPECT_EQ(Date::Today(), Date(2024, 7, 2));
  EXPECT_EQ(Date::Now().ToUtc(), Date::UtcNow());
  // One hour in January, although the clock stands in July: the offset belongs to the date that is
  // written.
  EXPECT_EQ(Date(2024, 1, 1).Text("zzz"), "+01:00");
  // There is no tzset here, so Now has to notice the new zone by itself. New York is four hours
  // behind in July, which makes 22:30 into 18:30.
  setenv("TZ", "America/New_York", 1);
  EXPECT_EQ(Date::Now(), Date(2024, 7, 1, 18, 30)) << "the player travels";
  // The variable belongs to the whole process and would reach the tests that follow.
  unsetenv("TZ");
  tzset();
}

TEST(TimeSpan, IsWritten) {
  // 184.5 seconds are 3 minutes and 4.5 seconds, which gives the 03:04.5 in the text below.
  const TimeSpan span = TimeSpan::OfDays(1) + TimeSpan::OfHours(2) + TimeSpan::OfSeconds(184.5);
  EXPECT_EQ(span.Text(), "1.02:03:04.5000000");
  EXPECT_EQ((-span).Text(), "-1.02:03:04.5000000");
  // Quoted or escaped characters are copied as they are, and parts without a letter in the
  // pattern, here the seconds, are left out.
  EXPECT_EQ(span.Text("d'd 'hh\\:mm"), "1d 02:03");
  EXPECT_EQ(TimeSpan::OfMinutes(5).Text(), "00:05:00");
}

}  // namespace
