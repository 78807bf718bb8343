#include "battle/hud/fighter_bars.h"

#include "combat/fighters/fighter.h"
#include "engine/ui/screen_file.h"
#include "ui/field/hp_bar.h"
#include "ui/field/trace_target.h"

namespace {

constexpr float HeroHeight = 2.5f;
constexpr float FallenSeconds = 0.15f;  // of the bar of who has nothing left: it is in the way

constexpr Vec2 SizeFor(Rank rank) {
    switch (rank) {
        case Rank::Normal: return {66, 11};
        case Rank::Elite: return {110, 14};
        case Rank::Boss:
        case Rank::BigBoss: return {190, 18};
        default: return {110, 15};
    }
}

// Who stands here, seen from the hero, has its bar across him.
constexpr Rect BeforeHero{-1.9f, -2.9f, 3.8f, 3.2f};

// A large kind of monster in a lesser slot is drawn at that slot's size.
eMonsterType SizeOf(const Fighter& monster) {
    using enum eMonsterType;
    const eMonsterType type = monster.Type();
    if (type != MediumMonster && type != BigMonster) return type;
    return monster.GetRank() == Rank::Normal  ? SmallMonster
           : monster.GetRank() == Rank::Elite ? MediumMonster
                                              : type;
}

}  // namespace

FighterBars::FighterBars(Object& layer, const Fighter& hero) : hero_(hero) {
    for (int i = 0; i < Battlefield::Places; ++i) {
        const char* kind = Battlefield::IsMonster(i) ? "EnemyBar"
                           : i == Battlefield::Hero  ? "FighterBar"
                                                     : "OpponentBar";
        Object* made = ScreenFile::Make(kind, &layer);
        made->Rename("hpbar" + std::to_string(i));
        const Bar& bar = bars_[size_t(i)] = {made->Get<HpBar>(), made->Get<TraceTarget>()};
        bar.bar->Show(0.5f);  // it finds its parts now, not in the fight
        bar.bar->Hide();
    }
}

void FighterBars::Follow(const Fighter& fighter) {
    TraceTarget* trace = bars_[size_t(fighter.Place())].trace;
    trace->object->SetSize(SizeFor(fighter.GetRank()));
    trace->SetTarget(fighter.object, HeroHeight);
}

void FighterBars::Show(const Fighter& fighter) {
    const float left = fighter.HealthLeft();
    const Bar& bar = bars_[size_t(fighter.Place())];
    if (fighter.GetRank() == Rank::Normal &&
        BeforeHero.Contains((fighter.Position() - hero_.Position()).XY()))
        return bar.bar->Hide();
    if (Battlefield::IsMonster(fighter.Place())) bar.trace->SetHeightOf(SizeOf(fighter));
    bar.bar->Show(left);
    if (left <= 0) bar.bar->ShowFor(FallenSeconds);
}

void FighterBars::HideAll() {
    for (const Bar& bar : bars_)
        if (bar.bar->IsOn()) bar.bar->Hide();
}
