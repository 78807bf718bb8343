#pragma once

#include "engine/scene/component.h"

class Label;
class Slider;

// Loads the game while the player sees a bar. It fetches the master tables and the player's data, puts them
// into the store in small steps, waits for pictures and figures, and opens the game scene.
class DataLoading : public Component {
public:
    void Bind(Binder& bind) override;
    void PrepareFigures();  // Draws the parts of all figures in advance, while the player sees the title.
    Routine Run(int server);

private:
    Routine LoadScene();
    void ShowStatus(const char* textKey);
    void ShowProgress(float progress);
    void ShowErrorAndQuit();

    Slider* bar_ = nullptr;
    Label *percent_ = nullptr, *status_ = nullptr;
    bool figuresReady_ = false;
};
