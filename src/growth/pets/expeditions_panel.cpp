/*
 * Shows the areas page by page, keeps one of them selected, and sends the requests that start,
 * cancel and claim its expedition. ShowPage fills listedAreas_, and SelectArea looks up its row
 * there and hands the area to the party panel, so a page has to be shown before one of its areas
 * is selected. The state of expeditions stays in the store: HandleAnswer writes it there after a
 * request, and drawing reads it again. EverySecond keeps the remaining time current and notices
 * pets that have returned.
 */
#include "growth/pets/expeditions_panel.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/pets.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "growth/pets/expedition_row.h"
#include "session/net/request.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/goods_popup.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using LocalizationText::GetText;
using enum Expedition::State;

namespace {

constexpr int AreasPerPage = 10;

int AreaCount() {
    return int(GetExpeditionAreas().Size());
}

// Limits the area to the range from 1 to AreaCount() first, so that 0 or an area past the end
// still gives a page that exists. With 45 areas, area 10 is on page 0, area 11 on page 1, and 60
// counts as 45, on page 4.
int PageOf(int area) {
    return (std::max(std::min(area, AreaCount()), 1) - 1) / AreasPerPage;
}

int FirstAreaOnPage(int page) {
    return page * AreasPerPage + 1;
}

// The last page can be shorter: with 45 areas, page 4 ends at 45, not at 50.
int LastAreaOnPage(int page) {
    return std::min((page + 1) * AreasPerPage, AreaCount());
}

// Returns the number of a party that has no expedition, or 0 if all have one.
int FreePartyNumber() {
    const auto& parties = GetExpeditionStates();
    // Party numbers start at 1, so that 0 is left to mean none. If only the third party is free,
    // its index 2 becomes 3.
    const auto free = std::ranges::find(parties, false, &cPetSearch::isSearching);
    return free == parties.end() ? 0 : int(free - parties.begin()) + 1;
}

// 59 minutes stay minutes, while 90 are split into 1 hour and 30 minutes.
std::string TextDuration(int minutes) {
    return minutes < 60 ? Text::Format(GetText("dtleft_m_noleft"), minutes)
                        : Text::Format(GetText("dtleft_h_noleft"), minutes / 60, minutes % 60);
}

}  // namespace

void ExpeditionsPanel::Bind(Binder& bind) {
    bind.Part("sheet/expeditions/areas", areaList_);
    bind.Part("sheet/expeditions/detail/nameText", name_);
    bind.Part("sheet/expeditions/detail/buttons/setOff", start_);
    bind.Part("sheet/expeditions/detail/buttons/callBack", cancel_);
    bind.Part("sheet/expeditions/detail/buttons/claim", claim_);
    bind.Part("stage/party/pages", pagePicker_);
    party_.Bind(bind);
    // The party's power also decides whether the start button is locked, so a change of pets
    // concerns more than the party panel.
    party_.onChange = [this] { screen_.Refresh(); };
    BindTap(bind, "SetOff", [this] { StartExpedition(); });
    BindTap(bind, "CallBack", [this] { ConfirmCancel(); });
    BindTap(bind, "Claim", [this] { Claim(); });

    // The list reports a row's index. It has to go through listedAreas_, because the rows aren't
    // in the order of the areas.
    areaList_->onSelect = [this](int n) { TapArea(listedAreas_.at(size_t(n))); };
    pagePicker_->getName = [](int page) {
        return Text::Format(GetText("pet_search_areas"), FirstAreaOnPage(page), LastAreaOnPage(page));
    };
    pagePicker_->onSelect = [this](int page) {
        ShowPage(page);
        SelectArea(FirstAreaOnPage(page));
        screen_.Refresh();
    };
}

// Shows the page that was open before, or at the first visit the one with the furthest unlocked area. An area
// is unlocked once its last stage is cleared.
void ExpeditionsPanel::Enter(eMoveType) {
    AddRecord(eCondition::OpenPetSearch, 1);
    // A reached area of 1 passes 0 here, which PageOf turns into the first page.
    ShowPage(page_ < 0 ? PageOf(GetReachedArea() - 1) : page_);
    SelectArea(FirstAreaOnPage(page_));
    // Forgetting the last result makes an area that returned earlier count as new, so it is
    // selected on each visit if it is on this page.
    firstReturnedArea_ = 0;
    SelectReturnedArea();
}

