#include "liveops/pass/pass_screen.h"

#include <algorithm>
#include <utility>

#include "core/localization_text.h"
#include "data/records/answers/passes.h"
#include "data/records/api.h"
#include "data/records/common_records.h"
#include "data/rules/pass_rules.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "liveops/pass/pass_level.h"
#include "session/claim.h"
#include "store/derived/texts.h"
#include "store/families/arcade.h"
#include "store/families/conditions.h"
#include "store/families/passes.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/countdown.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/cost_button.h"
#include "ui/popups/message_popup.h"

REGISTER_COMPONENT(PassScreen)

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

struct PassKind {
    int type;              // PassType::Event is this month's pass.
    eCondition condition;  // What the pass counts, or None for this month's, which may count anything.
};
// In the order of the tabs.
constexpr PassKind PassKinds[] = {{PassType::Event, eCondition::None},
                                  {PassType::Once, eCondition::MonsterCnt},
                                  {PassType::Once, eCondition::PlayerLv},
                                  {PassType::Once, eCondition::StageClear},
                                  {PassType::Once, eCondition::ArcadePoint}};
constexpr int MonthTab = 0;

std::string TextOf(const char* keyPrefix, eCondition condition) {
    return GetText(keyPrefix + std::to_string(int(condition)));
}

bool HasPass(const PassKind& kind) {
    return GetPass(kind.type, kind.condition) != nullptr;
}

std::string ProgressText(const dPass& pass) {
    if (pass.progress == 0) return "0";  // A stage would be "0-0".
    // A score in the arcade may be higher than the pass can count.
    const bool isScore = pass.condType == eCondition::ArcadePoint;
    return PassLevel::CountText(pass, isScore ? arcade.state->bestPoint : BigInt(pass.progress));
}

std::string NextLevelText(const dPass& pass) {
    const bool isAtMaxLevel = pass.availLevel == std::ssize(pass.levels);
    return isAtMaxLevel ? GetText("error_maxlv") : TextOf("passdesc1_", pass.condType);
}

}  // namespace

void PassScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("sheet/track/levels", levels_);
    bind.Part("sheet/track/last", lastLevel_);
    bind.Part("sheet/claimAll", claim_);
    bind.Part("sheet/description", description_);
    bind.Part("stage/foot", pages_);
    bind.Part("stage/ends", endCountdown_);
    bind.Part("stage/ends/label", endsCaption_);
    bind.Part("stage/top", nameBanner_);
    bind.Part("stage/top/label", nameText_);
    bind.Part("stage/plate/label", progressName_);
    bind.Part("stage/plate/valueText", progress_);
    BindTap(bind, "Claim", [this] { Claim(); });
    pages_->canSelect = [this](int) { return !IsBusy(); };
    pages_->onSelect = [this](int button) {
        SelectPage(firstPage_ + button);
        Refresh();
    };
    lastLevel_->onClaim = [this] { Claim(); };
    eventsListener_ = Changes::Listen(Change::Events, [this](int) { OnPassesChanged(); });
}

const dPass* PassScreen::CurrentPass() const {
    const PassKind& kind = PassKinds[CurrentTab()];
    return GetPass(kind.type, kind.condition);
}

bool PassScreen::TabHasBadge(int tab) const {
    return CanClaimPassReward(PassKinds[tab].type, PassKinds[tab].condition);
}

// A popup explains that the server has no pass at the moment.
bool PassScreen::ConfirmOpen(const ScreenArguments&) {
    if (std::ranges::any_of(PassKinds, HasPass)) return true;
    MessagePopup::OpenByKey("msg_prepare");
    AddRecord(eCondition::OpenPass, 1);  // Otherwise a guide that leads here would stop.
    return false;
}

void PassScreen::Opened(const ScreenArguments& arguments) {
    AddRecord(eCondition::OpenPass, 1);
    PlanScreen::Opened(arguments);
    LeaveEmptyTab();
}

void PassScreen::OnPassesChanged() {
    if (!IsOpen()) return;
    if (CurrentTab() == MonthTab) TabEntered();  // It may be another pass with other pages.
    Refresh();
    LeaveEmptyTab();
}

// Hides the tabs without a pass. If the selected one is hidden, selects the first of the others, or closes
// the screen if there is none.
void PassScreen::LeaveEmptyTab() {
    for (int tab = 0; tab < rail->Count(); ++tab) rail->At(tab).object->SetActive(HasPass(PassKinds[tab]));
    if (CurrentPass()) return;
    const auto* first = std::ranges::find_if(PassKinds, HasPass);
    if (first == std::end(PassKinds))
        ForceClose();
    else
        rail->Select(int(first - PassKinds));
}

