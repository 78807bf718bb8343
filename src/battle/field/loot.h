#pragma once

#include <vector>

#include "engine/base/geometry.h"
#include "engine/draw/sprite.h"

class FightSounds;
class Object;
class SpriteView;

// Loot that pops out of fallen monsters, lies on the ground and flies to the hero when the stage is won. It
// only shows what was won.
class Loot {
public:
    enum Kind {
        Gold,
        Experience,
        Box,
        ColorFlower,
        MemoryPiece,
        TradeEventCoin,
        RaiseEventCoin,
        RouletteEventCoin,
        Kinds
    };

    Loot(Object& parent, FightSounds& sounds);  // fills the parent with copies of its first child

    void Drop(Kind kind, Vec3 position, int count = 1);  // as long as there is a free picture
    void FlyTo(Vec3 hero);
    void Sweep();  // what lies on the ground is gone; what flies still arrives
    int Shown() const { return shown_; }

    void Step(float dt);

private:
    // One picture.
    struct Piece {
        void PopOut(Vec3 position, const SpriteRef& picture);
        void FlyTo(Vec3 hero);
        void Hide();
        void Step(float dt);

        Object* object = nullptr;
        SpriteView* view = nullptr;
        enum { Hidden, Falling, Lying, Flying } state = Hidden;
        float time = 0, flight = 0;
        Vec3 from, to;
    };
    FightSounds& sounds_;
    std::vector<Piece> pool_;
    SpriteRef pictures_[Kinds];
    int shown_ = 0;  // the first ones are in use
};
