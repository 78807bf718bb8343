#pragma once

#include "ui/kit/shown_briefly.h"

// The flourish over a hero that has gained a level.
class LevelUpEffect : public ShownBriefly {
public:
    void Play(float seconds);
};
