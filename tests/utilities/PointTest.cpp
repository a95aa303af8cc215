/*
 * Fixes what grid points mean by direction, neighbourhood and limits.
 */
#include <gtest/gtest.h>

#include "utilities/Point.h"

TEST(PointTest, DirectionsNameTheSideOfTheOther) {
  using Side = Point::CardinalDirection;
  // A larger y is north and a smaller x is east: from (5, 5) to (1, 9) x falls and y rises, so NE.
  const std::tuple<Point, Point, Side> cases[] = {{{3, 2}, {3, 5}, Side::N},
                                                  {{5, 5}, {1, 9}, Side::NE},
                                                  {{2, 0}, {0, 0}, Side::E},
                                                  {{0, 0}, {1, 1}, Side::NW},
                                                  {{4, 4}, {4, 4}, Side::None}};
  for (const auto& [from, to, side] : cases) EXPECT_EQ(from.DirectionTo(to), side) << from.ToString();
}

TEST(PointTest, NeighboursAreOneStepAway) {
  EXPECT_TRUE(Point(0, 0).Adjacent({1, 0}));
  EXPECT_FALSE(Point(0, 0).Adjacent({1, 1}));
  EXPECT_FALSE(Point(0, 0).Adjacent({0, 0}));
  // The last two numbers are limits for both coordinates: 7 falls to 4 and -2 rises to 0.
  EXPECT_EQ(Point(7, -2, 0, 4), Point(4, 0));
  EXPECT_EQ(Point(10, -3).ToString(), "[10,-3]");
}
