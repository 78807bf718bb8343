#pragma once

#include <functional>

#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class CostButton;
class DetailPane;

// Lists the goods in a pack, with the bonuses of its outfits and weapon skins, and sells it.
class PackContents : public Component {
public:
    std::function<void(int offer)> onBuy;

    void Open(int offer, SpriteRef picture);
    void Close();
    void Draw();  // Shows the current state of the open pack.
    bool IsOpen() const { return offer_ != 0; }

    void Bind(Binder& bind) override;

private:
    int offer_ = 0;
    SpriteRef picture_;
    DetailPane* detail_ = nullptr;
    CostButton* buy_ = nullptr;
};
