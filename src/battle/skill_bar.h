#pragma once

#include <array>
#include <string>

#include "combat/battle_skills.h"
#include "data/records/battle_type.h"

class Button;
class HudParts;
class Image;
class Label;
class Object;
class Hero;

// The hero's skills on the screen: what the preset in use holds, and how long each still cools down. One that
// is ready is queued with the hero where skills are used by themselves.
class SkillBar : public BattleSkills {
public:
    explicit SkillBar(const HudParts& parts);

    void SetSkillPreset();      // every skill begins on its whole cooldown
    void ResetSkillCooltime();  // all are ready
    void DecSkillCooltime(int key, float ftime);
    void TenthPassed(Hero& hero, eBattleType type);

    bool GetAuto() override { return bAutoSkill; }
    int PassiveOfPreset(int slot) const;  // below 0: none; the third slot is for other battles
    float Cooldown(size_t slot) const { return slots_[slot].left; }

private:
    // A place on the screen: empty, or with the picture and frame of what is in it.
    struct Face {
        Object* empty = nullptr;
        Image *bg = nullptr, *icon = nullptr;
    };
    struct Slot {
        Face face;
        Button* button = nullptr;
        Image* cover = nullptr;
        Label* txtSec = nullptr;
        int id = -1;
        float length = 1;
        float left = 0;  // below 0: ready, and queued when it was
    };
    static Face FaceOf(const HudParts& parts, const std::string& place);
    static void Show(const Face& face, int kind, int id);
    void SetSkillUi(Slot& slot);

    std::array<Button*, 6> btnSkillPresets{};
    std::array<Slot, 4> slots_;
    std::array<Face, 2> passives_;
    bool bAutoSkill;
};
