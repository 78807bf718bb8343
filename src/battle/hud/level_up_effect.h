#pragma once

#include "ui/kit/effects/shown_briefly.h"

// The golden word that pops over a hero that has gained a level.
class LevelUpEffect : public ShownBriefly {
public:
    void Play(float seconds);
};
