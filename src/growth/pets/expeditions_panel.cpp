#include "growth/pets/expeditions_panel.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/pets.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "growth/pets/area_row.h"
#include "session/net/request.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/goods_popup.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using LocalizationText::GetText;
using enum Expedition::State;

namespace {

constexpr int AreasAPage = 10;

int Areas() {
    return int(GetPetSearches().Size());
}

int PageOf(int area) {
    return (std::max(std::min(area, Areas()), 1) - 1) / AreasAPage;
}

int FirstOn(int page) {
    return page * AreasAPage + 1;
}

int LastOn(int page) {
    return std::min((page + 1) * AreasAPage, Areas());
}

// Returns the number of a team that isn't away, or 0 if all are.
int FreeTeam() {
    const auto& teams = GetPlayPetSearches();
    const auto free = std::ranges::find(teams, false, &cPetSearch::isSearching);
    return free == teams.end() ? 0 : int(free - teams.begin()) + 1;
}

std::string TextDuration(int minutes) {
    return minutes < 60 ? Text::Format(GetText("dtleft_m_noleft"), minutes)
                        : Text::Format(GetText("dtleft_h_noleft"), minutes / 60, minutes % 60);
}

}  // namespace

void ExpeditionsPanel::Bind(Binder& bind) {
    bind.Part("sheet/expeditions/areas", shelf_);
    bind.Part("sheet/expeditions/detail/nameText", name_);
    bind.Part("sheet/expeditions/detail/buttons/setOff", setOff_);
    bind.Part("sheet/expeditions/detail/buttons/callBack", callBack_);
    bind.Part("sheet/expeditions/detail/buttons/claim", claim_);
    bind.Part("stage/party/pages", pages_);
    party_.Bind(bind);
    party_.onChange = [this] { screen_.Refresh(); };
    OnTap(bind, "SetOff", [this] { SetOff(); });
    OnTap(bind, "CallBack", [this] { AskCallBack(); });
    OnTap(bind, "Claim", [this] { Claim(); });

    shelf_->onSelect = [this](int n) { TapArea(areas_.at(size_t(n))); };
    pages_->nameOf = [](int page) {
        return Text::Format(GetText("pet_search_areas"), FirstOn(page), LastOn(page));
    };
    pages_->onPick = [this](int page) {
        ShowPage(page);
        Choose(FirstOn(page));
        screen_.Refresh();
    };
}

// Selects an area whose pets have returned. Otherwise shows the last page, or at the first visit the one with
// the furthest unlocked area.
void ExpeditionsPanel::Enter(eMoveType) {
    AddRecord(eCondition::OpenPetSearch, 1);
    announced_ = Expedition::FirstBack();
    ShowPage(announced_ ? PageOf(announced_) : page_ < 0 ? PageOf(GetReachedArea() - 1) : page_);
    Choose(announced_ ? announced_ : FirstOn(page_));
}

// Selects an area when its pets return, unless the player is selecting pets for another one.
void ExpeditionsPanel::Tick() {
    const int returned = Expedition::FirstBack();
    if (!Busy() && announced_ != returned) {
        announced_ = returned;
        if (returned && PageOf(returned) == page_ && !party_.Gathering()) Choose(returned);
    }
    screen_.Refresh();
}

// Lists areas with pets first.
void ExpeditionsPanel::ShowPage(int page) {
    page_ = page;
    areas_.clear();
    for (const cPetSearch& team : GetPlayPetSearches())
        if (team.isSearching && PageOf(team.area) == page) areas_.push_back(team.area);
    for (int area = FirstOn(page); area <= LastOn(page); ++area)
        if (!Expedition(area).Out()) areas_.push_back(area);
    shelf_->Show<AreaRow>(int(areas_.size()),
                          [this](AreaRow& row, int n) { row.Show(Expedition(areas_.at(size_t(n)))); });
}

void ExpeditionsPanel::Choose(int area) {
    chosen_ = Expedition(area);
    party_.Begin(chosen_);
    shelf_->Select(int(std::ranges::find(areas_, area) - areas_.begin()));
}

