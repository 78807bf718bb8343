#pragma once

#include <string>

class HudParts;
class Image;
class Object;

// The picture of a skill slot: empty, or the icon and frame of the skill in it.
class SkillSlotIcon {
public:
    SkillSlotIcon(const HudParts& parts, const std::string& path);  // A slot on the HUD.
    explicit SkillSlotIcon(Object& slot);  // A slot on a screen, which has the same parts.
    void Show(int goodsType, int id);      // An id below 1 shows an empty slot.
    Object* Icon() const;

private:
    Object* empty_;
    Image *frame_, *icon_;
    int id_ = -2;  // Differs from every id, so that the first call of Show draws.
};
