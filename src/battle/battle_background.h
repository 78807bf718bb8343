#pragma once

#include "data/records/battle_type.h"
#include "data/records/stages.h"
#include "engine/base/geometry.h"

class Object;
class Particles;
class SpriteView;

// The place where a battle happens: its picture, its light, what drifts before the camera, and where fighters
// may walk.
class BattleBackground {
public:
    BattleBackground(SpriteView& srBg, Particles& overlay, Rect& area);
    ~BattleBackground();

    // Nothing when it is shown already. `map` is that of the night survival.
    void SetBg(int id, eBattleType type, int map = 0);
    int Shown() const { return iBgId; }
    void ResetBgScroll();
    void LightChar(bool on);  // fades the light on the fighters

    void Step(float dt);

private:
    Rect& area_;  // where fighters may walk
    void ShowLight();

    SpriteView& srBg;
    Particles& goBgEffect;
    int iBgId = -1;
    eBgEffect bgEffect = eBgEffect::None;
    Color global_;
    bool lit_ = true;  // this place has a light on the fighters
    float lightChar = 1, lightGoal_ = 1;
};
