#include "battle/hud/fighter_bars.h"

#include <algorithm>
#include <cmath>

#include "battle/field/battle_camera.h"
#include "battle/hud/hp_bar.h"
#include "battle/hud/trace_target.h"
#include "battle/spawn/spawn_order.h"
#include "combat/fighters/fighter.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/screen_file.h"

namespace {

constexpr float HeroBarHeight = 2.5f;     // Units above the feet.
constexpr float HeadGap = 0.4f;           // Units between a head and its bar.
constexpr float MinBossBarHeight = 7.8f;  // A boss's bar stays above the damage numbers over its face.
// The smallest distance between a monster's bar and the hero's, in units.
constexpr Vec2 MinHeroBarDistance{4, 0.7f};
constexpr Vec2 BarSpacing{6, 3};  // Points between a common monster's bar and any other.
// An empty bar soon disappears, because it is in the way.
constexpr float EmptyBarSeconds = 0.15f;

constexpr Vec2 BarSize(Rank rank) {
    switch (rank) {
        case Rank::Common: return {66, 11};
        case Rank::Elite: return {110, 14};
        case Rank::Boss:
        case Rank::BigBoss: return {190, 18};
        default: return {110, 15};
    }
}

// A common monster whose feet are in this area would cover the hero with its bar. In units from his feet.
constexpr Rect HeroArea{-1.9f, -2.9f, 3.8f, 3.2f};

}  // namespace

FighterBars::FighterBars(Object& monsterLayer, Object& heroLayer, const Fighter& hero) : hero_(hero) {
    for (size_t i = 0; i < bars_.size(); ++i) {
        const bool monster = Battlefield::IsMonsterSlot(int(i));
        Object* bar = ScreenFile::MakeFromTemplate(monster ? "EnemyBar" : "FighterBar",
                                                   monster ? &monsterLayer : &heroLayer);
        bar->Rename("hpbar" + std::to_string(i));
        const Bar& added = bars_[i] = {bar->Get<HpBar>(), bar->Get<TraceTarget>()};
        added.bar->Show(0.5f);  // Finds its parts now, so that the fight doesn't have to.
        added.bar->Hide();
    }
}

void FighterBars::Follow(const Fighter& fighter) {
    TraceTarget* trace = bars_[size_t(fighter.Slot())].trace;
    trace->object->SetSize(BarSize(fighter.GetRank()));
    trace->SetTarget(fighter.object, HeroBarHeight);
    if (fighter.GetRank() != Rank::Common) trace->KeepInView();
}

float FighterBars::HeadHeight(const Fighter& monster) {
    Bar& bar = bars_[size_t(monster.Slot())];
    const SkeletonView& skeleton = monster.Skeleton();
    // In a game that draws nothing, no figure has drawings to measure.
    if (const SkeletonData* figure = skeleton.Data().get();
        figure && figure != bar.figure && figure->IsDrawn()) {
        bar.figure = figure;
        bar.headHeight = figure->Bounds().Top() * skeleton.object->Scale().y * FighterScale;
    }
    return bar.headHeight;
}

float FighterBars::BarHeight(const Fighter& monster) {
    const float height = HeadHeight(monster) + HeadGap;
    return monster.GetRank() >= Rank::Boss ? std::max(height, MinBossBarHeight) : height;
}

float FighterBars::TopOf(const Fighter& monster) {
    return BarHeight(monster) + HeadGap;  // The gap is larger than half a bar.
}

float FighterBars::FreeBarHeight(const Fighter& monster) {
    const float height = BarHeight(monster);
    const Vec2 distance = (monster.Position() - hero_.Position()).XY() + Vec2{0, height - HeroBarHeight};
    const bool touchesHeroBar =
        std::abs(distance.x) < MinHeroBarDistance.x && std::abs(distance.y) < MinHeroBarDistance.y;
    return touchesHeroBar ? height + MinHeroBarDistance.y - distance.y : height;
}

void FighterBars::Show(const Fighter& fighter) {
    const float health = fighter.HealthFraction();
    Bar& bar = bars_[size_t(fighter.Slot())];
    const bool common = fighter.GetRank() == Rank::Common;
    if (common && HeroArea.Contains((fighter.Position() - hero_.Position()).XY())) return bar.bar->Hide();
    if (Battlefield::IsMonsterSlot(fighter.Slot())) bar.trace->SetHeight(FreeBarHeight(fighter));
    const bool appears = !bar.bar->IsOn();
    bar.bar->Show(health);
    if (health <= 0) bar.bar->ShowFor(EmptyBarSeconds);
    if (!appears) return;
    const Rect area = bar.bar->object->WorldRect();
    if (common && !IsFree(area)) return bar.bar->Hide();
    occupiedAreas_.push_back(area);
}

void FighterBars::Step() {
    occupiedAreas_ = BattleCamera::VisiblePanels();
    for (int slot = Battlefield::HeroSlot; slot >= 0; --slot) {  // The hero first, common monsters last.
        HpBar& bar = *bars_[size_t(slot)].bar;
        if (!bar.IsOn()) continue;
        const Rect area = bar.object->WorldRect();
        if (CommonSlots.Has(slot) && !IsFree(area))
            bar.Hide();
        else
            occupiedAreas_.push_back(area);
    }
}

bool FighterBars::IsFree(const Rect& area) const {
    return std::ranges::none_of(occupiedAreas_, [&area](const Rect& other) {
        return area.x < other.Right() + BarSpacing.x && other.x < area.Right() + BarSpacing.x &&
               area.y < other.Top() + BarSpacing.y && other.y < area.Top() + BarSpacing.y;
    });
}

void FighterBars::HideAll() {
    for (const Bar& bar : bars_)
        if (bar.bar->IsOn()) bar.bar->Hide();
}
