/*
 * Draws one entry of a ranking and reports taps on it. Show keeps a copy of the entry, which the
 * tap handler later passes to onTap, so a reused row reports the player it showed last.
 */
#include "ui/plan/rank_row.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/emblems.h"
#include "ui/plan/tier_badge.h"

REGISTER_COMPONENT(RankRow)

namespace {

// The points move left to make room for the tier badge.
constexpr float PointsXBesideTier = -74, PointsX = -14;

}  // namespace

void RankRow::Bind(Binder& bind) {
    bind.Part("who", player_);
    bind.Part("medal", medal_);
    bind.Part("rank", rank_);
    bind.Part("points", points_);
    bind.Part("note", note_);
    bind.Part("tier", tier_);
    bind.Part("select", selectionFrame_);
    bind.On("Tapped", [this](const HandlerValue&) {
        if (onTap) onTap(entry_);
    });
}

void RankRow::Show(const RankEntry& entry) {
    entry_ = entry;
    player_->Show(entry.player);
    const SpriteRef medal = Emblems::OfRank(entry.rank);
    medal_->SetSprite(medal);
    // A rank without a medal gets a null sprite, so its image is hidden.
    medal_->object->SetActive(medal != nullptr);
    rank_->SetText(entry.rank > 0 ? std::to_string(entry.rank) : "-");
    points_->SetText(entry.points);
    note_->SetText(entry.note);
    tier_->Show(entry.tier);
    selectionFrame_->SetActive(entry.selected);
    const float pointsX = entry.tier > 0 ? PointsXBesideTier : PointsX;
    // Points and note share one x, and each keeps its own y.
    for (const Label* text : {points_, note_})
        text->object->SetAnchoredPosition({pointsX, text->object->AnchoredPosition().y});
}
