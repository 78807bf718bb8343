#pragma once

#include "engine/scene/component.h"

class Label;
class Slider;

// Behind the loading bar: fetches the master tables and the player's holdings, hands them to the store a part
// a frame, waits for pictures and figures, and changes to the game scene.
class DataLoading : public Component {
public:
    void Bind(Binder& bind) override;
    void DrawFigures();  // beside the frames, while the player reads the title
    Routine Run(int server);

private:
    Routine LoadScene();
    void Say(const char* key);
    void ShowProgress(float part);
    void Fail();

    Slider* bar_ = nullptr;
    Label *percent_ = nullptr, *status_ = nullptr;
    bool figuresDrawn_ = false;
};
