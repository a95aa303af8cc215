#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

// How much and how lately the player has bought. It chooses what the store offers first.
enum class USER_GRADE : int { VVIPS, VIPS, ROOKIES, NEWBIES, CHURN_PU, NON_PU };
BOOST_DESCRIBE_ENUM(USER_GRADE, VVIPS, VIPS, ROOKIES, NEWBIES, CHURN_PU, NON_PU)

class UserGradeInfo {
 public:
  // As the server has said in this run. Until then by what was bought on this device: it is always there at once, and
  // may change between two looks.
  static USER_GRADE GetUserGrade();
  static Task<> RequestUserGrade();
};
