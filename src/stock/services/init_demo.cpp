#include "stock/services/init_demo.h"

COMPONENT(InitDemo);
