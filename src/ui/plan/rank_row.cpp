#include "ui/plan/rank_row.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/emblems.h"
#include "ui/plan/tier_badge.h"

REGISTER_COMPONENT(RankRow)

namespace {

constexpr float BesideTier = -74, AtTheEnd = -14;

}  // namespace

void RankRow::Bind(Binder& bind) {
    bind.Part("who", who_);
    bind.Part("medal", medal_);
    bind.Part("rank", rank_);
    bind.Part("points", points_);
    bind.Part("note", note_);
    bind.Part("tier", tier_);
    bind.Part("select", select_);
    bind.On("Tapped", [this](const HandlerValue&) {
        if (onTap) onTap(entry_);
    });
}

void RankRow::Show(const RankEntry& entry) {
    entry_ = entry;
    who_->Show(entry.who);
    const SpriteRef medal = Emblems::OfRank(entry.rank);
    medal_->SetSprite(medal);
    medal_->object->SetActive(medal != nullptr);
    rank_->SetText(entry.rank > 0 ? std::to_string(entry.rank) : "-");
    points_->SetText(entry.points);
    note_->SetText(entry.note);
    tier_->Show(entry.tier);
    select_->SetActive(entry.chosen);
    const float end = entry.tier > 0 ? BesideTier : AtTheEnd;
    for (const Label* text : {points_, note_}) text->object->SetAnchored({end, text->object->Anchored().y});
}
