#pragma once

#include "ui/kit/effects/timed_visibility.h"

// The golden words "Level up" that appear over the hero when he has gained a level.
class LevelUpEffect : public TimedVisibility {
public:
    void Play(float seconds);
};
