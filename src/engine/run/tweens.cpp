#include "engine/run/tweens.h"

#include "engine/node.h"
#include "engine/objects/object.h"
#include "engine/run/process.h"
