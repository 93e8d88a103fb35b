// The last hand on a sound: nothing clicks, and all are about as loud.
#ifndef SOUNDS_FINISH_H
#define SOUNDS_FINISH_H

#include "sound.h"

namespace sounds {

Sound Finish(Sound);

float Peak(const Sound&);
float Loudness(const Sound&);  // as the ear weighs it, where it is loudest, in decibels below the loudest possible

}  // namespace sounds
#endif
