#pragma once

#include <boost/describe.hpp>

// How much and how lately the player has bought. It chooses what the store offers first.
enum class USER_GRADE : int { VVIPS, VIPS, ROOKIES, NEWBIES, CHURN_PU, NON_PU };
BOOST_DESCRIBE_ENUM(USER_GRADE, VVIPS, VIPS, ROOKIES, NEWBIES, CHURN_PU, NON_PU)

class UserGradeInfo {
 public:
  // As the server said last; until then, that of somebody who has bought nothing.
  static USER_GRADE GetUserGrade() { return USER_GRADE::NON_PU; }
};
