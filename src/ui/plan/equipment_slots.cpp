/*
 * Treats each child of its object as a slot and finds a slot's parts by name. Bind collects the
 * children once, so an index is the child's position at that time. Methods that look up a single
 * slot throw if the index is out of range, while Select accepts any index.
 */
#include "ui/plan/equipment_slots.h"

#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(EquipmentSlots)

namespace {

constexpr Vec2 PlaceholderSize{62, 62};

}  // namespace

void EquipmentSlots::Bind(Binder& bind) {
    for (int i = 0; i < object->ChildCount(); ++i) slots_.push_back(object->Child(i));
    bind.On("TapSlot", this, &EquipmentSlots::OnTap);
}

GoodsItem& EquipmentSlots::Tile(int index) const {
    return PartOf<GoodsItem>(*slots_.at(size_t(index)), "tile");
}

GoodsItem& EquipmentSlots::ShowTile(int index) {
    Tile(index).object->SetActive(true);
    return Tile(index);
}

void EquipmentSlots::Clear(int index) {
    Tile(index).object->SetActive(false);
}

void EquipmentSlots::SetPlaceholder(int index, SpriteRef picture) {
    auto& icon = PartOf<Image>(*slots_.at(size_t(index)), "icon");
    icon.SetSprite(std::move(picture));
    icon.object->SetSize(PlaceholderSize);
}

void EquipmentSlots::Select(int index) {
    // An index that matches no slot, such as NoSlot, turns off every frame.
    for (int i = 0; Object * slot : slots_) PartOf(*slot, "select").SetActive(i++ == index);
}

void EquipmentSlots::SetDimmed(int index, bool dimmed) {
    // A slot without a Group can't be dimmed and stays as it is.
    if (auto* group = slots_.at(size_t(index))->Get<Group>()) group->alpha = dimmed ? 0.55f : 1;
}

void EquipmentSlots::PlayFlyIn(int index, const Object* from) {
    Object* tile = Tile(index).object;
    // An earlier flight would otherwise go on moving the same tile.
    Tween::KillAll(tile);
    // The start is measured in the tile's parent, where zero is the tile's place in the slot.
    // Without `from` the tile starts there.
    const Vec2 start = from ? Canvas::FromScreen(from->WorldRect().Center(), tile->Parent()) : Vec2{};
    const auto fly = [tile, start](float progress) {
        // Halfway, the tile has half of the offset left and a scale of 1.15.
        tile->SetAnchoredPosition(start * (1 - progress));
        tile->SetScale(1.3f - 0.3f * progress);
    };
    // Puts the tile at its start right now, without waiting for the first step of the tween.
    fly(0);
    Tween::Run(tile, 0.25f, fly).UseRealTime();
}

void EquipmentSlots::OnTap(int index) {
    ButtonSound::Play();
    if (onTap) onTap(index);
}