void PassScreen::TabEntered() {
    const dPass* pass = CurrentPass();
    // A pass keeps its page if the screen was closed in between.
    if (!pass || std::exchange(shownPass_, pass->id) == pass->id) return;
    SelectPage(FirstPageWithUnclaimedLevels());
}

// The buttons show the pages around the selected one, because a pass may have more pages than buttons.
void PassScreen::SelectPage(int page) {
    const int count = PassRules::PageCount(*CurrentPass());
    firstPage_ = std::clamp(page - 1, 0, std::max(count - pages_->Count(), 0));
    const int button = page - firstPage_;
    if (pages_->Selected() != button) {
        pages_->Select(button);  // Calls this function again.
        return;
    }
    for (int n = 0; n < pages_->Count(); ++n) {
        Object& shown = *pages_->At(n).object;
        shown.SetActive(count > 1 && n < count);
        PartOf<Label>(shown, "label").SetText(std::to_string(firstPage_ + n + 1));
    }
    ShowPage();
}

int PassScreen::FirstPageWithUnclaimedLevels() const {
    const dPass& pass = *CurrentPass();
    const int last = PassRules::PageCount(pass) - 1;
    for (int page = 0; page < last; ++page)
        if (pass.haveLvPaids[page] < PassRules::LastLevelOnPage(pass, page)) return page;
    return last;
}

// Lists the page's levels except the last, which is always visible beside the list.
void PassScreen::ShowPage() {
    const dPass* pass = CurrentPass();
    if (!pass) return;
    const int first = CurrentPage() * pass->passUnit;
    const int rows = PassRules::LastLevelOnPage(*pass, CurrentPage()) - first - 1;
    levels_->Show<PassLevel>(rows, [this, first](PassLevel& cell, int row) {
        cell.onClaim = [this] { Claim(); };
        if (const dPass* shown = CurrentPass()) cell.Show(*shown, CurrentPage(), first + row);
    });
}

void PassScreen::Draw() {
    const dPass* pass = CurrentPass();
    if (!pass) return;
    levels_->Redraw();
    lastLevel_->Show(*pass, CurrentPage(), PassRules::LastLevelOnPage(*pass, CurrentPage()) - 1);

    const std::string name =
        Text::Format(GetText("pass_name"), GetText("pass" + std::to_string(CurrentTab() + 1)));
    nameText_->SetText(name);
    endsCaption_->SetText(name);
    endCountdown_->Show(std::min(pass->refreshAt, pass->endAt));
    nameBanner_->SetActive(!endCountdown_->object->IsActiveSelf());

    shownProgress_ = pass->progress;
    progressName_->SetText(TextOf("passcond", pass->condType));
    progress_->SetText(ProgressText(*pass));
    description_->SetText(NextLevelText(*pass));
    DrawPages();
}

void PassScreen::DrawPages() {
    const PassKind& kind = PassKinds[CurrentTab()];
    for (int n = 0; n < pages_->Count(); ++n)
        pages_->At(n).SetBadge(CanClaimPassReward(kind.type, kind.condition, firstPage_ + n));
    const bool canClaim = CanClaimPassReward(kind.type, kind.condition, CurrentPage());
    claim_->SetPrice();
    if (!canClaim) claim_->SetLockReason(description_->Text());
}

void PassScreen::EverySecond() {
    const dPass* pass = IsPresent() ? CurrentPass() : nullptr;
    if (pass && pass->progress != shownProgress_) Refresh();
}

// Marks only levels as claimed that were reached when the request was sent. A new month may have replaced the
// pass when the answer arrives.
void PassScreen::Claim() {
    const dPass* pass = CurrentPass();
    if (!pass) return;
    const PassKind kind = PassKinds[CurrentTab()];
    nIdLvInfo request;
    request.sid = pass->id;
    request.cnt = CurrentPage();
    request.lv = std::min(PassRules::LastLevelOnPage(*pass, CurrentPage()), pass->availLevel);
    ::Claim(*this, Api::ClaimPass, request, [kind, request](const nPassRewardReturn& answer) {
        const dPass* current = GetPass(kind.type, kind.condition);
        if (current && current->id == request.sid)
            SetPassRewardsClaimed(kind.type, kind.condition, request.cnt, request.lv);
        return answer.result;
    });
}
