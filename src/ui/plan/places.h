#pragma once

#include <functional>
#include <vector>

#include "engine/draw/sprite.h"
#include "engine/scene/object.h"

class GoodsItem;

// The slots around the hero for what he has equipped: armor, skills or pets.
class Places : public Component {
public:
    static constexpr int None = -1;

    std::function<void(int index)> onTap;

    int Count() const { return int(places_.size()); }
    GoodsItem& Fill(int index);  // Makes the slot's tile visible and returns it.
    void Empty(int index);
    void SetShape(int index, SpriteRef picture);  // Shows this in the empty slot instead of a plus.
    void Select(int index);
    void SetBadge(int index, bool shown);
    void SetPale(int index, bool dimmed);
    // Moves the tile from there into the slot. Null only lets it shrink to its size.
    void FlyIn(int index, const Object* from);

    void Bind(Binder& bind) override;

private:
    GoodsItem& Tile(int index) const;
    void Tapped(int index);

    std::vector<Object*> places_;
};
