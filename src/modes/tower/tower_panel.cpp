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

// By stageType: plain, wild, growing and tough monsters, a swarm, the master.
constexpr const char* Signs[] = {"ui/sword", "ui/flame", "ui/statHigher", "ui/heart", "ui/skull", "ui/crown"};
constexpr int WoodenFrame = 11;

TowerStorey::State StateOf(int area, int floor, const TowerFloors::Next& next) {
    const int number = TowerFloors::Number(area + 1, floor + 1);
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
    areas_->nameOf = [this](int area) { return AreaText(area); };
    areas_->mayPick = [this](int area) { return MayShow(area); };
    areas_->onPick = [this](int area) {
        ShowArea(area);
        screen_.Refresh();
    };
    storeys_->onSelect = [this](int place) {
        floor_ = Storeys() - 1 - place;
        screen_.Refresh();
    };
}

TowerFloors::Next TowerPanel::Next() {
    return TowerFloors::After(tower.areas, tower.play->clearFloor);
}

int TowerPanel::Storeys() const {
    return DataHandler::GetTowerFloorLast(area_);
}

// Shows the next floor, as the menu says; after a battle, the chosen one.
void TowerPanel::Enter(eMoveType jump) {
    if (area_ < 0 || jump != eMoveType::None)
        ShowArea(std::min(Next().area, int(tower.areas.size())) - 1);
    else
        ShowArea(area_, floor_);
}

void TowerPanel::Cleared() {
    if (floor_ + 1 == Storeys()) return;  // the next area is chosen by the player
    ++floor_;
    climbs_ = true;
}

bool TowerPanel::MayShow(int area) const {
    if (area < Next().area) return true;
    ButtonSound::Play();
    Toast::Open(Text::Format(GetText("msg_areaneed"), area));
    return false;
}

std::string TowerPanel::AreaText(int area) const {
    const TowerFloors::Next next = Next();
    const int floors = DataHandler::GetTowerFloorLast(area);
    const int cleared = area + 1 < next.area ? floors : area + 1 == next.area ? next.floor - 1 : 0;
    return Text::Format(GetText("stage_areanum"), area + 1) + "\n<size=21><color=#a8dcff>" +
           FormatString::TextCountPerBlank(cleared, floors) + "</color></size>";
}

// The highest floor that the player has reached there.
void TowerPanel::ShowArea(int area) {
    const TowerFloors::Next next = Next();
    ShowArea(area, area + 1 == next.area ? next.floor - 1 : DataHandler::GetTowerFloorLast(area) - 1);
}

// The highest floor stands at the top.
void TowerPanel::ShowArea(int area, int floor) {
    area_ = area;
    floor_ = floor;
    screen_.ShowBackdrop("lobby/tower" + std::to_string(area_ + 1));
    storeys_->Show<TowerStorey>(Storeys(), [this](TowerStorey& storey, int place) {
        const int shown = Storeys() - 1 - place;
        const TowerStorey::State state = StateOf(area_, shown, Next());
        storey.Show(shown + 1, DataHandler::GetTowerFloor(area_, shown), state);
        if (state != TowerStorey::State::Next || !climbs_) return;
        climbs_ = false;
        storey.ClimbIn();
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
