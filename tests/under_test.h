// For tests in tests/each_level. They run once for every level, each time in a new process.
#ifndef TESTS_UNDER_TEST_H
#define TESTS_UNDER_TEST_H

#include <string>

const std::string& LevelUnderTest();  // name of the level's play script, such as "Jewelry"

#endif
