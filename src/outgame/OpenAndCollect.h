#pragma once

#include <utility>

#include "rewards/RewardAnimation.h"
#include "ui/screens/Question.h"

// Opens a screen that may bring something, and lets that fly home once it has closed. This is all that signs, greetings
// and rows of events do.
template <class Question>
Task<> OpenAndCollect(Question question, Turn turn = Turn::Now) {
  AnswerTo<Question> rewards = co_await Asked(std::move(question), turn);
  if (!rewards.empty()) co_await Asked(RewardAnimationQuestion{.rewards = std::move(rewards)}, turn);
}
