#pragma once

#include "growth/skills/skills_panel.h"
#include "ui/plan/plan_screen.h"

// The hero's skills, with a tab each for active and passive ones.
class SkillsScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;

private:
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    void TabEntered() override;
    void Draw() override { skills_.Draw(); }

    SkillsPanel skills_{*this};
};
