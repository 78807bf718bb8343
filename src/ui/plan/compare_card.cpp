/*
 * Sets a piece of armor against the one that is worn. Show fills both tiles, colors the name by
 * rarity, and rebuilds the lines: first the three base values compared, then the extra effects of
 * the new piece. The marks for best and selected have their own setters, and Show leaves them as
 * they are.
 */
#include "ui/plan/compare_card.h"

#include "data/records/armor.h"
#include "data/store/armor.h"
#include "data/store/texts.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_look.h"
#include "ui/plan/lines.h"

REGISTER_COMPONENT(CompareCard)

namespace {

void ShowPiece(GoodsItem& tile, const cArmor& piece) {
    tile.SetGoodsRarity(piece.type, piece.id, piece.rarity, piece.grade);
    tile.SetLevel(piece.lv);
}

}  // namespace

void CompareCard::Bind(Binder& bind) {
    bind.Part("picture", piece_);
    bind.Part("before", before_);
    bind.Part("before/picture", worn_);
    bind.Part("glow", glow_);
    bind.Part("txtName", name_);
    bind.Part("lines", lines_);
    bind.Part("best", best_);
    bind.Part("select", select_);
}

// worn may be null, in which case its tile is emptied and the comparison starts from 0.
void CompareCard::Show(const cArmor& piece, const cArmor* worn) {
    ShowPiece(*piece_, piece);
    if (worn) ShowPiece(*worn_, *worn);
    if (!worn) worn_->SetEmpty();
    name_->SetText(FormatString::GetGoodsNameByRarity(piece.type, piece.id, piece.rarity));
    name_->color = GoodsLook::InkOf(piece.rarity);
    // Takes the color from the name, so it must follow the line above.
    glow_->color = name_->color.WithAlpha(0.45f);

    lines_->Clear();
    // Base values depend on type and level alone. If valueOf gives 50 for the piece, the line
    // compares 0 with 50 when nothing is worn.
    const auto compare = [&](eEffectType type, auto valueOf) {
        lines_->Compare(type, worn ? valueOf(worn->type, worn->lv) : 0, valueOf(piece.type, piece.lv));
    };
    compare(eEffectType::AtkBase, DataHandler::GetArmorAtk);
    compare(eEffectType::HpBase, DataHandler::GetArmorHp);
    compare(eEffectType::DefBase, DataHandler::GetArmorDef);
    if (piece.extras.empty()) return;
    // The extras get a heading if the part with the worn piece is active, else just a rule.
    before_->ActiveSelf() ? lines_->Heading("all_extraefc") : lines_->Rule();
    for (const dAbility& extra : piece.extras) lines_->Effect(extra.abilityType, extra.abilityValue);
}

void CompareCard::SetBest(bool best) {
    best_->SetActive(best);
}

void CompareCard::SetSelected(bool selected) {
    select_->SetActive(selected);
}
