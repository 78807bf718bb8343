/*
 * Draws one storey of the tower from a floor's data and its state. Show sets everything that
 * depends on them, and ClimbIn then animates the hero, whom Show makes visible on the next floor
 * alone.
 */
#include "modes/tower/tower_storey.h"

#include "core/localization_text.h"
#include "data/records/tower.h"
#include "engine/base/text.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/ink.h"

REGISTER_COMPONENT(TowerStorey)

namespace {

constexpr int MastersFloor = 5;
constexpr float ClimbSeconds = 0.7f;
constexpr float SheetSeconds = 0.25f;  // Until the list is visible.

}  // namespace

void TowerStorey::Bind(Binder& bind) {
    bind.Part("", wall_);
    bind.Part("", button_);
    bind.Part("nameText", name_);
    bind.Part("reward", reward_);
    bind.Part("hero", hero_);
    bind.Part("lock", lock_);
    bind.Part("master", master_);
    bind.Part("select", select_);
}

void TowerStorey::Show(int floorNumber, const dTowerFloor& row, State state) {
    const bool locked = state == State::Locked;
    // The selection frame is read, not set, so it must be up to date before Show. A selected
    // storey gets the chosen wall even if it is locked.
    wall_->SetSprite(select_->ActiveSelf() ? "atlasDungeonPanel/storeyChosen"
                     : locked              ? "atlasDungeonPanel/storeyDark"
                                           : "atlasDungeonPanel/storey");
    button_->SetInteractable(!locked);
    name_->SetText(Text::Format(LocalizationText::GetText("stage_floor"), floorNumber));
    name_->color = locked ? Ink::Faint : Ink::Plain;
    reward_->SetData(row.reward);
    if (state == State::Cleared) reward_->SetClaimed();
    hero_->SetActive(state == State::Next);
    lock_->SetActive(locked);
    master_->SetActive(row.stageType == MastersFloor);
}

void TowerStorey::ClimbIn() {
    // The current position is kept as the goal before the hero drops by the storey's height. With
    // a height of 100 and a goal at 20, he starts at -80 and rises back to 20 after the delay.
    const Vec2 home = hero_->Anchored();
    hero_->SetAnchored(home - Vec2{0, object->Rectangle().size.y});
    Tween::Anchored(hero_, home, ClimbSeconds).With(Ease::OutBack).After(SheetSeconds).OnRealTime();
}
