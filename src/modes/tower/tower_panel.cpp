#include "modes/tower/tower_panel.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "modes/tower/tower_storey.h"
#include "store/derived/lost_fights.h"
#include "store/families/player.h"
#include "store/families/tower.h"
#include "store/rows.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/main_button.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/toast.h"

using DataHandler::tower;
using LocalizationText::GetText;

namespace {

// By stageType: normal, wild, growing and tough monsters, a swarm, the master.
constexpr const char* Signs[] = {"ui/sword", "ui/flame", "ui/statHigher", "ui/heart", "ui/skull", "ui/crown"};
constexpr int WoodenFrame = 11;

TowerStorey::State StateOf(int areaIndex, int floorIndex, const TowerFloors::Next& next) {
    const int number = TowerFloors::Number(areaIndex + 1, floorIndex + 1);
    return number < next.Number()    ? TowerStorey::State::Cleared
           : number == next.Number() ? TowerStorey::State::Next
                                     : TowerStorey::State::Locked;
}

}  // namespace

void TowerPanel::Bind(Binder& bind) {
    const std::string detail = "sheet/detail/";
    bind.Part("stage/top", areas_);
    bind.Part("stage/top/nextButton/lock", nextLock_);
    bind.Part("sheet/shelf", storeys_);
    bind.Part(detail + "title", title_);
    bind.Part(detail + "trick/sign", sign_);
    bind.Part(detail + "trick/label", trick_);
    bind.Parts(detail + "monsters", monsters_);
    bind.Part(detail + "reward", reward_);
    bind.Part(detail + "time", timeLine_);
    bind.Part(detail + "time/label", time_);
    bind.Part(detail + "cleared", cleared_);
    bind.Part(detail + "enter", enter_);
    areas_->nameOf = [this](int areaIndex) { return AreaText(areaIndex); };
    areas_->mayPick = [this](int areaIndex) { return MayShow(areaIndex); };
    areas_->onPick = [this](int areaIndex) {
        ShowArea(areaIndex);
        screen_.Refresh();
    };
    storeys_->onSelect = [this](int row) {
        floor_ = Storeys() - 1 - row;
        screen_.Refresh();
    };
}

TowerFloors::Next TowerPanel::Next() {
    return TowerFloors::After(tower.areas, tower.play->clearFloor);
}

int TowerPanel::Storeys() const {
    return DataHandler::GetTowerFloorLast(area_);
}

// Shows the next floor if the player comes from the menu, and the selected one after a battle.
void TowerPanel::Enter(eMoveType jump) {
    if (area_ < 0 || jump != eMoveType::None)
        ShowArea(std::min(Next().area, int(tower.areas.size())) - 1);
    else
        ShowArea(area_, floor_);
}

void TowerPanel::Cleared() {
    if (floor_ + 1 == Storeys()) return;  // The player selects the next area himself.
    ++floor_;
    climbs_ = true;
}

bool TowerPanel::MayShow(int areaIndex) const {
    if (areaIndex < Next().area) return true;
    ButtonSound::Play();
    Toast::Open(Text::Format(GetText("msg_areaneed"), areaIndex));
    return false;
}

std::string TowerPanel::AreaText(int areaIndex) const {
    const TowerFloors::Next next = Next();
    const int floors = DataHandler::GetTowerFloorLast(areaIndex);
    const int cleared = areaIndex + 1 < next.area ? floors : areaIndex + 1 == next.area ? next.floor - 1 : 0;
    return Text::Format(GetText("stage_areanum"), areaIndex + 1) + "\n<size=21><color=#a8dcff>" +
           FormatString::TextCountPerBlank(cleared, floors) + "</color></size>";
}

// Selects the highest floor that the player has reached in this area.
void TowerPanel::ShowArea(int areaIndex) {
    const TowerFloors::Next next = Next();
    ShowArea(areaIndex,
             areaIndex + 1 == next.area ? next.floor - 1 : DataHandler::GetTowerFloorLast(areaIndex) - 1);
}

// Lists the highest floor at the top.
void TowerPanel::ShowArea(int areaIndex, int floorIndex) {
    area_ = areaIndex;
    floor_ = floorIndex;
    screen_.ShowBackdrop("lobby/tower" + std::to_string(area_ + 1));
    storeys_->Show<TowerStorey>(Storeys(), [this](TowerStorey& floorRow, int row) {
        const int shownFloor = Storeys() - 1 - row;
        const TowerStorey::State state = StateOf(area_, shownFloor, Next());
        floorRow.Show(shownFloor + 1, DataHandler::GetTowerFloor(area_, shownFloor), state);
        if (state != TowerStorey::State::Next || !climbs_) return;
        climbs_ = false;
        floorRow.ClimbIn();
    });
    storeys_->OpenOn(Storeys() - 1 - floor_);
}

void TowerPanel::Draw() {
    areas_->Show(int(tower.areas.size()), area_);
    nextLock_->SetActive(area_ + 1 < std::ssize(tower.areas) && area_ + 1 >= Next().area);
    storeys_->Redraw();
    DrawFloor();
}

void TowerPanel::DrawFloor() {
    const dTowerFloor& row = DataHandler::GetTowerFloor(area_, floor_);
    const bool cleared = StateOf(area_, floor_, Next()) == TowerStorey::State::Cleared;
    title_->SetText(Text::Format(GetText("tower_floortext"), area_ + 1, floor_ + 1));
    trick_->SetKey("towertype" + std::to_string(row.stageType));
    sign_->SetSprite(Signs[std::clamp<size_t>(size_t(row.stageType), 0, std::size(Signs) - 1)]);
    for (int n = 0; GoodsItem * tile : monsters_) {
        const int* monster = RowAt(row.mons, n++);
        tile->object->SetActive(monster != nullptr);
        if (monster) tile->SetPicture(WoodenFrame, Assets::GetBookIcon(*monster));
    }
    reward_->SetData(row.reward);
    if (cleared) reward_->SetClaimed();
    time_->SetText(FormatString::TextSeconds(DataHandler::Const->towerTimeOut));
    timeLine_->SetActive(!cleared);
    cleared_->SetActive(cleared);
    enter_->object->SetActive(!cleared);
    enter_->Offer();
    const int number = TowerFloors::Number(area_ + 1, floor_ + 1);
    ShowAsMain(*enter_->button, !LostFights::IsStillTooHard(eBattleType::Tower, number));
}
