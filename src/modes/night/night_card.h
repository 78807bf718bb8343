#pragma once

#include <string>

#include "data/records/night_survival.h"
#include "engine/scene/component.h"

class Image;
class Label;

// A card of a night (template "NightCard"): a skill, a map to land on or a special effect. It lies face down
// until TurnOver.
class NightCard : public Component {
public:
    void Lay(const HordeNightSelection& card);
    void Turn();  // Takes TurnSeconds of real time.

    void Bind(Binder& bind) override;

    static constexpr float TurnSeconds = 0.2f;

private:
    struct Face {
        int rarity = 0;
        std::string picture, name, text;
        std::string sign;              // Only special effects have one.
        int slot = 0;                  // The slot whose skill it changes; 0 for none.
        int level = 0, awakening = 0;  // 0 for none.
        float cooldown = 0;
        bool letter = false;
    };
    static Face FaceOf(const HordeNightSelection& card);
    static Face FaceOfSkill(int type, int id);
    static Face FaceOfSpecial(const HordeNightSelection& card);

    Object *front_ = nullptr, *back_ = nullptr, *wait_ = nullptr, *special_ = nullptr;
    Image *frame_ = nullptr, *glow_ = nullptr, *plate_ = nullptr, *picture_ = nullptr, *place_ = nullptr,
          *letter_ = nullptr, *kind_ = nullptr, *sign_ = nullptr;
    Label *slot_ = nullptr, *name_ = nullptr, *text_ = nullptr, *level_ = nullptr, *awakening_ = nullptr,
          *seconds_ = nullptr;
};
