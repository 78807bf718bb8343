/*
 * Creates a hidden bar for every place on the battlefield and later picks the bar by the fighter's
 * place. Follow ties that bar to the fighter's object, and Show displays the health that is left.
 */
#include "battle/fighter_bars.h"

#include "combat/creature_base.h"
#include "engine/ui/screen_file.h"
#include "ui/hp_bar.h"
#include "ui/qz_trace_target.h"

namespace {

constexpr float HeroHeight = 2.5f;
constexpr Vec2 MonsterBar{92, 15};

}  // namespace

FighterBars::FighterBars(Object& layer) {
    for (int i = 0; i < Battlefield::Places; ++i) {
        Object* made = ScreenFile::Make("FighterBar", &layer);
        made->Rename("hpbar" + std::to_string(i));
        made->SetActive(false);
        // The other bars keep the size that the template gives them.
        if (Battlefield::IsMonster(i)) made->SetSize(MonsterBar);
        bars_[size_t(i)] = {made->Get<HpBar>(), made->Get<QZTraceTarget>()};
    }
}

void FighterBars::Follow(const CreatureBase& fighter) {
    bars_[size_t(fighter.Place())].trace->SetTarget(fighter.object, HeroHeight);
}

void FighterBars::Show(const CreatureBase& fighter, float left) {
    const Bar& bar = bars_[size_t(fighter.Place())];
    // The offset depends on the monster's type, so it is set again before the bar appears.
    if (Battlefield::IsMonster(fighter.Place())) bar.trace->ReSetoffsetY(fighter.GetMonType());
    bar.bar->ShowHpBar(left);
}

void FighterBars::HideAll() {
    for (const Bar& bar : bars_)
        if (bar.bar->IsOn()) bar.bar->HideHpBar();
}
