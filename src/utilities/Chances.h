#pragma once

#include <utility>
#include <vector>

#include "foundation/Debugger.h"
#include "foundation/Guard.h"
#include "foundation/Host.h"

namespace utility {

class ProbabilityCalculator {
 public:
  // One of the values, each with a chance in proportion to its weight.
  template <class T>
  static T Calculate(const std::vector<std::pair<int, T>>& candidates,
                     engine::Random& random = World::Current().random) try {
    if (candidates.empty()) {
      Debugger::Assert(false, "아이템이 없습니다. 체크하고 수정해주세요.");
      return {};
    }
    int total = 0;
    for (const auto& [weight, value] : candidates) total += weight;
    if (total < 1) {
      Debugger::Assert(false, "확률 합계가 0이어서 첫 번째 아이템을 반환합니다. 체크하고 수정해주세요!");
      return candidates.front().second;
    }
    int roll = random.Range(0, total);
    for (const auto& [weight, value] : candidates)
      if ((roll -= weight) < 0) return value;
    return {};
  }
  FAILS_WITH({})
};

// Numbers that lie round a mean as people's heights do.
class GaussianRandom {
 public:
  static double Next(double mean = 0, double stdDeviation = 1);
  // Between `min` and `max`, both excluded; the mean if chance gives none such.
  static double NextClamped(double mean, double stdDeviation, double min, double max);
};

}  // namespace utility
