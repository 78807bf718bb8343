#pragma once

#include <functional>
#include <vector>

#include "engine/draw/sprite.h"
#include "engine/scene/object.h"

class GoodsItem;

// The slots on a screen's stage: for the armor, skills or pets that the hero has equipped, for the party of
// an expedition, or for the potions of Horde Night.
class EquipmentSlots : public Component {
public:
    static constexpr int NoSlot = -1;

    std::function<void(int index)> onTap;

    int Count() const { return int(slots_.size()); }
    GoodsItem& ShowTile(int index);  // Makes the slot's tile visible and returns it.
    void Clear(int index);
    void SetPlaceholder(int index, SpriteRef picture);  // Shows this in the empty slot instead of a plus.
    void Select(int index);
    void SetDimmed(int index, bool dimmed);
    // Moves the tile from the position of `from` into the slot. If `from` is null, the tile only shrinks to
    // its normal size.
    void PlayFlyIn(int index, const Object* from);

    void Bind(Binder& bind) override;

private:
    GoodsItem& Tile(int index) const;
    void OnTap(int index);

    std::vector<Object*> slots_;
};
