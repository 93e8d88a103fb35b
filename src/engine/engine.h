// The engine layer. It knows nothing of the game.
#ifndef ENGINE_ENGINE_H
#define ENGINE_ENGINE_H

#if !defined(__clang__) || __clang_major__ < 19
#error "Build with clang 19 or newer: g++ 12 miscompiles functions that wait."
#endif

#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/component.h"
#include "engine/coverage.h"
#include "engine/debug.h"
#include "engine/inside.h"
#include "engine/looks.h"
#include "engine/node.h"
#include "engine/particles.h"
#include "engine/peel.h"
#include "engine/puppet.h"
#include "engine/sequence.h"
#include "engine/touches.h"
#include "engine/ui.h"
#include "engine/values.h"

using namespace engine;  // the game is written in these words; the engine's own files include the headers one by one

#endif
