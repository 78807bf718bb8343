/*
 * Manages a set of slots, which are the children of one object and are addressed by child index.
 * Bind collects them once, so it must run before the other methods. A slot's tile is switched on
 * and off, while its icon, selection mark, badge and paleness are set independently of that.
 */
#include "ui/plan/places.h"

#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(Places)

namespace {

constexpr Vec2 ShapeSize{62, 62};

}  // namespace

void Places::Bind(Binder& bind) {
    for (int i = 0; i < object->ChildCount(); ++i) places_.push_back(object->Child(i));
    bind.On("TapPlace", this, &Places::Tapped);
}

GoodsItem& Places::Tile(int index) const {
    return PartOf<GoodsItem>(*places_.at(size_t(index)), "tile");
}

GoodsItem& Places::Fill(int index) {
    Tile(index).object->SetActive(true);
    return Tile(index);
}

void Places::Empty(int index) {
    Tile(index).object->SetActive(false);
}

void Places::SetShape(int index, SpriteRef picture) {
    auto& icon = PartOf<Image>(*places_.at(size_t(index)), "icon");
    icon.SetSprite(std::move(picture));
    icon.object->SetSize(ShapeSize);
}

// An index that matches no slot, such as None, clears the selection.
void Places::Select(int index) {
    for (int i = 0; Object * slot : places_) PartOf(*slot, "select").SetActive(i++ == index);
}

void Places::SetBadge(int index, bool shown) {
    PartOf(*places_.at(size_t(index)), "badge").SetActive(shown);
}

void Places::SetPale(int index, bool dimmed) {
    if (auto* group = places_.at(size_t(index))->Get<Group>()) group->alpha = dimmed ? 0.55f : 1;
}

void Places::FlyIn(int index, const Object* from) {
    Object* tile = Tile(index).object;
    // An earlier flight would otherwise go on moving the same tile.
    Tween::KillAll(tile);
    const Vec2 start = from ? Canvas::FromScreen(from->WorldRect().Center(), tile->Parent()) : Vec2{};
    // The tile ends at anchored position zero with scale 1. Halfway it has half the distance left
    // and scale 1.15.
    const auto fly = [tile, start](float progress) {
        tile->SetAnchored(start * (1 - progress));
        tile->SetScale(1.3f - 0.3f * progress);
    };
    // Puts the tile at its start at once, before the tween's first step.
    fly(0);
    Tween::Run(tile, 0.25f, fly).OnRealTime();
}

void Places::Tapped(int index) {
    ButtonSound::Play();
    if (onTap) onTap(index);
}
