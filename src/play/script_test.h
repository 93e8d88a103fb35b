// For tests: some lines of a play script, between other things that a test does.
#ifndef PLAY_SCRIPT_TEST_H
#define PLAY_SCRIPT_TEST_H

#include <gtest/gtest.h>

#include <sstream>

#include "engine/run/frame.h"
#include "play/script.h"

namespace play {

// EXPECT_TRUE(ByTouch({"tap Next", "see Switch"}))
inline testing::AssertionResult ByTouch(const std::vector<std::string>& lines) {
  Script script;
  for (const std::string& text : lines) {
    std::istringstream words(text);
    script.lines.push_back({int(script.lines.size()) + 1, text, {std::istream_iterator<std::string>(words), {}}});
  }
  Hand hand([] { NextFrameOfGame(); });
  std::string failure = Play(script, hand);
  return failure.empty() ? testing::AssertionSuccess() : testing::AssertionFailure() << failure;
}

}  // namespace play
#endif
