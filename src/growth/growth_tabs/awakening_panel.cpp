/*
 * Connects the awakening state in the store to a list of trial levels, a picker for ability sets
 * and a reroller for the set in use. The constructor gives the reroller and the trials their
 * callbacks, Bind finds the parts, and Enter attaches the reroller to its pane. The callbacks read
 * the store at each call, so another set or a new answer shows at the next draw. The level won and
 * the number of unlocked slots are separate values; Enter asks the server to unlock slots when the
 * second lags behind.
 */
#include "growth/growth_tabs/awakening_panel.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/awakening.h"
#include "data/records/api.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "growth/kit/reroll_panel.h"
#include "session/net/request.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "store/families/awakening.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/player.h"
#include "store/families/presets.h"
#include "store/families/weapons.h"
#include "store/rows.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/total_strip.h"
#include "ui/popups/rarity_rate_popup.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

bool HandleAnswer(const nCharAwakenReturn& answer) {
    // Rejects an incomplete answer before anything is stored, so the ability change is recorded
    // only for a complete one.
    if (!answer.playAwaken || !answer.playCurrency) return false;
    SetAwakeningState(*answer.playAwaken);
    AddRecord(eCondition::ChangeAbility, 1);
    return true;
}

// Returns the bonus to attack for the levels that were won, and what it will be after the next one.
std::string BonusText() {
    using namespace FormatString;
    const auto bonus = StatTotals::Instance.Value(StatSource::AwakenLevel, eEffectType::AtkBuff);
    std::string text = TextEffectTitleValue(eEffectType::AtkBuff, bonus);
    // No reward is found after the last level, and the text then ends with the current bonus.
    if (const dAwakenReward* next = awakening.rewards.Find(GetAwakenLevel() + 1))
        text += " › <color=" + TextColorCode(TextColors::Better) + ">+" +
                TextEffectValue(eEffectType::AtkBuff, next->awakenInc) + "</color>";
    return text;
}

// Returns the slots of the set in use.
std::vector<Reroller::Slot> AbilitySlots() {
    const cAwakenData& record = *awakening.state;
    const auto ids = PresetOf(record.extras, record.usePreset);
    std::vector<Reroller::Slot> slots;
    for (size_t slot = 0; slot < ids.size(); ++slot) {
        // Slots are indexed from 0 but unlock at levels from 1. With two slots unlocked, indexes 0
        // and 1 are open, and index 2 is locked with level 3 as its condition.
        const int level = int(slot) + 1;
        // Null if an open slot has no ability. Such a slot is never marked as kept; for the
        // others, the mark is the opposite of the stored awakenUnlock flag.
        const dExtraAbility* ability = GetExtraAbility(ids[slot]);
        if (record.awaken < level)
            slots.push_back({.lockReason = Text::Format(GetText("awaken_unlock_slot_condition"), level)});
        else
            slots.push_back({ability, ability && !record.awakenUnlock[record.usePreset][slot]});
    }
    return slots;
}

TrialList::Levels TrialLevels() {
    const Dungeon& trial = dungeons.awakeningTrial;
    return {.count = int(trial.row->diffs.size()), .nextLevel = trial.state->lv};
}

}  // namespace

AwakeningPanel::AwakeningPanel(PlanScreen& screen)
    : TabPanel(screen),
      reroller_(
          {.getSlots = AbilitySlots,
           .setKept = [](int slot, bool kept) { LockAwakenSlot(awakening.state->usePreset, slot, kept); },
           .getPrice = [] { return Const->awakenChangeStonePrice; }}) {
    const auto body = [](int rolledSlotBits, int keptCount) {
        // Sets are indexed from 0 in the state but numbered from 1 in this request, so the first
        // set is sent as 1.
        return nAwakenPresetSlot{awakening.state->usePreset + 1, rolledSlotBits, keptCount};
    };
    reroller_.SetRequest(Api::RerollAwakening, body, HandleAnswer);
    reroller_.keepsMinRarity = true;
    trials_.lockReason = [](int) { return GetText("awaken_unlock_dungeon"); };
    trials_.canEnter = [this] { return !IsBusy(); };
}

void AwakeningPanel::Bind(Binder& bind) {
    bind.Part("stage/sets", setPicker_);
    bind.Part("sheet/awakening/total", total_);
    bind.Part("sheet/awakening/reroll/pane", rerollPanel_);
    trials_.Bind(bind, "sheet/awakening/trials");
    BindTap(bind, "ShowOdds", RarityRatePopup::Open);
    // The set must not change during a roll: the slots, the kept marks and the request all use
    // whichever set is selected when they are read, and would then refer to different sets.
    setPicker_->canSelect = [this](int) { return !IsBusy(); };
    setPicker_->onSelect = [this](int set) { UseSet(set); };
}

void AwakeningPanel::Enter(eMoveType) {
    rerollPanel_->Attach(reroller_);
    trials_.Show(TrialLevels());
    AddRecord(eCondition::OpenTraining, 1);  // "Training" means the awakening here.
    const int unlockedSlots = awakening.state->awaken, slotCount = int(awakening.state->extras[0].size());
    // Capped at the number of slots, or levels beyond the last slot would cause a request at every
    // visit. With 5 slots, all unlocked, and level 8, the minimum is 5 and nothing is sent.
    if (unlockedSlots < std::min(GetAwakenLevel(), slotCount)) UnlockSlots();
}

Routine AwakeningPanel::UnlockSlots() {
    Request request(screen_);
    // A copy, so that the body stays the same if the store's record changes while the coroutine
    // waits.
    const cAwakenData body = *awakening.state;
    const auto answer = co_await request.Send(Api::OpenAwakenSlots, body);
    if (!answer || !answer->playAwaken) co_return;
    SetAwakeningState(*answer->playAwaken);
    screen_.Refresh();
}

void AwakeningPanel::Draw() {
    // Read once, so that the total and the list of trials agree on the number of levels.
    const TrialList::Levels levels = TrialLevels();
    total_->Show(FormatString::TextCountPerBlank(GetAwakenLevel(), levels.count), BonusText());
    trials_.Draw(levels);
    setPicker_->Show(int(awakening.state->extras.size()), awakening.state->usePreset);
    rerollPanel_->Draw();
}

void AwakeningPanel::CloseAutoReroll() {
    rerollPanel_->CloseAutoReroll();
}

bool AwakeningPanel::IsAutoRerollOpen() const {
    return rerollPanel_->IsAutoRerollOpen();
}

void AwakeningPanel::UseSet(int set) {
    SelectSet(&SetChoice::abilities, set);
    Toast::OpenByKey("msg_saved");
    screen_.PlayPose();
    // Comes after the selection, because Draw takes the abilities from the set in use.
    screen_.Refresh();
}
