#pragma once

#include <concepts>
#include <utility>
#include <vector>

#include "rewards/RewardAnimation.h"
#include "ui/screens/Question.h"

// Opens a screen, and lets what it brings fly home once it has closed. This is all that signs, greetings and rows of
// events do.
template <class Question>
Task<> OpenAndCollect(Question question, Turn turn = Turn::Now) {
  if constexpr (std::same_as<AnswerTo<Question>, std::vector<RewardAnimationData>>) {
    AnswerTo<Question> rewards = co_await Asked(std::move(question), turn);
    if (!rewards.empty()) co_await Asked(RewardAnimationQuestion{.rewards = std::move(rewards)}, turn);
  } else {
    co_await Asked(std::move(question), turn);
  }
}
