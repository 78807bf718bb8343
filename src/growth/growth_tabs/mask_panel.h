#pragma once

#include <array>
#include <optional>

#include "data/records/answers/makeup.h"
#include "data/records/move_type.h"
#include "data/rules/mask_rules.h"
#include "ui/plan/tab_panel.h"

class Avatar;
class CostButton;
class DetailPane;
class Gauge;
class Image;
class Label;
class InfoLines;
class Object;
class Toggle;

// The tab for masks. The player paints the four parts of a mask, each of which adds to the chance of success.
// Then he tries to put it on, and a success gives the next level. He can spend a wrench on a try to raise the
// chance further.
class MaskPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void Leave() override;
    bool HasBadge() const override;  // Returns whether the player can pay the next step.

private:
    void DrawParts();
    void DrawChance();
    void DrawEffects();
    void DrawButtons();
    void DressHero();

    Routine Paint();
    Routine Wipe();
    Routine PutOn();
    bool HandleAnswer(const std::optional<nMakeupReturn>& answer);
    Routine BlockInput();

    struct Shake {
        float strength;  // The greatest distance of the parts from their place, in points.
        int perSecond;   // Movements a second.
    };
    static constexpr Shake LightShake{5, 5}, StrongShake{10, 8};
    void ShakeParts(const Shake& shake);

    Avatar* hero_ = nullptr;
    Object *partGrid_ = nullptr, *oddsPane_ = nullptr, *bestMaskPane_ = nullptr, *smoke_ = nullptr;
    std::array<Object*, MaskRules::PartCount> parts_{};
    Label *chance_ = nullptr, *wrenchRate_ = nullptr;
    Image* bestMask_ = nullptr;
    Gauge* chanceBar_ = nullptr;
    InfoLines* chanceLines_ = nullptr;
    Toggle* wrenchToggle_ = nullptr;
    DetailPane* detail_ = nullptr;
    CostButton *paint_ = nullptr, *wipe_ = nullptr, *putOn_ = nullptr;
};
