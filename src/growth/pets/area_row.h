#pragma once

#include <vector>

#include "engine/scene/component.h"

class Expedition;
class GoodsItem;
class Image;
class Label;

// A row for an expedition's area: the elements that it asks for, its rewards, and how long its pets will
// still be away.
class AreaRow : public Component {
public:
    void Show(const Expedition& expedition);

    void Bind(Binder& bind) override;

private:
    void ShowNote(const Expedition& expedition);

    Image* back_ = nullptr;
    Label *name_ = nullptr, *note_ = nullptr, *condition_ = nullptr;
    Object *elementLine_ = nullptr, *findLine_ = nullptr, *closed_ = nullptr, *dot_ = nullptr;
    std::vector<Image*> elements_;
    std::vector<GoodsItem*> finds_;
};
