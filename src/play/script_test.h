// For tests: plays some lines of a play script in the middle of a test.
#ifndef PLAY_SCRIPT_TEST_H
#define PLAY_SCRIPT_TEST_H

#include <gtest/gtest.h>

#include "engine/run/frame.h"
#include "play/script.h"

namespace play {

// Plays these lines in the running level: EXPECT_TRUE(ByTouch({"tap Next", "see Switch"}))
inline testing::AssertionResult ByTouch(const std::vector<std::string>& lines) {
  std::string script;
  for (const std::string& line : lines) script += line + "\n";
  Hand hand(NextFrameOfGame);
  std::string failure = PlayOn(ScriptFrom(script, "by touch"), hand);
  return failure.empty() ? testing::AssertionSuccess() : testing::AssertionFailure() << failure;
}

}  // namespace play
#endif
