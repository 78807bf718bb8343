/*
 * Makes one bar for each slot on the battlefield and finds it again by the fighter's slot. Follow
 * fits the bar to a fighter's rank and attaches it to him. Show passes on his health fraction, and
 * the bar then disappears by itself after a moment.
 */
#include "battle/hud/fighter_bars.h"

#include "battle/hud/hp_bar.h"
#include "battle/hud/trace_target.h"
#include "combat/fighters/fighter.h"
#include "engine/ui/screen_file.h"

namespace {

constexpr Vec2 BarSize(Rank rank) {
    switch (rank) {
        case Rank::Common: return {66, 11};
        case Rank::Elite: return {110, 14};
        case Rank::Boss:
        case Rank::BigBoss: return {190, 18};
        default: return {110, 15};
    }
}

// Returns the units between the fighter's feet and his bar.
float BarHeight(const Fighter& fighter) {
    // Type decides first, and rank matters only for the small ones: a small elite gets 3.5 units,
    // the same as a medium monster of any rank.
    switch (fighter.MonsterType()) {
        case eMonsterType::Invisible: return 1000;  // Out of sight.
        case eMonsterType::SmallMonster:
        case eMonsterType::SmallObject:
            return fighter.GetRank() == Rank::Elite ? 3.5f : 2.5f;  // Elites are larger than common monsters.
        case eMonsterType::MediumMonster:
        case eMonsterType::MediumObject: return 3.5f;
        case eMonsterType::BigMonster:
        case eMonsterType::BigObject: return 5.5f;
        default: return 2.2f;
    }
}

}  // namespace

FighterBars::FighterBars(Object& monsterLayer, Object& heroLayer) {
    for (size_t i = 0; i < bars_.size(); ++i) {
        // The array has HeroSlot + 1 entries, so a slot number is the index of its bar without
        // conversion.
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
    // A slot's bar passes from one fighter to the next, so its size is set anew for each one.
    trace->object->SetSize(BarSize(fighter.GetRank()));
    trace->SetTarget(fighter.object, BarHeight(fighter));
}

void FighterBars::Show(const Fighter& fighter) {
    const Bar& bar = bars_[size_t(fighter.Slot())];
    // The height is worked out again at each change of health, so it fits the fighter's present
    // type and rank.
    bar.trace->SetHeight(BarHeight(fighter));
    bar.bar->Show(fighter.HealthFraction());
}

void FighterBars::HideAll() {
    for (const Bar& bar : bars_)
        if (bar.bar->IsOn()) bar.bar->Hide();
}
