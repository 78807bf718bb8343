#pragma once

#include <functional>
#include <vector>

#include "engine/draw/sprite.h"
#include "engine/scene/object.h"

class GoodsItem;

// The places around the hero that hold what he wears or takes along.
class Places : public Component {
public:
    static constexpr int None = -1;

    std::function<void(int place)> onTap;

    int Count() const { return int(places_.size()); }
    GoodsItem& Fill(int place);  // shows and returns its tile
    void Empty(int place);
    void SetShape(int place, SpriteRef shape);  // of what belongs there, in place of the plus
    void Select(int place);
    void SetBadge(int place, bool shown);
    void SetPale(int place, bool pale);
    void FlyIn(int place, const Object* from);  // animates its tile from that object; null: from the middle

    void Bind(Binder& bind) override;

private:
    GoodsItem& Tile(int place) const;
    void Tapped(int place);

    std::vector<Object*> places_;
};
