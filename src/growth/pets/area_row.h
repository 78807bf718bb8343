#pragma once

#include <vector>

#include "engine/scene/component.h"

class Expedition;
class GoodsItem;
class Image;
class Label;

// An area for expeditions on the shelf: what it asks for and brings, and how long its pets are still away.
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
