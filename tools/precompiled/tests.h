// What every test needs. It is compiled once.
#define GTEST_HAS_PTHREAD 1  // word for word as the library tells every test, or each would warn of it
#include <gtest/gtest.h>

#include "standard.h"