void ExpeditionsPanel::EverySecond() {
    // The selection has to stay while a request runs, because StartExpedition and Claim use
    // selected_ again after the answer.
    if (!IsBusy()) SelectReturnedArea();
    screen_.Refresh();
}

// Selects an area of this page when it becomes the first one with rewards to claim, unless the player is
// selecting pets for another area.
void ExpeditionsPanel::SelectReturnedArea() {
    const int returned = Expedition::FirstReturnedArea();
    // The new result is stored even if the area isn't selected below, so each change is handled
    // once. If area 3 has returned and the player then taps area 5, the next second finds 3 again
    // and leaves 5 selected.
    if (std::exchange(firstReturnedArea_, returned) == returned) return;
    if (returned && PageOf(returned) == page_ && !party_.HasSelectedPets()) SelectArea(returned);
}

// Lists first the areas whose pets are away or have returned.
void ExpeditionsPanel::ShowPage(int page) {
    page_ = page;
    listedAreas_.clear();
    // The two loops must split the page between them, or an area would be listed twice or not at
    // all. If the parties are at areas 7 and 4, in this order, the first page lists 7, 4, 1, 2, 3,
    // 5, 6, 8, 9, 10.
    for (const cPetSearch& party : GetExpeditionStates())
        if (party.isSearching && PageOf(party.area) == page) listedAreas_.push_back(party.area);
    for (int area = FirstAreaOnPage(page); area <= LastAreaOnPage(page); ++area)
        if (!Expedition(area).Party()) listedAreas_.push_back(area);
    areaList_->Show<ExpeditionRow>(int(listedAreas_.size()), [this](ExpeditionRow& row, int n) {
        row.Show(Expedition(listedAreas_.at(size_t(n))));
    });
}

// The area must be in listedAreas_, or the index passed to the list is one past its last row.
// Selecting also clears the chosen pets, even if the area stays the same.
void ExpeditionsPanel::SelectArea(int area) {
    selected_ = Expedition(area);
    party_.SetExpedition(selected_);
    areaList_->Select(int(std::ranges::find(listedAreas_, area) - listedAreas_.begin()));
}

// Selects the next area of the page, or the page's first area if its last one was selected. Stays at the same
// area if the next one is locked.
void ExpeditionsPanel::SelectNextArea() {
    const int area = selected_.Area(),
              next = area == LastAreaOnPage(page_) ? FirstAreaOnPage(page_) : area + 1;
    SelectArea(Expedition(next).CurrentState() == Locked ? area : next);
    screen_.Refresh();
}

void ExpeditionsPanel::TapArea(int area) {
    const Expedition tapped(area);
    if (tapped.CurrentState() == Locked) Toast::Open(FormatString::TextOpenStageClear(tapped.UnlockStage()));
    // Puts the list's selection back on the row of the selected area. SelectArea would do this
    // too, but it would also clear the pets that the player has chosen.
    if (tapped.CurrentState() == Locked || area == selected_.Area())
        areaList_->Select(int(std::ranges::find(listedAreas_, selected_.Area()) - listedAreas_.begin()));
    else
        SelectArea(area);
    screen_.Refresh();
}

void ExpeditionsPanel::Draw() {
    const Expedition::State state = selected_.CurrentState();
    areaList_->Redraw();
    pagePicker_->Show(PageOf(AreaCount()) + 1, page_);
    name_->SetText(Text::Format(GetText("stage_areanum"), selected_.Area()));
    party_.Draw();

    start_->object->SetActive(!selected_.Party());
    DrawStartButton();
    cancel_->object->SetActive(state == Away);
    // Shown in exactly the cases where the start button is hidden. While the pets are away it
    // stands beside the cancel button and shows the time left.
    claim_->object->SetActive(selected_.Party());
    claim_->SetVerb(state == Returned ? "all_reward_get" : "pet_searching");
    if (state == Away)
        claim_->SetPrice(Pictures::FindSprite("ui/clock"),
                         FormatString::TextTimeLeftExact(selected_.RemainingTime()),
                         GetText("pet_search_away"));
    else
        claim_->SetPrice();
}

