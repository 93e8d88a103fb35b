// Measures the processor time that some work takes on this thread. Other programs don't affect it.
#ifndef PLAY_MILLISECONDS_H
#define PLAY_MILLISECONDS_H

#include <ctime>

namespace play {

double Milliseconds(auto work, clockid_t clock = CLOCK_THREAD_CPUTIME_ID) {
  timespec begin, end;
  clock_gettime(clock, &begin);
  work();
  clock_gettime(clock, &end);
  return double(end.tv_sec - begin.tv_sec) * 1e3 + double(end.tv_nsec - begin.tv_nsec) / 1e6;
}

}  // namespace play

#endif
