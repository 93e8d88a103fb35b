// What every test needs. It is compiled once.
#include <gtest/gtest.h>

#include "standard.h"
