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
    for (int n = 0; n < object->ChildCount(); ++n) places_.push_back(object->Child(n));
    bind.On("TapPlace", this, &Places::Tapped);
}

GoodsItem& Places::Tile(int place) const {
    return PartOf<GoodsItem>(*places_.at(size_t(place)), "tile");
}

GoodsItem& Places::Fill(int place) {
    Tile(place).object->SetActive(true);
    return Tile(place);
}

void Places::Empty(int place) {
    Tile(place).object->SetActive(false);
}

void Places::SetShape(int place, SpriteRef shape) {
    auto& icon = PartOf<Image>(*places_.at(size_t(place)), "icon");
    icon.SetSprite(std::move(shape));
    icon.object->SetSize(ShapeSize);
}

void Places::Select(int place) {
    for (int n = 0; Object * one : places_) PartOf(*one, "select").SetActive(n++ == place);
}

void Places::SetBadge(int place, bool shown) {
    PartOf(*places_.at(size_t(place)), "badge").SetActive(shown);
}

void Places::SetPale(int place, bool pale) {
    if (auto* group = places_.at(size_t(place))->Get<Group>()) group->alpha = pale ? 0.55f : 1;
}

void Places::FlyIn(int place, const Object* from) {
    Object* tile = Tile(place).object;
    Tween::KillAll(tile);
    const Vec2 start = from ? Canvas::FromScreen(from->WorldRect().Center(), tile->Parent()) : Vec2{};
    const auto fly = [tile, start](float progress) {
        tile->SetAnchored(start * (1 - progress));
        tile->SetScale(1.3f - 0.3f * progress);
    };
    fly(0);
    Tween::Run(tile, 0.25f, fly).OnRealTime();
}

void Places::Tapped(int place) {
    ButtonSound::Play();
    if (onTap) onTap(place);
}
