#include "liveops/pass/pass_screen.h"

#include <algorithm>

#include "core/localization_text.h"
#include "data/records/answers/passes.h"
#include "data/records/api.h"
#include "data/records/shapes.h"
#include "data/rules/pass_rules.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "liveops/pass/pass_level.h"
#include "session/claim.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/passes.h"
#include "ui/kit/widgets/countdown.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(PassScreen)

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

struct Kind {
    int type;
    eCondition counts;  // What the pass counts. None fits this month's pass, whatever it counts.
};
// In the order of the tabs.
constexpr Kind Kinds[] = {{PassType::Event, eCondition::None},
                          {PassType::Once, eCondition::MonsterCnt},
                          {PassType::Once, eCondition::PlayerLv},
                          {PassType::Once, eCondition::StageClear},
                          {PassType::Once, eCondition::ArcadePoint}};
constexpr int Month = 0, Hunter = 1;

std::string TextOf(const char* family, eCondition kind) {
    return GetText(family + std::to_string(int(kind)));
}

std::string ProgressOf(const dPass& pass) {
    if (pass.progress == 0) return "0";  // A stage would be "0-0".
    return PassLevel::TextOf(pass, pass.progress);
}

std::string WayOn(const dPass& pass) {
    const bool full = pass.availLevel == std::ssize(pass.levels);
    return full ? GetText("error_maxlv") : TextOf("passdesc1_", pass.condType);
}

}  // namespace

void PassScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("sheet/track/levels", levels_);
    bind.Part("sheet/track/last", last_);
    bind.Part("sheet/claimAll", claim_);
    bind.Part("sheet/description", description_);
    bind.Part("sheet/reached", reached_);
    bind.Part("stage/foot", pages_);
    bind.Part("stage/ends", ends_);
    bind.Part("stage/ends/label", endsCaption_);
    bind.Part("stage/top", name_);
    bind.Part("stage/top/label", nameText_);
    bind.Part("stage/plate/label", progressName_);
    bind.Part("stage/plate/valueText", progress_);
    OnTap(bind, "Claim", [this] { Claim(); });
    pages_->mayChoose = [this](int) { return !Busy(); };
    pages_->onChoose = [this](int) {
        ShowPage();
        Refresh();
    };
    last_->onClaim = [this] { Claim(); };
    month_ = Changes::Listen(Change::Events, [this](int) { PassesChanged(); });
}

const dPass* PassScreen::Pass() const {
    const Kind& kind = Kinds[Tab()];
    return GetPass(kind.type, kind.counts);
}

bool PassScreen::TabBadge(int tab) const {
    return HasPassReward(Kinds[tab].type, Kinds[tab].counts);
}

void PassScreen::Opened(const Opening& opening) {
    AddRecord(eCondition::OpenPass, 1);
    PlanScreen::Opened(opening);
    LeaveEmptyTab();
    if (opening.jump != eMoveType::None) return;  // The jump has selected a tab.
    for (int tab = 0; tab < rail->Count() && !TabBadge(Tab()); ++tab)
        if (rail->At(tab).object->ActiveSelf() && TabBadge(tab)) rail->Choose(tab);
}

void PassScreen::PassesChanged() {
    if (!IsOpen()) return;
    if (Tab() == Month) TabEntered();  // It is another pass with other pages.
    Refresh();
    LeaveEmptyTab();
}

// Hides the tab for this month's pass while there is none.
void PassScreen::LeaveEmptyTab() {
    const bool runs = GetPass(PassType::Event, eCondition::None);
    rail->At(Month).object->SetActive(runs);
    if (Tab() == Month && !runs) rail->Choose(Hunter);
}

void PassScreen::TabEntered() {
    const dPass* pass = Pass();
    if (!pass) return;
    const int count = PassRules::Pages(*pass);
    for (int page = 0; page < pages_->Count(); ++page)
        pages_->At(page).object->SetActive(count > 1 && page < count);
    if (!pages_->Choose(FirstOpenPage())) return;
    ShowPage();
}

int PassScreen::FirstOpenPage() const {
    const dPass& pass = *Pass();
    const int last = std::min(PassRules::Pages(pass), pages_->Count()) - 1;
    for (int page = 0; page < last; ++page)
        if (pass.haveLvPaids[page] < PassRules::LastLevel(pass, page)) return page;
    return last;
}

// Lists the page's levels except the last, which is always visible beside the list.
void PassScreen::ShowPage() {
    const dPass* pass = Pass();
    if (!pass) return;
    const int first = Page() * pass->passUnit;
    const int rows = PassRules::LastLevel(*pass, Page()) - first - 1;
    levels_->Show<PassLevel>(rows, [this, first](PassLevel& cell, int row) {
        cell.onClaim = [this] { Claim(); };
        if (const dPass* shown = Pass()) cell.Show(*shown, Page(), first + row);
    });
    const int claimedLevels = std::max(pass->haveLvPaids[Page()] - first, 0);
    levels_->JumpTo(std::max(std::min(claimedLevels, rows - 1), 0));
}

void PassScreen::Draw() {
    const dPass* pass = Pass();
    if (!pass) return;
    levels_->Redraw();
    last_->Show(*pass, Page(), PassRules::LastLevel(*pass, Page()) - 1);

    const std::string name = Text::Format(GetText("pass_name"), GetText("pass" + std::to_string(Tab() + 1)));
    nameText_->SetText(name);
    endsCaption_->SetText(name);
    ends_->Show(std::min(pass->refreshAt, pass->endAt));
    name_->SetActive(!ends_->object->ActiveSelf());

    progressShown_ = pass->progress;
    progressName_->SetText(TextOf("passcond", pass->condType));
    progress_->SetText(ProgressOf(*pass));
    description_->SetText(WayOn(*pass));
    reached_->SetText(Text::Format(GetText("pass_level"), pass->availLevel, int(pass->levels.size())));
    DrawPages();
}

void PassScreen::DrawPages() {
    const Kind& kind = Kinds[Tab()];
    for (int page = 0; page < pages_->Count(); ++page)
        pages_->At(page).SetBadge(HasPassReward(kind.type, kind.counts, page));
    const bool canClaim = HasPassReward(kind.type, kind.counts, Page());
    claim_->Offer();
    claim_->SetBadge(canClaim);
    if (!canClaim) claim_->Refuse(description_->Text());
}

void PassScreen::EverySecond() {
    const dPass* pass = IsPresent() ? Pass() : nullptr;
    if (pass && pass->progress != progressShown_) Refresh();
}

// Marks only levels as claimed that were reached when the request was sent. A new month may have replaced the
// pass when the answer arrives.
void PassScreen::Claim() {
    const dPass* pass = Pass();
    if (!pass) return;
    const Kind kind = Kinds[Tab()];
    nIdLvInfo request;
    request.sid = pass->id;
    request.cnt = Page();
    request.lv = std::min(PassRules::LastLevel(*pass, Page()), pass->availLevel);
    ::Claim(*this, Api::ClaimPass, request, [kind, request](const nPassRewardReturn& answer) {
        const dPass* now = GetPass(kind.type, kind.counts);
        if (now && now->id == request.sid) ReceivePassReward(kind.type, kind.counts, request.cnt, request.lv);
        return answer.result;
    });
}
