#pragma once

#include "data/records/move_type.h"
#include "engine/scene/component.h"

struct ScreenRow;

// A button that opens a screen: set.screen="Bag", and with set.jump="302" one of its tabs. It is hidden if
// the game has no such screen. Its children "badge" and "lock" show the screen's red dot and whether it is
// locked.
class ScreenButton : public Component {
public:
    ScreenButton();
    ~ScreenButton() override;
    void Bind(Binder& bind) override;

    void SetScreen(const ScreenRow& row);
    void Show(bool allowed);  // False hides it even if its screen exists.
    void Refresh();
    static void RefreshAll();  // Call this if a red dot must change at once.

private:
    void Open();

    const ScreenRow* row_ = nullptr;
    eMoveType jump_ = eMoveType::None;
    bool allowed_ = true;
};
