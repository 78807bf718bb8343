/*
 * Fills a panel with one piece of armour. The three base values are worked out from its type and
 * level, while the extras come from the record itself. Show rewrites each label, so one panel can
 * serve many pieces, but Bind must have run before it.
 */
#include "ui/goods/compare_item.h"

#include "core/format_string.h"
#include "core/global.h"
#include "data/records/armor.h"
#include "data/store/armor.h"
#include "data/store/texts.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"

REGISTER_COMPONENT(CompareItem)

void CompareItem::Bind(Binder& bind) {
    bind.Part("plate", plate_);
    bind.Part("tile", tile_);
    bind.Part("lock", lock_);
    bind.Part("name", name_);
    for (size_t i = 0; i < values_.size(); ++i) bind.Part("values/value" + std::to_string(i), values_[i]);
    for (size_t i = 0; i < extraValues_.size(); ++i) {
        bind.Part("extras/name" + std::to_string(i), extraNames_[i]);
        bind.Part("extras/value" + std::to_string(i), extraValues_[i]);
    }
}

void CompareItem::Show(const cArmor& armor, bool locked) {
    using namespace FormatString;
    // Keeps the table index between 0 and RMax; a rarity of -1 becomes 0.
    const auto rarity = static_cast<size_t>(std::clamp(armor.rarity, 0, static_cast<int>(cGoods::RMax)));
    // Rarities 0 and 1 take their plate from the gradient colors, higher ones from the title
    // colors.
    plate_->color = rarity < 2 ? Global::RarityGradientColors[rarity] : Global::RarityTitleColors[rarity];
    name_->SetText(GetGoodsNameByRarity(armor.type, armor.id, armor.rarity));
    lock_->SetActive(locked);
    values_[0]->SetText(
        TextEffectValue(eEffectType::AtkBase, DataHandler::GetArmorAtk(armor.type, armor.lv)));
    values_[1]->SetText(TextEffectValue(eEffectType::HpBase, DataHandler::GetArmorHp(armor.type, armor.lv)));
    values_[2]->SetText(
        TextEffectValue(eEffectType::DefBase, DataHandler::GetArmorDef(armor.type, armor.lv)));
    for (size_t i = 0; i < extraValues_.size(); ++i) {
        const dAbility extra = i < armor.extras.size() ? armor.extras[i] : dAbility{};
        // With two extras, the last two slots are emptied, so nothing remains from the piece shown
        // before.
        const bool there = i < armor.extras.size();
        extraNames_[i]->SetText(there ? TextEffectTitle(extra.abilityType) : std::string());
        extraValues_[i]->SetText(there ? TextEffectValue(extra.abilityType, extra.abilityValue)
                                       : std::string());
    }
    // This has to follow the loop, which has just emptied the label.
    if (armor.extras.empty()) extraNames_[0]->SetKey("all_none");
    tile_->SetGoodsRarity(armor.type, armor.id, armor.rarity, armor.grade);
    tile_->SetCount(TextLevel(armor.lv));
}
