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
    bind.Part("bgname", imgTitle);
    bind.Part("GoodsItem", goodsItem);
    bind.Part("GoodsItem/txtLv", txtLv);
    bind.Part("lock", lock_);
    bind.Part("txtName", txtName);
    const auto child = [](const char* parent, size_t n) {
        return std::string(parent) + "/[" + std::to_string(n) + "]";
    };
    for (size_t i = 0; i < values_.size(); ++i) bind.Part(child("bgefc", i + values_.size()), values_[i]);
    for (size_t i = 0; i < txtExtras.size(); ++i) {
        bind.Part(child("bgextra", i), txtExtraTs[i]);
        bind.Part(child("bgextra", i + txtExtras.size()), txtExtras[i]);
    }
}

void CompareItem::SetLock(bool shown) {
    lock_->SetActive(shown);
}

void CompareItem::SetData(const cArmor& armor) {
    using namespace FormatString;
    const auto rarity = static_cast<size_t>(std::clamp(armor.rarity, 0, static_cast<int>(cGoods::RMax)));
    imgTitle->color = rarity < 2 ? Global::RarityGradientColors[rarity] : Global::RarityTitleColors[rarity];
    txtName->SetText(GetGoodsNameByRarity(armor.type, armor.id, armor.rarity));
    txtLv->SetText(TextLevel(armor.lv));
    values_[0]->SetText(
        TextEffectValue(eEffectType::AtkBase, DataHandler::GetArmorAtk(armor.type, armor.lv)));
    values_[1]->SetText(TextEffectValue(eEffectType::HpBase, DataHandler::GetArmorHp(armor.type, armor.lv)));
    values_[2]->SetText(
        TextEffectValue(eEffectType::DefBase, DataHandler::GetArmorDef(armor.type, armor.lv)));
    for (size_t i = 0; i < txtExtras.size(); ++i) {
        const dAbility extra = i < armor.extras.size() ? armor.extras[i] : dAbility{};
        const bool there = i < armor.extras.size();
        txtExtraTs[i]->SetText(there ? TextEffectTitle(extra.abilityType) : std::string());
        txtExtras[i]->SetText(there ? TextEffectValue(extra.abilityType, extra.abilityValue) : std::string());
    }
    if (armor.extras.empty()) txtExtraTs[0]->SetKey("all_none");
    goodsItem->SetGoodsRarity(armor.type, armor.id, armor.rarity, armor.grade);
}
