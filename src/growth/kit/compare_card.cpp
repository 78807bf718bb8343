/*
 * Draws one piece of armor on a card or pane and, where another piece is equipped, what would
 * change by switching to it. Bind finds the parts of the template, and whether the template sets
 * an offset for the picture decides between the two layouts. Show then rebuilds pictures, name and
 * lines from the records it is given and keeps no pointer to them, so it has to be called again
 * after a piece changes. The mark and the selection frame are independent of Show.
 */
#include "growth/kit/compare_card.h"

#include <algorithm>

#include "core/localization_text.h"
#include "data/records/armor.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "growth/kit/stat_line.h"
#include "store/derived/texts.h"
#include "store/families/armor.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/part_of.h"
#include "ui/plan/info_lines.h"

REGISTER_COMPONENT(CompareCard)

namespace {

// Returns the types of both pieces' extra abilities, each once. Those of the equipped piece come first, as
// the player may lose them.
std::vector<eEffectType> AbilityTypes(const cArmor& piece, const cArmor* equipped) {
    // Keeps the order of first appearance. If the equipped piece has types A and B and the new one
    // B and C, the result is A, B, C.
    std::vector<eEffectType> types;
    for (const cArmor* armor : {equipped, &piece}) {
        if (!armor) continue;
        for (const dAbility& ability : armor->extras)
            if (std::ranges::count(types, ability.abilityType) == 0) types.push_back(ability.abilityType);
    }
    return types;
}

// Returns the sum of a piece's extra abilities of one type.
int64_t AbilitySum(const cArmor& piece, eEffectType type) {
    // A piece can have the same type more than once: values of 3 and 5 give 8. A type that it
    // lacks gives 0, which lets a comparison show an ability that is gained or lost.
    int64_t sum = 0;
    for (const dAbility& ability : piece.extras)
        if (ability.abilityType == type) sum += ability.abilityValue;
    return sum;
}

}  // namespace

void CompareCard::Bind(Binder& bind) {
    bind.Part("picture", piece_);
    bind.Part("before", equippedPart_);
    bind.Part("before/picture", equipped_);
    bind.Part("glow", glow_);
    bind.Part("nameText", name_);
    bind.Part("lines", lines_);
    bind.Part("mark", mark_);
    bind.Part("select", selectionFrame_);
    bind.Value("aside", pieceOffset_);
}

void CompareCard::Show(const cArmor& piece, const cArmor* equipped) {
    const bool isPane = pieceOffset_ != 0;
    // Compares addresses, not contents, so `piece` must be the equipped record itself, not a copy,
    // to be recognized as equipped. A card compares the numbers too, but shows only its own
    // picture.
    const bool compares = equipped && equipped != &piece, showsBoth = compares && isPane;
    piece_->SetArmor(piece);
    // An empty slot counts as lower than any piece. If the piece is the equipped one, its level
    // isn't above itself, and no arrow appears.
    piece_->SetMarks({.higherLevel = !equipped || piece.lv > equipped->lv});
    equippedPart_->SetActive(showsBoth);
    if (showsBoth) {
        equipped_->SetArmor(*equipped);
        equipped_->SetMarks({.higherLevel = equipped->lv > piece.lv});
    }
    // Also resets the position to 0, because the same pane may have shown two pictures before. The
    // height stays as it was.
    for (Object* part : {piece_->object, name_->object})
        part->SetAnchoredPosition({showsBoth ? pieceOffset_ : 0, part->AnchoredPosition().y});
    name_->SetText(FormatString::GetGoodsNameByRarity(piece.type, piece.id, piece.rarity));
    name_->color = GoodsLook::TextColorOf(piece.rarity);
    glow_->color = name_->color.WithAlpha(0.45f);

    lines_->Clear();
    // `valueOf` looks up a base value by armor type and level. Without a comparison, the color
    // tells the two cases apart: the equipped piece itself gets the plain one, a piece for an
    // empty slot the better one.
    const auto compare = [&](eEffectType type, auto valueOf) {
        const int64_t value = valueOf(piece.type, piece.lv);
        if (compares)
            lines_->AddComparison(type, valueOf(equipped->type, equipped->lv), value);
        else
            lines_->AddEffect(type, value, equipped ? TextColors::Value : TextColors::Better);
    };
    compare(eEffectType::AtkBase, DataHandler::GetArmorAtk);
    compare(eEffectType::HpBase, DataHandler::GetArmorHp);
    compare(eEffectType::DefBase, DataHandler::GetArmorDef);

    // Passes null if the piece is itself equipped, as there is nothing to compare then.
    const std::vector<eEffectType> abilities = AbilityTypes(piece, compares ? equipped : nullptr);
    constexpr size_t maxBelowHeading = 4;  // A card has no room for more.
    // Five types on a card get a plain separator in place of the heading; a pane has the heading
    // in any case.
    isPane || abilities.size() <= maxBelowHeading ? lines_->AddHeading("all_extraefc")
                                                  : lines_->AddSeparator();
    if (abilities.empty()) lines_->AddValue(LocalizationText::GetText("all_none"), {});
    for (const eEffectType type : abilities) {
        const std::string name = FormatString::TextEffectTitle(type) + LimitNote(type);
        const int64_t value = AbilitySum(piece, type);
        if (compares)
            lines_->AddAbilityComparison(name, type, AbilitySum(*equipped, type), value);
        else
            lines_->AddValue(name, "+" + FormatString::TextEffectValue(type, value));
    }
}

void CompareCard::SetMark(std::string key) {
    mark_->SetActive(!key.empty());
    PartOf<Label>(*mark_, "label").SetKey(std::move(key));
}

void CompareCard::SetSelected(bool selected) {
    selectionFrame_->SetActive(selected);
}
