#pragma once

#include "engine/scene/tween.h"

// Converts the progress of time to the progress of the value. Both begin at 0 and end at 1; in between,
// OutBack goes beyond 1.
float ApplyEase(Ease ease, float t);
