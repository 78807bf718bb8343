#pragma once

#include "data/records/stages.h"
#include "engine/base/geometry.h"

class Particles;
class SpriteView;

// The background of a battle: its picture, its light, and the rain, leaves or bubbles in front of the camera.
class BattleBackground {
public:
    BattleBackground(SpriteView& picture, Particles& overlay) : picture_(picture), overlay_(overlay) {}
    ~BattleBackground();

    void Show(int id);  // Does nothing if it is shown already.
    int ShownId() const { return id_; }
    bool IsDrawn() const { return drawnId_ == id_; }  // The picture is loaded, or its load has failed.
    // Fades the fighters' own light in or out. It makes them stand out on a dark background.
    void LightFighters(bool on);

    void Step(float dt);

private:
    void ShowOverlay(eBgEffect kind);
    void ShowPicture(const dBg& row);
    void ShowLight();

    SpriteView& picture_;
    Particles& overlay_;
    int id_ = -1, drawnId_ = -1;
    eBgEffect overlayKind_ = eBgEffect::None;
    Color ambientLight_;
    bool hasFighterLight_ = true;
    float fighterLight_ = 1, fighterLightAfterFade_ = 1;
};