// Each reason replaces the one before, so that the most important one shows.
void ExpeditionsPanel::DrawStartButton() {
    const dPetSearch& area = selected_.Row();
    start_->SetPrice(Pictures::FindSprite("ui/clock"), TextDuration(area.minutes));
    if (party_.Power() < area.pp)
        start_->SetLockReason(Text::Format(GetText("pet_search_weak"), FormatString::TextInt(area.pp)));
    // If there are rewards to claim in some area, the text points to them. Otherwise it names the
    // limit on parties.
    if (FreePartyNumber() == 0)
        start_->SetLockReason(
            GetText(Expedition::FirstReturnedArea() > 0 ? "pet_search_claim_first" : "pet_search_limit"));
    if (selected_.CurrentState() == Locked)
        start_->SetLockReason(FormatString::TextOpenStageClear(selected_.UnlockStage()));
}

// Returns false and leaves the store alone if the request brought no answer or the answer has no
// expedition state. The callers then keep the selection as it is.
bool ExpeditionsPanel::HandleAnswer(const std::optional<nSearchReturn>& answer) {
    if (!answer || !answer->playPetSearch) return false;
    SetExpeditionState(*answer->playPetSearch);
    return true;
}

Routine ExpeditionsPanel::StartExpedition() {
    const nSearch party(FreePartyNumber(), selected_.Area(), party_.Power(), party_.Members());
    Request request(screen_);
    const auto answer = co_await request.Send(Api::StartExpedition, party);
    // Comes before the answer is checked, so that the request is also finished when it failed.
    request.Finish();
    if (!HandleAnswer(answer)) co_return;
    screen_.PlayPose();
    SelectNextArea();
}

// The pets may return by themselves while the question is open. Then CancelExpedition does nothing, and
// they keep their rewards.
void ExpeditionsPanel::ConfirmCancel() {
    QuestionPopup::Open({.message = GetText("pet_search_cancel_ask"),
                         .yes = [this, area = selected_.Area()] { CancelExpedition(area); },
                         .title = GetText("pet_search_cancel"),
                         .isDestructive = true});
}

Routine ExpeditionsPanel::CancelExpedition(int area) {
    if (IsBusy() || Expedition(area).CurrentState() != Away) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::CancelExpedition, nIdlLv{area});
    request.Finish();
    if (HandleAnswer(answer)) SelectNextArea();
}

Routine ExpeditionsPanel::Claim() {
    // Counted before the request, while Members() still returns the pets of the expedition. Once
    // the answer has changed the store, it may return the selected pets instead.
    const auto metWishes =
        std::ranges::count(selected_.ElementWishes(party_.Members()), true, &PetRules::ElementWish::isMet);
    const nIdCnt claim{selected_.Area(), int(metWishes)};
    Request request(screen_);
    const auto answer = co_await request.Send(Api::CompleteExpedition, claim);
    request.Finish();
    if (!HandleAnswer(answer)) co_return;
    std::vector<nGoods> rewards = answer->rewards;
    // Also understands an answer without gold and experience, because they follow from the table.
    if (std::ranges::count(rewards, GoodsType::Exp, &nGoods::propertyType) == 0) {
        // selected_ is still the claimed area here, because SelectNextArea runs last. A single Exp
        // entry in the answer skips this block, so that experience isn't added and shown twice.
        const std::vector<nGoods> earnings = selected_.Earnings();
        AddGoodsWithoutLedger(earnings);
        rewards.insert(rewards.begin(), earnings.begin(), earnings.end());
    }
    GoodsPopup::Open(rewards);
    // The claim can change which areas are listed first, so the list is built again before the
    // next area's row is looked up.
    ShowPage(page_);
    SelectNextArea();
}
