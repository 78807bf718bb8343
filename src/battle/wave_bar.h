#pragma once

#include <vector>

#include "engine/scene/tween.h"

class HudParts;
class Image;
class Object;

// How far the waves of a battle are: a capsule for each but the last, which has a face of its own.
class WaveBar {
public:
    explicit WaveBar(const HudParts& parts);
    void SetWaveCapsule(int waves);             // a battle of so many begins
    void Show(int wave, int waves, bool boss);  // the wave that is fought now

    static float Filled(int wave, int waves) { return waves > 1 ? float(wave - 1) / float(waves - 1) : 1; }

private:
    struct Capsule {
        Image* image;
        Object* arrow;
    };
    Image *imgBattleWave, *imgWaveBoss;
    Object* goWaveBossArrow;
    std::vector<Capsule> capsules_;
    Tween pulse_;
};
