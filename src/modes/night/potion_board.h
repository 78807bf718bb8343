#pragma once

#include <array>
#include <vector>

#include "data/rules/night_rules.h"
#include "engine/scene/object.h"
#include "store/families/potions.h"

class Image;

// The board of hexagons on which a potion grows (template "PotionBoard"): its way so far, the cells where its
// next step may lead, and the six effects at the ends of their spokes.
class PotionBoard : public Component {
public:
    void Show(int potion, const DataHandler::PotionPath& path);
    void Arrive();  // the flask hops to the cell that it has just reached, which sparkles

    void Bind(Binder& bind) override;

    static constexpr float HopSeconds = 0.4f;

private:
    void ShowCells(const DataHandler::PotionPath& path);
    void ShowWay(const DataHandler::PotionPath& path);

    std::vector<Image*> cells_, rings_;  // by the cells' numbers
    std::vector<Image*> links_;
    Object* nodes_ = nullptr;
    std::array<Object*, 6> homes_{};  // marks the effect that suits a potion best
    Image* flask_ = nullptr;
    Object* spark_ = nullptr;
    Vec2 before_;  // where the flask stood one step ago
};
