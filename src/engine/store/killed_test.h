// For tests: a game that is killed at any moment.
#ifndef ENGINE_STORE_KILLED_TEST_H
#define ENGINE_STORE_KILLED_TEST_H

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

// Runs `play(stepDone)` in a child process. `play` must carry out one step after the other for ever, and call stepDone
// after each. When at least `steps` steps are done, the process is killed in the middle of one. Returns how many steps
// were done.
int KillAfter(int steps, auto play) {
  int ends[2];
  EXPECT_EQ(pipe(ends), 0);
  pid_t game = fork();
  if (game == 0) {
    close(ends[0]);
    play([&] { write(ends[1], "+", 1); });
    _exit(1);
  }
  close(ends[1]);
  int done = 0;
  for (char step; read(ends[0], &step, 1) == 1;) {
    if (++done != steps) continue;
    usleep(steps * 7919 % 1000);  // varies the moment within a step at which the game is killed
    kill(game, SIGKILL);
  }
  close(ends[0]);
  waitpid(game, nullptr, 0);
  EXPECT_GE(done, steps) << "it ended by itself";
  return done;
}

#endif
