#pragma once

#include <vector>

class HudParts;
class Image;
class Object;

// Shows which wave of a battle has come: a capsule for each wave but the last, which has a skull. A single
// wave has both.
class WaveBar {
public:
    explicit WaveBar(const HudParts& parts);

    void Begin(int waveCount, bool endsWithBoss);
    void Show(int waveNumber);

private:
    struct Capsule {
        Image* image;
        Object* arrow;
    };
    Image *fill_, *skull_;
    Object* skullArrow_;
    std::vector<Capsule> capsules_;
    int waveCount_ = 1;
};
