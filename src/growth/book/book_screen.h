#pragma once

#include "growth/book/kill_upload.h"
#include "ui/plan/plan_screen.h"

class Label;
class MonstersPanel;
class SetsPanel;

// The monster book: monsters rise with their kills, sets with their monsters, and both make the hero
// stronger.
class BookScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    bool Badge() const override;
    std::string LockedText(const Opening&) const override;
    void EverySecond() override;

private:
    enum { Monsters, Sets };

    void Opened(const Opening& opening) override;
    void Closed() override;
    void TabEntered() override;
    void Draw() override;
    bool TabBadge(int tab) const override;

    void DrawStage();
    void ShowMember(int book);
    Routine RaiseMonster();
    Routine RaiseSet(int set);

    MonstersPanel* monsters_ = nullptr;
    SetsPanel* sets_ = nullptr;
    Label* name_ = nullptr;
    int onStage_ = 0;  // the monster
    KillUpload upload_;
};
