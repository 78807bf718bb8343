#pragma once

#include <vector>

#include "engine/scene/component.h"

class Fade;
class GamePopup;

// The back key closes what lies on top: popups, then screens, then the main menu. The same order tells what
// the player is looking at. Views are named by codes above 0.
class BackKey : public Component {
public:
    void Bind(Binder& bind) override;
    void Frame() override;

    int Back(bool quit);      // one step; with `quit` the last one asks whether to leave
    void BackAll(bool quit);  // until nothing is left that can be closed
    int TopView() const;

private:
    struct Popups {
        int code;
        std::vector<GamePopup*> pool;  // the last one lies on top
    };
    int Top(bool close) const;  // of popups and screens
    std::vector<const GamePopup*> OpenPopups() const;
    std::vector<int> OpenScreens() const;  // the main menu among them

    std::vector<Popups> popups_;
    Fade* fade_ = nullptr;
    float fBackTick = 1;  // real seconds during which the key isn't read
};
