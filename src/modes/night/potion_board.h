#pragma once

#include <array>
#include <vector>

#include "data/rules/night_rules.h"
#include "engine/scene/object.h"
#include "store/families/potions.h"

class Image;

// The board of hexagons on which a potion is brewed (template "PotionBoard"): its path, the cells that the
// next step can reach, and the six effects at the ends of their spokes.
class PotionBoard : public Component {
public:
    void Show(int potionIndex, const DataHandler::PotionPath& path);
    void PlayHop();  // Moves the flask to the cell that the last step reached.

    void Bind(Binder& bind) override;

    static constexpr float HopSeconds = 0.4f;

private:
    void ShowCells(const DataHandler::PotionPath& path);
    void ShowPath(const DataHandler::PotionPath& path);

    std::vector<Image*> cells_, links_;
    Object* nodes_ = nullptr;
    std::array<Object*, 6> bestEffectMarks_{};  // Each marks the best effect for one potion.
    Image* flask_ = nullptr;
    Object* spark_ = nullptr;
    Vec2 previousPosition_;  // The flask's position before the last step.
};
