// Final processing of a sound: trims it, removes clicks, and adjusts its loudness.
#ifndef SOUNDS_FINISH_H
#define SOUNDS_FINISH_H

#include "sound.h"

namespace sounds {

Sound Finish(Sound);

float Peak(const Sound&);
float Loudness(const Sound&);  // perceived loudness of the loudest passage, in decibels relative to full scale

}  // namespace sounds
#endif