// Selects the next area of the page, or the first one after the last. Stays at the same area if the next one
// is locked.
void ExpeditionsPanel::ChooseNext() {
    const int area = chosen_.Area(), next = area == LastOn(page_) ? FirstOn(page_) : area + 1;
    Choose(Expedition(next).Now() == Closed ? area : next);
    screen_.Refresh();
}

void ExpeditionsPanel::TapArea(int area) {
    const Expedition tapped(area);
    if (tapped.Now() == Closed) Toast::Open(FormatString::TextOpenStageClear(tapped.OpeningStage()));
    if (tapped.Now() == Closed || area == chosen_.Area())
        shelf_->Select(int(std::ranges::find(areas_, chosen_.Area()) - areas_.begin()));
    else
        Choose(area);
    screen_.Refresh();
}

void ExpeditionsPanel::Draw() {
    const Expedition::State state = chosen_.Now();
    shelf_->Redraw();
    pages_->Show(PageOf(Areas()) + 1, page_);
    name_->SetText(Text::Format(GetText("stage_areanum"), chosen_.Area()));
    party_.Draw();

    setOff_->object->SetActive(!chosen_.Out());
    OfferSetOff();
    callBack_->object->SetActive(state == Away);
    claim_->object->SetActive(chosen_.Out());
    claim_->SetVerb(state == Back ? "all_reward_get" : "pet_searching");
    claim_->SetBadge(state == Back);
    if (state == Away)
        claim_->Offer(Pictures::Named("ui/clock"), FormatString::TextTimeLeftExact(chosen_.Left()),
                      GetText("pet_search_away"));
    else
        claim_->Offer();
}

// Each reason replaces the one before, so that the most important one shows.
void ExpeditionsPanel::OfferSetOff() {
    const dPetSearch& area = chosen_.Row();
    setOff_->Offer(Pictures::Named("ui/clock"), TextDuration(area.minutes));
    if (party_.Power() < area.pp)
        setOff_->Refuse(Text::Format(GetText("pet_search_weak"), FormatString::TextInt(area.pp)));
    if (FreeTeam() == 0) setOff_->Refuse(GetText("pet_search_limit"));
    if (chosen_.Now() == Closed) setOff_->Refuse(FormatString::TextOpenStageClear(chosen_.OpeningStage()));
}

bool ExpeditionsPanel::Take(const std::optional<nSearchReturn>& answer) {
    if (!answer || !answer->playPetSearch) return false;
    SetPetSearch(*answer->playPetSearch);
    return true;
}

Routine ExpeditionsPanel::SetOff() {
    const nSearch party(FreeTeam(), chosen_.Area(), party_.Power(), party_.Members());
    Request request(screen_);
    const auto answer = co_await request.Send(Api::StartPetSearch, party);
    request.Finish();
    if (!Take(answer)) co_return;
    screen_.Pose();
    ChooseNext();
}

// The pets may return by themselves while the question is open. Then CancelExpedition does nothing, and
// they keep their rewards.
void ExpeditionsPanel::AskCallBack() {
    QuestionPopup::Open({.message = GetText("pet_search_cancel_ask"),
                         .yes = [this, area = chosen_.Area()] { CallBack(area); },
                         .title = GetText("pet_search_cancel"),
                         .destroys = true});
}

Routine ExpeditionsPanel::CallBack(int area) {
    if (Busy() || Expedition(area).Now() != Away) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::CancelPetSearch, nIdlLv{area});
    request.Finish();
    if (Take(answer)) ChooseNext();
}

Routine ExpeditionsPanel::Claim() {
    const auto suited = std::ranges::count(chosen_.Wishes(party_.Members()), true, &PetRules::Wish::met);
    const nIdCnt claim{chosen_.Area(), int(suited)};
    Request request(screen_);
    const auto answer = co_await request.Send(Api::CompletePetSearch, claim);
    request.Finish();
    if (!Take(answer)) co_return;
    GoodsPopup::Open(answer->rewards);
    ShowPage(page_);
    ChooseNext();
}
