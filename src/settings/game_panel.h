#pragma once

#include <array>
#include <vector>

#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class Button;
class Slider;
class Toggle;

// The settings of this device: volumes, a row for each switch, and the camera's zoom. All count at once.
class GamePanel : public Component {
public:
    void Bind(Binder& bind) override;
    void Draw();

private:
    void AddSwitches();
    void Zoom(int step);

    std::vector<Slider*> volumes_;  // by Volume
    Object* switchList_ = nullptr;
    std::vector<Toggle*> switches_;  // in the order of their table
    std::vector<Button*> zooms_;     // from the widest view to the closest
    SpriteRef plainZoom_, chosenZoom_;
};
