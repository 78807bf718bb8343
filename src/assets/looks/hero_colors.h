#pragma once

#include "engine/base/geometry.h"

class SkeletonView;

// The parts of a hero whose color can be changed. Their pictures are multiplied by it.
enum class HeroPart { Plume, Scarf, Eyes };

void SetHeroColor(SkeletonView& hero, HeroPart part, const Color& color);
