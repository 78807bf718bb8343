#pragma once

#include <string>

#include "data/records/night_survival.h"
#include "engine/scene/component.h"

class Image;
class Label;

// A card of a night (template "NightCard"): a skill, a place to land or whatever else it brings. It lies face
// down until it is turned.
class NightCard : public Component {
public:
    void Lay(const HordeNightSelection& card);
    void Turn();  // within TurnSeconds, also while game time stands

    void Bind(Binder& bind) override;

    static constexpr float TurnSeconds = 0.2f;

private:
    struct Face {
        int rarity = 0;
        std::string picture, name, text;
        std::string sign;              // for what it does, beside the picture of its kind
        int slot = 0;                  // of the skill that it changes, from 1
        int level = 0, awakening = 0;  // 0: it has none
        float cooldown = 0;
        bool letter = false;  // its rarity is told, too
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
