#pragma once

#include <vector>

#include "engine/draw/sprite.h"
#include "ui/plan/tab_panel.h"

class Button;
class InnerPopups;
class Object;
class Slider;
class Toggle;

// The settings of this device: volumes, a row for each switch, the camera's zoom and the language. Each
// change takes effect immediately.
class GamePanel : public TabPanel {
public:
    GamePanel(PlanScreen& screen, InnerPopups& popups) : TabPanel(screen), popups_(popups) {}

    void Bind(Binder& bind) override;
    void Draw() override;

private:
    void AddSwitches();
    void SelectZoom(int level);
    void OpenLanguagePopup();
    void ApplyLanguage();
    void SaveNow();

    InnerPopups& popups_;
    std::vector<Slider*> volumeSliders_;  // Indexed by Volume.
    Object* switchList_ = nullptr;
    std::vector<Toggle*> switches_;     // In the order of SwitchTable.
    std::vector<Button*> zoomButtons_;  // From the widest view to the closest.
    std::vector<Toggle*> languages_;    // In the order of their popup.
    SpriteRef normalZoomSprite_, selectedZoomSprite_;
};
