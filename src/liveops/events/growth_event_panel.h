#pragma once

#include <vector>

#include "liveops/events/event_panel.h"

class CostButton;
class Image;
class QuestRow;
class RecyclingView;
class Tabs;
struct dQuest;

// The growth challenge: tasks for seven days. Only days on which the player signs in count, and each unlocks
// its own tasks. The first task of a day counts how many of the others were claimed.
class GrowthEventPanel : public EventPanel {
public:
    using EventPanel::EventPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    bool HasBadge() const override;
    bool IsOver() const override;
    std::string ProgressText() const override;

private:
    void ShowDay();
    void DrawDays();
    void ShowTask(QuestRow& row, const dQuest& task);
    void ClaimOne(int taskId);
    void ClaimAll();
    int SelectedDay() const;

    Tabs* days_ = nullptr;
    std::vector<Image*> prizes_;
    std::vector<Object*> doneMarks_;
    QuestRow* totalRow_ = nullptr;  // The task that counts the others.
    RecyclingView* list_ = nullptr;
    CostButton* claimAll_ = nullptr;
    std::vector<int> tasks_;  // The ids of the selected day's tasks, without the first one.
};
