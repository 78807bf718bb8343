#pragma once

#include "engine/scene/component.h"

struct ScreenRow;

// A button that opens a screen: set.screen="Bag". It shows while that screen is there, with the screen's red
// dot and lock as its children "badge" and "lock".
class ScreenButton : public Component {
public:
    ScreenButton();
    ~ScreenButton() override;
    void Bind(Binder& bind) override;

    void SetScreen(const ScreenRow& row);
    void Show(bool wanted);  // the layout may leave it out
    void Refresh();
    static void RefreshAll();  // for a dot that must change within the frame

private:
    void Open();

    const ScreenRow* row_ = nullptr;
    bool wanted_ = true;
};
