/*
 * Answers Device's questions about hardware and operating system with uname, called anew each
 * time.
 */
#include "services/outside.h"

#include <sys/utsname.h>

static utsname ThisSystem() {
  // Zeroed first, so the texts are empty if uname fails.
  utsname system{};
  uname(&system);
  return system;
}

std::string Device::Hardware() { return ThisSystem().machine; }

std::string Device::OperatingSystem() {
  const utsname system = ThisSystem();
  return std::string(system.sysname) + " " + system.release;
}
