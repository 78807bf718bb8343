/*
 * Moves and animates the hero of the current battle. The constructor also takes a hold that hides
 * his companions, and the destructor sends him back to idling.
 */
#include "battle/hero_actor.h"

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "combat/fighters/hero.h"
#include "ui/kit/part_of.h"

HeroActor::HeroActor()
    : hero_(&BattleManager::CurrentBattle().hero), hiddenFollowers_(hero_->companions.hidden.Acquire()) {}

HeroActor::~HeroActor() {
    if (hero_) Play("idle");
}

void HeroActor::MoveTo(Vec2 position) {
    hero_->SetPosition(position);
}

Tween HeroActor::Glide(Vec2 from, Vec2 to, float seconds) {
    hero_->SetPosition(from);
    // The step captures the hero and not this actor, so the glide doesn't depend on the actor's
    // lifetime.
    return Tween::Run(hero_->object, seconds, [hero = hero_.Get(), from, to](float progress) {
        hero->SetPosition(from + (to - from) * progress);
    });
}

void HeroActor::Play(std::string_view clip) {
    hero_->PlayClip(clip, true);
    // Any clip but "rope" brings the ring and shadow back, so the destructor's "idle" restores
    // them too.
    ShowShadow(clip != "rope");
}

void HeroActor::ShowShadow(bool shown) {
    for (const char* part : {"ring", "shadow"}) PartOf(*hero_->object, part).SetActive(shown);
}
