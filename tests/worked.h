// How long this thread has worked, in milliseconds: what other programs do doesn't count.
#ifndef TESTS_WORKED_H
#define TESTS_WORKED_H

#include <ctime>

inline double Worked() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

#endif
