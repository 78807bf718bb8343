#pragma once

#include "engine/base/geometry.h"

class SkeletonView;

// The parts of a hero that can have colors of their own. What is drawn there is multiplied with them.
enum class HeroPart { Plume, Scarf, Eyes };

void SetHeroColor(SkeletonView& hero, HeroPart part, const Color& color);
