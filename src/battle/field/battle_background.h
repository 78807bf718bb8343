#pragma once

#include "data/records/stages.h"
#include "engine/base/geometry.h"

class Particles;
class SpriteView;

// The place where a battle happens: its picture, its light, and what drifts before the camera.
class BattleBackground {
public:
    BattleBackground(SpriteView& picture, Particles& overlay) : picture_(picture), overlay_(overlay) {}
    ~BattleBackground();

    void Show(int id);  // nothing when it is shown already
    int Shown() const { return id_; }
    bool IsDrawn() const { return drawn_ == id_; }  // false until its picture is loaded
    void LightFighters(bool on);  // fades their own light, which sets them off against a dark place

    void Step(float dt);

private:
    void ShowOverlay(eBgEffect kind);
    void ShowPicture(const dBg& row);
    void ShowLight();

    SpriteView& picture_;
    Particles& overlay_;
    int id_ = -1, drawn_ = -1;
    eBgEffect overlayKind_ = eBgEffect::None;
    Color placeLight_;
    bool hasFighterLight_ = true;
    float fighterLight_ = 1, fighterLightGoal_ = 1;
};
