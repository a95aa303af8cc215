/*
 * Checks that a lock on a folder keeps other processes out until its holder ends, and does not
 * block the holder itself. The other side is a forked child, since a process is not refused by its
 * own lock.
 */
#include "engine/data/FolderLock.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "tests/engine/data/TemporaryFolder.h"

using engine::FolderLock;

namespace {

void End(pid_t program) {
  kill(program, SIGKILL);
  // Once this returns the process is gone, and its lock with it.
  waitpid(program, nullptr, 0);
}

}  // namespace

TEST(FolderLock, KeepsOtherProgramsOutUntilItsOwnEnds) {
  const TemporaryFolder folder;
  int isHeld[2];
  ASSERT_EQ(pipe(isHeld), 0);
  const pid_t other = fork();
  if (other == 0) {
    const FolderLock theirs(folder.Path());
    (void)!write(isHeld[1], "!", 1);
    while (true) pause();
  }
  char mark;
  // Waits for the byte that the child writes after it has taken the lock.
  ASSERT_EQ(read(isHeld[0], &mark, 1), 1);
  EXPECT_FALSE(FolderLock::Try(folder.Path()));
  End(other);
  EXPECT_TRUE(FolderLock::Try(folder.Path()));
}

TEST(FolderLock, NeverWaitsForItselfNorForWhatItHasStarted) {
  const TemporaryFolder folder;
  pid_t started = 0;
  {
    // The second path names the same folder in another way and must count as already held.
    const FolderLock mine(folder.Path()), again(folder.Path() + "/.");
    started = fork();
    if (started == 0) execlp("sleep", "sleep", "60", nullptr);
  }
  const FolderLock missing(folder / "missing");
  for (int i = 0; i < 100 && !FolderLock::Try(folder.Path()); ++i) usleep(10'000);  // until the other has begun
  EXPECT_TRUE(FolderLock::Try(folder.Path()));
  End(started);
}
