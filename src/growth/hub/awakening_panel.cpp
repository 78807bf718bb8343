/*
 * Combines the awakening's trial list with the rerolling of abilities in sets of slots. The
 * constructor gives the reroller and the list functions that read the store when called, so they
 * follow the set in use. Entering the panel attaches the reroller once, shows the trials and
 * requests slots that won levels have earned but that are still closed. Rolling makes the panel
 * busy, which blocks both entering a trial and changing the set.
 */
#include "growth/hub/awakening_panel.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/awakening.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "growth/kit/reroll_panel.h"
#include "session/net/request.h"
#include "store/derived/ability_slots.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "store/families/awakening.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/player.h"
#include "store/families/presets.h"
#include "ui/kit/ink.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/total_strip.h"
#include "ui/popups/rarity_rate_popup.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

// Nothing is stored or recorded unless the answer holds both the awakening and the currency.
bool TakeAbilities(const nCharAwakenReturn& answer) {
    if (!answer.playAwaken || !answer.playCurrency) return false;
    TakeAwakening(*answer.playAwaken);
    AddRecord(eCondition::ChangeAbility, 1);
    return true;
}

// Returns the bonus to attack for the levels that were won, and the one after the next level.
std::string BonusText() {
    using namespace FormatString;
    const auto bonus = StatTotals::Instance.Part(StatSource::AwakenLevel, eEffectType::AtkBuff);
    std::string text = TextEffectTitleValue(eEffectType::AtkBuff, bonus);
    // After the last reward there is no next row, and the text ends with the present bonus.
    if (const dAwakenReward* next = awakening.rewards.Find(GetAwakenLevel() + 1))
        text += " › <color=" + TextColorCode(Ink::Better) + ">+" +
                TextEffectValue(eEffectType::AtkBuff, next->awakenInc) + "</color>";
    return text;
}

TrialShelf::Levels TrialLevels() {
    const Dungeon& trial = dungeons.awaken;
    return {.count = int(trial.row->diffs.size()), .next = trial.play->lv};
}

}  // namespace

AwakeningPanel::AwakeningPanel(PlanScreen& screen)
    : TabPanel(screen),
      reroller_({.slots = GetAwakenSlots,
                 .keep = [](int slot, bool kept) { LockAwakenSlot(awakening.play->usePreset, slot, kept); },
                 .price = [] { return Const->awakenChangeStonePrice; }}) {
    const auto body = [](int mask, int kept) {
        // The request counts sets from 1, while the store functions take usePreset as it is: set 0
        // is sent as 1. It is read at each call, so a change of set applies to the next roll.
        return nAwakenPresetSlot{awakening.play->usePreset + 1, mask, kept};
    };
    reroller_.SetRequest(Api::RerollAwakening, body, TakeAbilities);
    trials_.lockedNote = [](int) { return GetText("awaken_unlock_dungeon"); };
    trials_.mayEnter = [this] { return !Busy(); };
}

void AwakeningPanel::Bind(Binder& bind) {
    bind.Part("stage/sets", sets_);
    bind.Part("sheet/awakening/total", total_);
    bind.Part("sheet/awakening/reroll/pane", abilities_);
    trials_.Bind(bind, "sheet/awakening/trials");
    OnTap(bind, "ShowOdds", RarityRatePopup::Open);
    // The picker's callbacks are set last, so a missing picker leaves the other parts bound.
    if (!sets_) return;
    sets_->mayPick = [this](int) { return !Busy(); };
    sets_->onPick = [this](int set) { Wear(set); };
}

void AwakeningPanel::Enter(eMoveType) {
    // Enter runs at each visit, but the pane must get its reroller only once.
    if (!attached_) {
        attached_ = true;
        abilities_->Attach(reroller_);
    }
    trials_.Show(TrialLevels());
    AddRecord(eCondition::OpenTraining, 1);
    const auto slots = int(awakening.play->extras[0].size());
    // Levels beyond the number of slots open nothing. With 5 slots and 7 levels won, the limit is
    // 5, so 3 open slots cause a request and 5 don't.
    if (awakening.play->awaken < std::min(GetAwakenLevel(), slots)) OpenSlots();
}

// Enter doesn't wait for this, so the panel may be drawn before the answer comes, and the refresh
// then shows the new slots. Without a usable answer nothing is stored, and the next Enter tries
// again.
Routine AwakeningPanel::OpenSlots() {
    Request request(screen_);
    const cAwakenData body = *awakening.play;
    const auto answer = co_await request.Send(Api::OpenAwakenSlots, body);
    if (!answer || !answer->playAwaken) co_return;
    TakeAwakening(*answer->playAwaken);
    screen_.Refresh();
}

void AwakeningPanel::Draw() {
    // Read once, so that the total and the list show the same progress.
    const TrialShelf::Levels levels = TrialLevels();
    total_->Show(FormatString::TextCountPerBlank(GetAwakenLevel(), levels.count), BonusText());
    trials_.Draw(levels);
    sets_->Show(int(awakening.play->extras.size()), awakening.play->usePreset);
    abilities_->Draw();
}

bool AwakeningPanel::Badge() const {
    return trials_.Invites(TrialLevels().next) || CanFillAwakenSlot();
}

void AwakeningPanel::Leave() {
    abilities_->Leave();
}

bool AwakeningPanel::Automatic() const {
    return abilities_->Automatic();
}

void AwakeningPanel::Wear(int set) {
    // The choice must change before the hero is posed and the screen refreshed, because Draw reads
    // the set in use from the store.
    PickSet(&SetChoice::abilities, set);
    Toast::Say("msg_saved");
    screen_.Pose();
    screen_.Refresh();
}
