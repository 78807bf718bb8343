#pragma once

#include <string>

#include "engine/scene/component.h"

class GoodsItem;
class Image;
class Label;
class Lines;
struct cArmor;

// A piece of armour against the one that is worn in its place, with the abilities of both: as a card of an
// offer ("CompareCard"), or as the detail pane with both pictures ("ComparePane"). With nothing to compare it
// with, it stands alone.
class CompareCard : public Component {
public:
    void Show(const cArmor& piece, const cArmor* worn);  // `worn` is null if that place is empty
    void SetMark(std::string key);                       // a text above the card; none if it is empty
    void SetSelected(bool selected);

    void Bind(Binder& bind) override;

private:
    GoodsItem *piece_ = nullptr, *worn_ = nullptr;
    Image* glow_ = nullptr;
    Label* name_ = nullptr;
    Lines* lines_ = nullptr;
    Object *before_ = nullptr, *mark_ = nullptr, *select_ = nullptr;
    float aside_ =
        0;  // how far the piece steps aside for the worn one's picture; 0 on a card, which has none
};
