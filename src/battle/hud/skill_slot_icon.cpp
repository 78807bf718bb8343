/*
 * Switches a slot between its empty picture and the icon and frame of a skill. Both constructors
 * find the same three parts, one by a path on the HUD and one below a given object. Show remembers
 * the last id, so it can be called for every drawing at little cost.
 */
#include "battle/hud/skill_slot_icon.h"

#include "assets/assets.h"
#include "battle/hud/hud_parts.h"
#include "data/records/goods.h"
#include "engine/ui/graphics.h"
#include "store/families/skills.h"
#include "ui/kit/part_of.h"

namespace {

constexpr int FirstSmallSkillFrame = 200;  // The number of the small frame for rarity 0. The others follow.

}  // namespace

SkillSlotIcon::SkillSlotIcon(const HudParts& parts, const std::string& path)
    : empty_(parts.Find(path + "/empty")),
      frame_(parts.Get<Image>(path + "/frame")),
      icon_(parts.Get<Image>(path + "/icon")) {}

SkillSlotIcon::SkillSlotIcon(Object& slot)
    : empty_(&PartOf(slot, "empty")),
      frame_(&PartOf<Image>(slot, "frame")),
      icon_(&PartOf<Image>(slot, "icon")) {}

void SkillSlotIcon::Show(int goodsType, int id) {
    // Only the id is compared. One icon must therefore keep to one goods type, as an active and a
    // passive skill with the same id would look unchanged.
    if (id_ == id) return;
    id_ = id;
    const bool filled = id > 0;
    empty_->SetActive(!filled);
    frame_->object->SetActive(filled);
    icon_->object->SetActive(filled);
    if (!filled) return;
    icon_->SetSprite(goodsType == GoodsType::ActiveSkill ? Assets::GetSmallSkillActiveIcon(id)
                                                         : Assets::GetSmallSkillPassiveIcon(id));
    // Rarity 3, for example, takes frame 203.
    frame_->SetSprite(
        Assets::GetGradeIcon(FirstSmallSkillFrame + DataHandler::GetSkillRarity(goodsType, id)));
}

Object* SkillSlotIcon::Icon() const {
    return icon_->object;
}
