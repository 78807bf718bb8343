#pragma once

#include "data/records/move_type.h"
#include "engine/scene/component.h"

struct ScreenRow;

// A button that opens a screen: set.screen="Bag", and with set.jump="302" one of its tabs. It is hidden if
// the game has no such screen, and shows the screen's red dot and lock by its children "badge" and "lock".
class ScreenButton : public Component {
public:
    ScreenButton();
    ~ScreenButton() override;
    void Bind(Binder& bind) override;

    void SetScreen(const ScreenRow& row);
    void Show(bool wanted);  // false hides it even if its screen exists
    void Refresh();
    static void RefreshAll();  // for a red dot that must change at once

private:
    void Open();

    const ScreenRow* row_ = nullptr;
    eMoveType jump_ = eMoveType::None;
    bool wanted_ = true;
};
