/*
 * Plays a script while an Ear listens after each frame, then prints the script's name and what was
 * heard. For the whole list, standard output is first redirected into a sort by the second column,
 * so the name must remain a single word.
 */
#include "play/loudness.h"

#include <unistd.h>

#include <cstdio>
#include <iostream>

#include "engine/draw/gpu.h"
#include "engine/run/frame.h"
#include "play/alone.h"
#include "play/ear.h"
#include "play/rough_play.h"

namespace play {

int TellLoudness(const Options& options) {
  draw::Open(draw::Display::Hidden, options.screen);
  Ear ear;
  Hand hand([&] {
    NextFrameOfGame();
    ear.HearFrame();
  });
  const std::string failure = Play(ScriptFor(options), hand);
  if (!failure.empty()) std::cerr << failure << "\n";
  std::printf("%-28s %s\n", options.name.c_str(), ear.Told().c_str());
  const bool isWritten = options.file.empty() || ear.Write(options.file);
  if (!isWritten) std::cerr << "Can't write " << options.file << "\n";
  return failure.empty() && isWritten && ear.Loudest() <= Ear::tooLoud ? 0 : 1;
}

int TellLoudnessOfAll() {
  std::vector<std::string> levels;
  for (const auto& [name, file] : AllScripts())
    if (file.find("/tests/scenes/") == file.npos) levels.push_back(name);
  std::FILE* sorted = popen("sort -gr -k 2", "w");
  if (!sorted) return 1;
  dup2(fileno(sorted), STDOUT_FILENO);
  const bool areFine = RunEachAlone("loudness", levels).empty();
  // This copy of the pipe's end must be closed, too: otherwise sort would never see the end of its
  // input, and pclose would wait forever.
  close(STDOUT_FILENO);
  return pclose(sorted) == 0 && areFine ? 0 : 1;
}

}  // namespace play
