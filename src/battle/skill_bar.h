#pragma once

#include <array>
#include <vector>

#include "combat/battle_skills.h"
#include "data/records/battle_type.h"

class Button;
class HudParts;
class Image;
class Label;
class Object;
class QZCharacter;

// The hero's skills on the screen: what the preset in use holds, and how long each still cools down. A slot
// that is ready and used by itself is queued with the hero.
class SkillBar : public BattleSkills {
public:
    explicit SkillBar(const HudParts& parts);

    void SetSkillPreset();      // every skill begins on its whole cooldown
    void ResetSkillCooltime();  // all are ready
    void DecSkillCooltime(int key, float ftime);
    void TenthPassed(QZCharacter& hero, eBattleType type);
    bool GetAuto() override { return bAutoSkill; }

private:
    struct Slot {
        int id = -1;
        float length = 1;
        float left = 0;  // below 0: ready, and told so
        Button* button;
        Image *bg, *icon, *cover;
        Object* empty;
        Label* txtSec;
    };
    struct Passive {
        Image *bg, *icon;
        Object* empty;
    };
    void SetSkillUi(Slot& slot);

    std::array<Button*, 6> btnSkillPresets{};
    std::array<Slot, 4> slots_{};
    std::array<Passive, 2> passives_{};
    bool bAutoSkill = false;
};
