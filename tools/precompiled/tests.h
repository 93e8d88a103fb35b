// Precompiled header: what every test needs.
#define GTEST_HAS_PTHREAD 1  // same as in GTest's compile options, or each test warns of a redefinition
#include <gtest/gtest.h>

#include "standard.h"
