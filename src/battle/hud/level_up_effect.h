#pragma once

#include "ui/kit/effects/timed_visibility.h"

// The golden word that pops over a hero that has gained a level.
class LevelUpEffect : public TimedVisibility {
public:
    void Play(float seconds);
};
