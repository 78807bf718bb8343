#pragma once

#include "growth/kit/collection_panel.h"

class Image;
class PetAvatars;

// The collection of pets. The hero always uses the set that is shown, and its pets stand around him.
class PetsPanel : public CollectionPanel {
public:
    PetsPanel(PlanScreen& screen);

    void Bind(Binder& bind) override;
    void Draw() override;

private:
    void DrawExtras(const GoodsItem& tile, int id) const override;
    int Count(int type) const override;
    Mastery MasteryOf(int type, int id) const override;
    NewMarks* Marks() const override;
    int LevelUpPrice(int type, int id, int level) const override;
    void SetLevel(int id, int level) override;
    void Describe(int id, const Mastery& mastery, InfoLines& lines) override;
    LevelUp::Result Enhance(const Object* button, LevelUp levelUp) override;
    Routine Awaken(int id) override;

    PetAvatars* petAvatars_ = nullptr;
    Image* elementIcon_ = nullptr;
};
