#pragma once

#include "engine/scene/tween.h"

// Converts the progress of time to the progress of the value, both from 0 to 1.
float ApplyEase(Ease ease, float t);
