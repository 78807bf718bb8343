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
    void ShowFaceDown(const HordeNightSelection& card);
    void TurnOver();  // Takes TurnSeconds of real time.

    void Bind(Binder& bind) override;

    static constexpr float TurnSeconds = 0.2f;

private:
    struct Face {
        int rarity = 0;
        std::string picture, name, text;
        std::string effectPicture;     // Only special effects have one.
        int slotNumber = 0;            // The slot whose skill it changes; 0 for none.
        int level = 0, awakening = 0;  // 0 for none.
        float cooldown = 0;            // Seconds.
        bool showsRarity = false;
    };
    static Face FaceOf(const HordeNightSelection& card);
    static Face FaceOfSkill(int type, int id);
    static Face FaceOfSpecial(const HordeNightSelection& card);

    Object *front_ = nullptr, *back_ = nullptr, *cooldown_ = nullptr, *special_ = nullptr;
    Image *frame_ = nullptr, *glow_ = nullptr, *plate_ = nullptr, *picture_ = nullptr, *mapPicture_ = nullptr,
          *rarityLetter_ = nullptr, *kindPicture_ = nullptr, *effectPicture_ = nullptr;
    Label *slotNumber_ = nullptr, *name_ = nullptr, *text_ = nullptr, *level_ = nullptr,
          *awakening_ = nullptr, *cooldownSeconds_ = nullptr;
};
