/*
 * Keeps the selected area and floor, fills the list of floors and draws the details of the
 * selected one. Progress isn't stored here: each check asks the tower's saved state for the next
 * floor to win, and floors before it count as cleared. A selection changes the two indexes and
 * then refreshes the screen. Indexes count from 0, while areas and floors in texts, and in the
 * next floor, count from 1.
 */
#include "modes/tower/tower_panel.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/localization_text.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "modes/tower/tower_floor_row.h"
#include "store/families/tower.h"
#include "store/rows.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/toast.h"

using DataHandler::tower;
using LocalizationText::GetText;

namespace {

// The icon for each `stageType`: normal, wild, growing and tough monsters, a swarm, and the master.
constexpr const char* FloorTypeIcons[] = {"ui/sword", "ui/flame", "ui/statHigher",
                                          "ui/heart", "ui/skull", "ui/crown"};
constexpr int WoodenFrame = 11;

// Compares numbers instead of area and floor separately, so one comparison also covers floors of
// other areas. Area index 1 and floor index 2 are passed on as area 2, floor 3.
TowerFloorRow::State StateOf(int areaIndex, int floorIndex, const TowerFloors::NextFloor& next) {
    const int number = TowerFloors::FloorNumber(areaIndex + 1, floorIndex + 1);
    return number < next.FloorNumber()    ? TowerFloorRow::State::Cleared
           : number == next.FloorNumber() ? TowerFloorRow::State::Next
                                          : TowerFloorRow::State::Locked;
}

}  // namespace

void TowerPanel::Bind(Binder& bind) {
    const std::string detail = "sheet/detail/";
    bind.Part("stage/top", areaPicker_);
    bind.Part("stage/top/nextButton/lock", nextAreaLock_);
    bind.Part("sheet/shelf", floorList_);
    bind.Part(detail + "title", title_);
    bind.Part(detail + "trick/sign", floorTypeIcon_);
    bind.Part(detail + "trick/label", floorType_);
    bind.Parts(detail + "monsters", monsters_);
    bind.Part(detail + "reward", reward_);
    bind.Part(detail + "cleared", clearedMark_);
    bind.Part(detail + "enter", enter_);
    // A refusal isn't silent: the check itself plays the sound and opens the toast.
    areaPicker_->canSelect = [this](int areaIndex) { return CheckAreaReached(areaIndex); };
    areaPicker_->onSelect = [this](int areaIndex) {
        ShowArea(areaIndex);
        screen_.Refresh();
    };
    floorList_->onSelect = [this](int row) {
        // The list runs from the highest floor down. With 10 floors, row 0 is floor index 9 and
        // row 9 is floor index 0.
        floorIndex_ = FloorCount() - 1 - row;
        screen_.Refresh();
    };
}

TowerFloors::NextFloor TowerPanel::NextFloor() {
    return TowerFloors::FindNextFloor(tower.areas, tower.state->clearFloor);
}

int TowerPanel::FloorCount() const {
    return DataHandler::GetTowerFloorLast(areaIndex_);
}

// Shows the next floor at first, and later the one that was selected last.
void TowerPanel::Enter(eMoveType) {
    // An index below 0 means that no area has been shown yet. The next floor can lie beyond the
    // last area once the tower is won: with 5 areas and a next area of 6, the limit gives index 4.
    if (areaIndex_ < 0)
        ShowArea(std::min(NextFloor().area, int(tower.areas.size())) - 1);
    else
        ShowArea(areaIndex_, floorIndex_);
}

// Changes just the selection and the flag. The next Enter lists the floors again, and the climb
// plays then. After an area's last floor both stay as they are.
void TowerPanel::OnFloorCleared() {
    if (floorIndex_ + 1 == FloorCount()) return;  // The player selects the next area himself.
    ++floorIndex_;
    heroClimbs_ = true;
}

bool TowerPanel::CheckAreaReached(int areaIndex) const {
    // Compares an index with a number, which lets the next area itself pass. If the next area is
    // 2, indexes 0 and 1 pass, and index 2 is refused with a toast that names area 2.
    if (areaIndex < NextFloor().area) return true;
    ButtonSound::Play();
    const int previousAreaNumber = areaIndex;  // Numbers count from 1.
    Toast::Open(Text::Format(GetText("msg_areaneed"), previousAreaNumber));
    return false;
}

// Selects the highest floor that the player has reached in this area.
void TowerPanel::ShowArea(int areaIndex) {
    const TowerFloors::NextFloor next = NextFloor();
    // In the area of the next floor, floor number 4 gives index 3. Other areas open at their last
    // floor.
    ShowArea(areaIndex,
             areaIndex + 1 == next.area ? next.floor - 1 : DataHandler::GetTowerFloorLast(areaIndex) - 1);
}

// Lists the highest floor at the top.
void TowerPanel::ShowArea(int areaIndex, int floorIndex) {
    // Both indexes must be set before the list is filled, because FloorCount and the function for
    // the rows read them.
    areaIndex_ = areaIndex;
    floorIndex_ = floorIndex;
    screen_.ShowBackdrop("lobby/tower" + std::to_string(areaIndex_ + 1));
    floorList_->Show<TowerFloorRow>(FloorCount(), [this](TowerFloorRow& floorRow, int row) {
        const int shownFloor = FloorCount() - 1 - row;
        const TowerFloorRow::State state = StateOf(areaIndex_, shownFloor, NextFloor());
        floorRow.Show(shownFloor + 1, DataHandler::GetTowerFloor(areaIndex_, shownFloor), state);
        if (state != TowerFloorRow::State::Next || !heroClimbs_) return;
        // Cleared before the climb starts, so that showing the row again doesn't repeat it.
        heroClimbs_ = false;
        floorRow.PlayHeroClimb();
    });
    floorList_->SelectNearTop(FloorCount() - 1 - floorIndex_);
}

void TowerPanel::Draw() {
    areaPicker_->Show(int(tower.areas.size()), areaIndex_);
    // The reverse of the test in CheckAreaReached, for the area after this one. The last area has
    // none after it and shows no lock.
    nextAreaLock_->SetActive(areaIndex_ + 1 < std::ssize(tower.areas) && areaIndex_ + 1 >= NextFloor().area);
    floorList_->Redraw();
    DrawFloor();
}

void TowerPanel::DrawFloor() {
    const dTowerFloor& row = DataHandler::GetTowerFloor(areaIndex_, floorIndex_);
    const bool cleared = StateOf(areaIndex_, floorIndex_, NextFloor()) == TowerFloorRow::State::Cleared;
    title_->SetText(Text::Format(GetText("tower_floortext"), areaIndex_ + 1, floorIndex_ + 1));
    floorType_->SetKey("towertype" + std::to_string(row.stageType));
    // Types above the table's end get the last icon. So does a negative type, because the
    // conversion to size_t turns it into a huge number.
    floorTypeIcon_->SetSprite(
        FloorTypeIcons[std::clamp<size_t>(size_t(row.stageType), 0, std::size(FloorTypeIcons) - 1)]);
    for (int n = 0; GoodsItem * tile : monsters_) {
        // Tiles and monsters advance together. A tile without a monster is hidden, as it may still
        // show one from the floor drawn before.
        const int* monster = RowAt(row.mons, n++);
        tile->object->SetActive(monster != nullptr);
        if (monster) tile->SetPicture(WoodenFrame, Assets::GetBookIcon(*monster));
    }
    reward_->SetData(row.reward);
    if (cleared) reward_->SetClaimed();
    clearedMark_->SetActive(cleared);
    enter_->object->SetActive(!cleared);
    enter_->SetPrice();
}
