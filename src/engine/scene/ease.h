#pragma once

#include "engine/scene/tween.h"

// Returns how far a change has come when the fraction `t` of its time has passed. Both begin at 0 and end at
// 1; in between, OutBack goes beyond 1.
float ApplyEase(Ease ease, float t);
