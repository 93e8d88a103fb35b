#include "engine/log.h"

#include <cstdio>

#include "engine/values.h"

namespace engine {

namespace {

LogListener listener;
LogLevel printedFrom = LogLevel::Debug;
std::FILE* file = nullptr;  // never closed, because destructors still write to it at the end

void Write(LogLevel level, const char* prefix, const std::string& text) {
  if (listener && !listener(level, text)) return;
  auto print = [&](std::FILE* to) { std::fprintf(to, "%s%s\n", prefix, text.c_str()); };
  if (file) print(file);
  if (level >= printedFrom) print(level == LogLevel::Info ? stdout : stderr);
}

}  // namespace

void ListenToLog(LogListener l) { listener = std::move(l); }
void PrintLogFrom(LogLevel least) { printedFrom = least; }

void KeepLogIn(const std::string& path) {
  file = std::fopen(path.c_str(), "we");
  if (!file) return LogError("Can't write the log to " + path);
  std::setvbuf(file, nullptr, _IOLBF, BUFSIZ);  // writes each line at once: the last ones before a crash matter most
}

void Log(const std::string& text) { Write(LogLevel::Info, "", text); }
void LogWarning(const std::string& text) { Write(LogLevel::Warning, "warning: ", text); }
void LogError(const std::string& text) { Write(LogLevel::Error, "error: ", text); }

void LogDebug(const std::string& text) {
  if (isDebugLogOn) Write(LogLevel::Debug, "debug: ", text);
}

}  // namespace engine
