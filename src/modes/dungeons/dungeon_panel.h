#pragma once

#include <functional>

#include "engine/scene/component.h"

class CostButton;
class DetailPane;
class SelectableList;
class Toggle;
struct DungeonEntry;

// A dungeon on the battle menu's sheet: its levels, the power and rewards of the selected one, and buttons to
// enter and sweep the dungeon. A sweep wins the last won level again without a fight.
class DungeonPanel : public Component {
public:
    std::function<void(int count)> onSweep;

    void Show(const DungeonEntry& dungeon);  // Selects the level that the player has to win next.
    void Draw();

    void Bind(Binder& bind) override;

private:
    std::string EnterRefusal(int level) const;
    void Enter();
    void ConfirmSweep();

    const DungeonEntry* dungeon_ = nullptr;
    SelectableList* levelList_ = nullptr;
    DetailPane* detail_ = nullptr;
    Toggle* autoNext_ = nullptr;
    CostButton *sweep_ = nullptr, *enter_ = nullptr;
};
