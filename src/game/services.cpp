// Stands in for what is still to come.
#include "game/services.h"

void Vibration::VibratePeek() {}
Lasting Vibration::VibrateSoftRepeat() { return {}; }
