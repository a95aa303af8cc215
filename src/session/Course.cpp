/*
 * Makes the kinds of course under which a level can be played, and remembers which one holds. The
 * state sits in the present World: a course for the lobby, one for the league and an optional one
 * for play, which goes before the lobby's while it is set.
 */
#include "session/Course.h"

#include "player/PathProgress.h"

static int FirstNotWon() { return PathProgress::LastLevel(); }

Course Course::Path() { return {.nextStage = FirstNotWon}; }
Course Course::Trial(std::function<void(bool isOver)> leave) {
  return {.isAttempt = false, .keepsRecord = false, .teaches = false, .leave = std::move(leave)};
}
Course Course::Measured() { return {.isAttempt = false, .keepsRecord = false, .teaches = false}; }

namespace {
struct Courses {
  Course lobby = Course::Path();
  Course league{.keepsRecord = false, .isLeague = true, .nextStage = FirstNotWon};
  std::optional<Course> play;
};
Courses& Now() { return World::Current().Own<Courses>(); }
}  // namespace

// A copy: a later SetLeague does not reach whoever holds one.
Course Course::League() { return Now().league; }
void Course::SetLeague(std::function<int()> nextStage, std::function<int()> nextNumber) {
  Now().league.nextStage = std::move(nextStage);
  Now().league.nextNumber = std::move(nextNumber);
}

// The argument counts only where the course brings no nextNumber: on the path stage 28 is level
// 29.
int Course::NumberOf(int stage) { return Current().nextNumber ? Current().nextNumber() : stage + 1; }

const Course& Course::Current() { return Now().play ? *Now().play : Now().lobby; }
void Course::SetLobby(Course course) { Now().lobby = std::move(course); }
void Course::SetPlay(std::optional<Course> course) { Now().play = std::move(course); }
