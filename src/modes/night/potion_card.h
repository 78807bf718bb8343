#pragma once

#include "data/rules/night_rules.h"
#include "engine/scene/component.h"
#include "store/families/potions.h"

class Image;
class Label;

// A potion with its level and effect (template "PotionCard"): the equipped one, or the one that can replace
// it.
class PotionCard : public Component {
public:
    void Show(int potionIndex, const DataHandler::PotionPath& path);

    void Bind(Binder& bind) override;

private:
    Image* flask_ = nullptr;
    Label *level_ = nullptr, *effect_ = nullptr, *value_ = nullptr;
    Object* star_ = nullptr;
};
