// The engine headers that most of the game's files need. The engine itself knows nothing of the game.
#ifndef ENGINE_ENGINE_H
#define ENGINE_ENGINE_H

#if !defined(__clang__) || __clang_major__ < 19
#error "Build with clang 19 or newer: g++ 12 miscompiles coroutines."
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

// The game uses the engine's names without a prefix; the engine's own files include single headers instead of this one
using namespace engine;

#endif
