#pragma once

#include <vector>

#include "engine/base/geometry.h"
#include "engine/draw/sprite.h"

class Object;
class SpriteView;

// Loot that pops out of fallen monsters, lies on the ground and flies to the hero when the stage is won. It
// only shows what was won.
class DropItems {
public:
    enum DropItemKind {
        Gold,
        Exp,
        Box,
        ColorFlower,
        MemoryPiece,
        TradeEventCoin,
        RaiseEventCoin,
        RouletteEventCoin,
        Kinds
    };

    explicit DropItems(Object& parent);  // fills it with copies of its first child

    void DropItem(int count, Vec3 position, DropItemKind kind);  // as long as there is a free picture
    void FlyTo(Vec3 hero);
    void Hide();
    int Shown() const { return shown_; }

    void Step(float dt);

private:
    // One picture.
    struct DropItemObject {
        void ItemAppear(Vec3 position, const SpriteRef& picture);
        void itemDisappear(Vec3 hero);
        void Hide();
        void Step(float dt);

        Object* object = nullptr;
        SpriteView* item = nullptr;
        enum { Hidden, Falling, Lying, Flying } state = Hidden;
        float time = 0, flight = 0;
        Vec3 from, to;
    };
    std::vector<DropItemObject> pool_;
    SpriteRef itemSprite[Kinds];
    int shown_ = 0;  // the first ones are in use
};
