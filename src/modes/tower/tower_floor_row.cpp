/*
 * Draws one floor of the tower from its data and a state that the caller works out. The state
 * decides whether the button works, which colors the row gets and whether the lock, the hero or
 * the claimed reward shows. The climb is a separate call, made after the row has been shown as
 * Next.
 */
#include "modes/tower/tower_floor_row.h"

#include "core/localization_text.h"
#include "data/records/tower.h"
#include "engine/base/text.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/text_colors.h"

REGISTER_COMPONENT(TowerFloorRow)

namespace {

constexpr int MasterFloorType = 5;  // The `stageType` of the floors where a master fights.
constexpr float ClimbSeconds = 0.7f;
constexpr float ClimbDelay = 0.25f;  // Until the list is visible.

}  // namespace

void TowerFloorRow::Bind(Binder& bind) {
    bind.Part("", wall_);
    bind.Part("", button_);
    bind.Part("nameText", name_);
    bind.Part("reward", reward_);
    bind.Part("hero", hero_);
    bind.Part("lock", lock_);
    bind.Part("master", masterSign_);
    bind.Part("select", selectionFrame_);
}

void TowerFloorRow::Show(int floorNumber, const dTowerFloor& row, State state) {
    const bool locked = state == State::Locked;
    // A selected row looks chosen whatever its state, so the selection frame must already be
    // switched on or off when this runs.
    wall_->SetSprite(selectionFrame_->IsActiveSelf() ? "atlasDungeonPanel/storeyChosen"
                     : locked                        ? "atlasDungeonPanel/storeyDark"
                                                     : "atlasDungeonPanel/storey");
    button_->SetInteractable(!locked);
    name_->SetText(Text::Format(LocalizationText::GetText("stage_floor"), floorNumber));
    name_->color = locked ? TextColors::Faint : TextColors::Plain;
    reward_->SetData(row.reward);
    if (state == State::Cleared) reward_->SetClaimed();
    hero_->SetActive(state == State::Next);
    lock_->SetActive(locked);
    masterSign_->SetActive(row.stageType == MasterFloorType);
}

void TowerFloorRow::PlayHeroClimb() {
    // The hero's resting place is the end of the climb, so it is read before he is moved. In a row
    // 120 high he starts 120 lower. Call this while he is at rest, or a halfway point becomes the
    // end.
    const Vec2 position = hero_->AnchoredPosition();
    hero_->SetAnchoredPosition(position - Vec2{0, object->GetPlacement().size.y});
    Tween::MoveAnchored(hero_, position, ClimbSeconds)
        .SetEase(Ease::OutBack)
        .SetDelay(ClimbDelay)
        .UseRealTime();
}
