#pragma once

#include <string>

#include "engine/scene/component.h"

class GoodsItem;
class Image;
class Label;
class InfoLines;
struct cArmor;

// Compares a piece of armor and its abilities with the piece that a set has in the same slot. It is a card of
// a supply crate's offer (template "CompareCard") or a detail pane with both pictures ("ComparePane"). If the
// slot is empty or has this very piece, only this piece is shown. An arrow marks the higher level.
class CompareCard : public Component {
public:
    void Show(const cArmor& piece, const cArmor* equipped);  // `equipped` is null if the slot is empty.
    void SetMark(std::string key);  // Shows a text above the card, or none if the key is empty.
    void SetSelected(bool selected);

    void Bind(Binder& bind) override;

private:
    GoodsItem *piece_ = nullptr, *equipped_ = nullptr;
    Image* glow_ = nullptr;
    Label* name_ = nullptr;
    InfoLines* lines_ = nullptr;
    Object *equippedPart_ = nullptr, *mark_ = nullptr, *selectionFrame_ = nullptr;
    // Makes room for the picture of the equipped piece; 0 on a card, which shows only one picture.
    float pieceOffset_ = 0;
};
