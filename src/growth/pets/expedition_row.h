#pragma once

#include <vector>

#include "engine/scene/component.h"

class Expedition;
class GoodsItem;
class Image;
class Label;

// A row for an expedition's area: the elements that it asks for, its rewards, and how long its pets will
// still be away.
class ExpeditionRow : public Component {
public:
    void Show(const Expedition& expedition);

    void Bind(Binder& bind) override;

private:
    void ShowNote(const Expedition& expedition);

    Image* background_ = nullptr;
    Label *name_ = nullptr, *note_ = nullptr, *lockReason_ = nullptr;
    Object *elementLine_ = nullptr, *rewardLine_ = nullptr, *lockedPane_ = nullptr;
    std::vector<Image*> elements_;
    std::vector<GoodsItem*> rewards_;
};
