#include "services/outside.h"

#include <sys/utsname.h>

#include "engine/store/files.h"

static utsname ThisSystem() {
  utsname system{};
  uname(&system);
  return system;
}

std::string Device::Hardware() { return ThisSystem().machine; }

std::string Device::OperatingSystem() {
  const utsname system = ThisSystem();
  return std::string(system.sysname) + " " + system.release;
}

Answer<bool> Gallery::Save(std::string album, std::string name, std::string picture) {
  return AnswerNextFrame(DataFolder().Write(album + "/" + name, picture));
}
