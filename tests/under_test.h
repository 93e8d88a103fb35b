// A test in tests/each_level is run once for every level, each time in a process of its own.
#ifndef TESTS_UNDER_TEST_H
#define TESTS_UNDER_TEST_H

#include <string>

const std::string& LevelUnderTest();  // by the name of its play script: "Jewelry"

#endif
