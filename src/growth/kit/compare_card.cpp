#include "growth/kit/compare_card.h"

#include <algorithm>

#include "data/records/armor.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/derived/texts.h"
#include "store/families/armor.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/part_of.h"
#include "ui/plan/lines.h"

REGISTER_COMPONENT(CompareCard)

namespace {

// Returns each kind of ability once. Those of the worn piece come first, as they may get lost.
std::vector<eEffectType> AbilitiesOf(const cArmor& piece, const cArmor* worn) {
    std::vector<eEffectType> kinds;
    for (const cArmor* one : {worn, &piece}) {
        if (!one) continue;
        for (const dAbility& ability : one->extras)
            if (std::ranges::count(kinds, ability.abilityType) == 0) kinds.push_back(ability.abilityType);
    }
    return kinds;
}

// Returns the sum of a piece's abilities of one kind.
int64_t AbilityOf(const cArmor& piece, eEffectType type) {
    int64_t sum = 0;
    for (const dAbility& ability : piece.extras)
        if (ability.abilityType == type) sum += ability.abilityValue;
    return sum;
}

}  // namespace

void CompareCard::Bind(Binder& bind) {
    bind.Part("picture", piece_);
    bind.Part("before", before_);
    bind.Part("before/picture", worn_);
    bind.Part("glow", glow_);
    bind.Part("nameText", name_);
    bind.Part("lines", lines_);
    bind.Part("mark", mark_);
    bind.Part("select", select_);
    bind.Value("aside", aside_);
}

void CompareCard::Show(const cArmor& piece, const cArmor* worn) {
    const bool compares = worn && worn != &piece, both = compares && aside_ != 0;
    piece_->SetArmor(piece);
    before_->SetActive(both);
    if (both) worn_->SetArmor(*worn);
    for (Object* part : {piece_->object, name_->object})
        part->SetAnchored({both ? aside_ : 0, part->Anchored().y});
    name_->SetText(FormatString::GetGoodsNameByRarity(piece.type, piece.id, piece.rarity));
    name_->color = GoodsLook::InkOf(piece.rarity);
    glow_->color = name_->color.WithAlpha(0.45f);

    lines_->Clear();
    const auto write = [&](eEffectType type, auto valueOf) {
        const int64_t value = valueOf(piece.type, piece.lv);
        if (compares)
            lines_->Compare(type, valueOf(worn->type, worn->lv), value);
        else
            lines_->Effect(type, value, worn ? Ink::Value : Ink::Better);
    };
    write(eEffectType::AtkBase, DataHandler::GetArmorAtk);
    write(eEffectType::HpBase, DataHandler::GetArmorHp);
    write(eEffectType::DefBase, DataHandler::GetArmorDef);

    const std::vector<eEffectType> abilities = AbilitiesOf(piece, compares ? worn : nullptr);
    if (abilities.empty()) return;
    aside_ != 0 ? lines_->Heading("all_extraefc") : lines_->Rule();
    for (const eEffectType type : abilities)
        if (compares)
            lines_->CompareAbility(type, AbilityOf(*worn, type), AbilityOf(piece, type));
        else
            lines_->Effect(type, AbilityOf(piece, type));
}

void CompareCard::SetMark(std::string key) {
    mark_->SetActive(!key.empty());
    PartOf<Label>(*mark_, "label").SetKey(std::move(key));
}

void CompareCard::SetSelected(bool selected) {
    select_->SetActive(selected);
}
