#pragma once

#include "growth/kit/collection_panel.h"

class TotalStrip;

// The collection of skills. It also shows the bonus for the sum of their levels, and can awaken all active or
// all passive skills at once.
class SkillsPanel : public CollectionPanel {
public:
    static const Kind Kinds[2];  // Active, passive.

    SkillsPanel(PlanScreen& screen) : CollectionPanel(screen, Kinds, PresetEditor::Kind::Skills) {}

    void Bind(Binder& bind) override;
    void Draw() override;

private:
    bool ShowsBothButtons() const override { return true; }
    int Count(int type) const override;
    Mastery MasteryOf(int type, int id) const override;
    int BonusLevels(int type) const override;
    int LevelUpPrice(int type, int id, int level) const override;
    void SetLevel(int id, int level) override;
    void Describe(int id, const Mastery& mastery, InfoLines& lines) override;
    LevelUp::Result Enhance(const Object* button, LevelUp levelUp) override;
    Routine Awaken(int id) override;
    Routine AwakenAll();
    bool ShowsActiveSkills() const;

    TotalStrip* total_ = nullptr;
    CostButton* awakenAll_ = nullptr;
    // One is visible while the hero uses the shown set, the other while he doesn't.
    Object *inUseNote_ = nullptr, *howToUseHint_ = nullptr;
};
