#include "combat/training_field.h"

#include "combat/fighters/hero.h"
#include "engine/scene/world.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TrainingField)

void TrainingField::Bind(Binder& bind) {
    bind.Part("hero", hero_);
    bind.Part("opponent", opponent_);
    bind.Part("monsters", monsters_);
    bind.Part("strikes", strikes_);
    bind.Part("numbers", numbers_);
    bind.Part("camera/shade", shade_);
}

Combat& TrainingField::Fight() {
    if (combat_) return *combat_;
    combat_ = std::make_unique<Combat>(static_cast<BattleHost&>(*this),
                                       CombatScene{*hero_, *opponent_, *strikes_, *shade_});
    combat_->numbers.Fill(numbers_->Child(0), numbers_->Child(1), numbers_->Child(2));
    combat_->numbers.on = true;
    return *combat_;
}

void TrainingField::Frame() {
    if (!combat_) return;
    if (!combat_->field.Paused()) combat_->PassTime(Time::Delta());
    combat_->Step(Time::Delta());
}

Monster& TrainingField::Send(int place, const MonsterEntry& entry, int figure) {
    Combat& combat = Fight();
    auto* monster = static_cast<Monster*>(combat.field.fighters[size_t(place)]);
    if (!monster) {
        monster = monsters_->Child(0)->Copy(monsters_)->Get<Monster>();
        monster->Join(combat, Battlefield::RankAt(place), place);
    }
    monster->Wear(figure, SkeletonData::Load("mon/" + std::to_string(figure)));
    monster->Enter(entry);
    return *monster;
}

void TrainingField::DamageTaken(const Fighter& struck, const BigInt& damage) {
    (struck.GetSide() == Side::Friendly ? heard.taken : heard.dealt) += damage;
}

void TrainingField::Shake(float, float strength, int) {
    heard.strongestShake = std::max(heard.strongestShake, strength);
}
