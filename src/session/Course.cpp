#include "session/Course.h"

#include "puzzle/level/Root.h"

static int FirstNotWon() { return Root::Data().LastLevel(); }

Course Course::Path() { return {.nextStage = FirstNotWon}; }
Course Course::League() { return {.keepsRecord = false, .isLeague = true, .nextStage = FirstNotWon}; }
Course Course::Trial(std::function<void()> leave) {
  return {.isAttempt = false, .keepsRecord = false, .teaches = false, .leave = std::move(leave)};
}
Course Course::Measured() { return {.isAttempt = false, .keepsRecord = false, .teaches = false}; }

namespace {
struct Courses {
  Course lobby = Course::Path();
  std::optional<Course> play;
};
Courses& Now() { return World::Current().Own<Courses>(); }
}  // namespace

const Course& Course::Current() { return Now().play ? *Now().play : Now().lobby; }
void Course::SetLobby(Course course) { Now().lobby = std::move(course); }
void Course::SetPlay(std::optional<Course> course) { Now().play = std::move(course); }
