#pragma once

#include "engine/scene/tween.h"

// The course of a value: progress in time from 0 to 1 in, progress of the value out.
float Eased(Ease ease, float t);
