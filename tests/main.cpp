// PROGRAM FILE [LEVEL]: runs the tests of one source file, as in "engine-tests store_test --gtest_filter=Json*" or
// "each-level-tests leave_test Jewelry". Several files share a program, but each runs in its own process, since the
// game has global state.
#include <gtest/gtest.h>

#include <filesystem>
#include <iostream>

#include "engine/assets/package.h"
#include "under_test.h"

namespace {

std::string level;

// A temporary folder for all files that tests write. It is deleted at the end, and each process has its own.
struct OwnFolder {
  std::string path = std::filesystem::temp_directory_path() / "calmo-test-XXXXXX";
  OwnFolder() {
    if (mkdtemp(path.data())) setenv("TMPDIR", path.c_str(), true);
  }
  ~OwnFolder() { std::filesystem::remove_all(path); }
};

// Limits the filter to the tests of one source file. Returns false if there are none.
bool KeepTo(const std::string& file) {
  std::string filter = GTEST_FLAG_GET(filter);
  if (filter.find('-') == std::string::npos) filter += "-";
  bool hasTests = false;
  const testing::UnitTest& all = *testing::UnitTest::GetInstance();
  for (int i = 0; i < all.total_test_suite_count(); i++) {
    const testing::TestSuite& suite = *all.GetTestSuite(i);
    for (int k = 0; k < suite.total_test_count(); k++) {
      const testing::TestInfo& test = *suite.GetTestInfo(k);
      if (std::filesystem::path(test.file()).stem() == file) hasTests = true;
      else filter += std::string(":") + suite.name() + "." + test.name();
    }
  }
  GTEST_FLAG_SET(filter, filter);
  return hasTests;
}

// Clears the filter once the tests are chosen: gtest would print it, and it is pages long.
struct ForgetsFilter : testing::EmptyTestEventListener {
  void OnTestProgramStart(const testing::UnitTest&) override { GTEST_FLAG_SET(filter, "*"); }
};

}  // namespace

const std::string& LevelUnderTest() { return level; }

int main(int count, char** words) {
  testing::InitGoogleTest(&count, words);
  if (count < 2 || !KeepTo(words[1])) {
    std::cerr << words[0] << " FILE [LEVEL]: name one of its files of tests, without \".cpp\"\n";
    return 1;
  }
  if (count > 2) level = words[2];
  // Deleted last: the game's static objects are created later, so they are destroyed earlier
  static const OwnFolder folder;
  testing::UnitTest::GetInstance()->listeners().Append(new ForgetsFilter);
  engine::inside::OpenPackage("resources");
  return RUN_ALL_TESTS();
}
