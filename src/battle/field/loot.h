#pragma once

#include <vector>

#include "engine/base/geometry.h"
#include "engine/draw/sprite.h"

class FightSounds;
class Object;
class SpriteView;

// The pictures of loot: they pop out of dead monsters, lie on the ground and fly to the hero when the stage
// is won. They are only pictures: StageRewards grants the rewards.
class Loot {
public:
    enum Kind {  // Numbered like the pictures, "effects/drop0" to "effects/drop7".
        Gold,
        Experience,
        Box,
        ColorFlower,  // Never dropped.
        MemoryPiece,  // A boss drops it, but it stands for no reward.
        TradeEventCoin,
        RaiseEventCoin,
        RouletteEventCoin,
        KindCount
    };

    Loot(Object& parent, FightSounds& sounds);  // Fills the parent with copies of its first child.

    void Drop(Kind kind, Vec3 position, int count = 1);  // Drops fewer pictures if not enough are free.
    void FlyTo(Vec3 hero);
    void ClearGround();  // Loot that already flies still arrives.

    void Step(float dt);

private:
    // One picture of loot.
    struct Piece {
        void PopOut(Vec3 position, const SpriteRef& picture);
        void FlyTo(Vec3 hero);
        void Hide();
        void Step(float dt);

        Object* object = nullptr;
        SpriteView* view = nullptr;
        enum { Hidden, Falling, Lying, Flying } state = Hidden;
        float elapsed = 0, flightSeconds = 0;
        Vec3 from, to;
    };
    FightSounds& sounds_;
    std::vector<Piece> pool_;
    SpriteRef pictures_[KindCount];
    // The number of pieces that fall or lie on the ground. They are the first of the pool. All others are
    // free for new loot, even in flight.
    int groundCount_ = 0;
};
