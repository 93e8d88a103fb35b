/*
 * Registers InitDemo as a component type, and does nothing else.
 */
#include "stock/init_demo.h"

COMPONENT(InitDemo);
