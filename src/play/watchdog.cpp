#include "play/watchdog.h"

#include <dlfcn.h>
#include <execinfo.h>
#include <link.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <ctime>

#include "engine/run/clock.h"

namespace play {

namespace {

constexpr int toldAfter = 10, endedAfter = 60;  // in ticks of the timer

std::string watchedLevel;
std::int64_t latestFrame;
int ticks;  // number of ticks that the latest frame has taken
timer_t timer;

// The address as it is in the program's file, for addr2line
std::uintptr_t InFile(void* call) {
  Dl_info program{};
  if (!dladdr(call, &program)) return 0;
  const bool isMoved = static_cast<const ElfW(Ehdr)*>(program.dli_fbase)->e_type == ET_DYN;
  return std::uintptr_t(call) - (isMoved ? std::uintptr_t(program.dli_fbase) : 0);
}

// Runs in a signal handler, which may have interrupted the memory allocator. So it must not allocate any memory.
void Tell() {
  static char command[4096];
  static void* calls[64];
  dprintf(STDERR_FILENO, "%s: a frame hangs. Its call stack:\n", watchedLevel.c_str());
  int size = std::snprintf(command, sizeof command, "addr2line -Cfpe /proc/%d/exe", int(getpid()));
  for (int i = 2, count = backtrace(calls, std::size(calls)); i < count; i++)
    size += std::snprintf(command + size, sizeof command - size, " %#zx", InFile(calls[i]));
  std::snprintf(command + size, sizeof command - size,
                " | sed 's/ at [^ ]*$//; /^?/d; /NextFrameAtOnce/,$d; s/^/  /' >&2");
  const pid_t child = _Fork();
  if (child == 0) execl("/bin/sh", "sh", "-c", command, nullptr), _exit(1);
  waitpid(child, nullptr, 0);
}

void Look(int) {
  const int error = errno;
  if (std::exchange(latestFrame, inside::clock.realFrame) != latestFrame) ticks = 0;
  if (++ticks == toldAfter) Tell();
  if (ticks == endedAfter) _exit(1);
  errno = error;
}

void TickEvery(Seconds time) {
  const auto nanoseconds = std::int64_t(time.count() * 1e9);
  const timespec tick{.tv_sec = nanoseconds / 1'000'000'000, .tv_nsec = nanoseconds % 1'000'000'000};
  const itimerspec ticking{.it_interval = tick, .it_value = tick};
  timer_settime(timer, 0, &ticking, nullptr);
}

}  // namespace

Watchdog::Watchdog(std::string level, Seconds tick) {
  watchedLevel = std::move(level);
  ticks = 0;
  void* call;
  backtrace(&call, 1);  // the first call loads a library, which isn't allowed in the signal handler
  struct sigaction action{};
  action.sa_handler = Look;
  action.sa_flags = SA_RESTART;
  sigaction(SIGVTALRM, &action, nullptr);
  sigevent event{};
  event.sigev_notify = SIGEV_THREAD_ID;
  event.sigev_signo = SIGVTALRM;
  event._sigev_un._tid = pid_t(syscall(SYS_gettid));
  timer_create(CLOCK_THREAD_CPUTIME_ID, &event, &timer);
  TickEvery(tick);
}

Watchdog::~Watchdog() { timer_delete(timer); }

}  // namespace play
