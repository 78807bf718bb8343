/*
 * Shows the level, effect and progress of each facility and sends the player's donations. Draw
 * takes its values from the shared guild store, and Donate writes the server's answer there before
 * it refreshes the screen, so the rows keep no state of their own. A facility has an index from 0
 * in this code, but its id in requests and errors is the index plus 1. A separate window lists the
 * effects of all facilities, with one page per level.
 */
#include "social/guild/facilities_panel.h"

#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/guild.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "session/net/request.h"
#include "social/guild/guild_screen.h"
#include "social/guild/page_window.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/guild.h"
#include "store/rows.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/kit/widgets/value_preview.h"
#include "ui/plan/buy_row.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/info_lines.h"

using namespace DataHandler;
using GuildRules::Donation;
using LocalizationText::GetText;

namespace {

// Must not be 0, which stands for no open view.
constexpr int EffectsViewCode = 99011;

std::string NameOf(int index) {
    return GetText("guild_facility" + std::to_string(index));
}

// Returns the value of a facility's effect at a level as text; empty if the level doesn't exist.
std::string ValueText(int index, int levelIndex) {
    // The callers also ask for the level after the highest one, so the row can be null.
    const auto* row = RowAt(guild.facilityLevels.at(size_t(index)), levelIndex);
    return row ? FormatString::TextEffectValue(GuildFacilityEffects.at(size_t(index)), row->abilityValue)
               : std::string();
}

}  // namespace

void FacilitiesPanel::Bind(Binder& bind) {
    // The number in the path is also the facility's index in the store, so row2 shows
    // facilities[2].
    for (size_t index = 0; index < rows_.size(); index++) {
        const std::string path = "sheet/facilities/row" + std::to_string(index);
        bind.Part(path, rows_[index].buyRow);
        bind.Part(path + "/gauge", rows_[index].gauge);
        bind.Part(path + "/lock", rows_[index].lock);
    }
    bind.Part("pages", effectsWindow_);
    bind.On("Donate", this, &FacilitiesPanel::Donate);
    BindTap(bind, "ShowEffects", [this] { ShowEffects(); });
}

void FacilitiesPanel::Draw() {
    guildScreen_.ShowFigureOnStage();
    for (int index = 0; index < GuildRules::FacilityCount; index++) DrawRow(index);
}

void FacilitiesPanel::DrawRow(int index) {
    const Row& row = rows_.at(size_t(index));
    const cGuildFacility& facility = guild.facilities.at(size_t(index));
    const auto& levels = guild.facilityLevels.at(size_t(index));
    row.buyRow->Show({.icon = Pictures::FindSprite("atlasGuild/f" + std::to_string(index)),
                      .name = NameOf(index),
                      .level = FormatString::TextLevel(facility.lv),
                      .note = FormatString::TextEffectTitle(GuildFacilityEffects.at(size_t(index)))});
    // Level n is stored at index n - 1. A facility at level 3 thus compares rows 2 and 3. At the
    // highest level the second text is empty.
    row.buyRow->values->Set(ValueText(index, facility.lv - 1), ValueText(index, facility.lv));
    const dGuildFacilityLv *current = RowAt(levels, facility.lv - 1), *next = RowAt(levels, facility.lv);
    // Experience adds up over all levels, so the start of the current level is subtracted from
    // both numbers. If the levels start at 100 and 250, 160 points show as 60 of 150. Without a
    // next level the gauge is full.
    if (current && next)
        row.gauge->SetCount(facility.exp - current->exp, next->exp - current->exp);
    else
        row.gauge->SetMax();
    DrawButton(index);
}

void FacilitiesPanel::DrawButton(int index) {
    const Row& row = rows_.at(size_t(index));
    const Donation donation = GetGuildFacilityState(index);
    CostButton& button = *row.buyRow->button;
    // Price and verb are set in every state, because the same button is drawn again after a
    // donation and would otherwise keep the old ones.
    if (donation == Donation::Paid)
        button.SetPrice({GoodsType::Currency, Currency::Gems, guild.rules->facilityPrice});
    else
        button.SetPrice();
    button.SetVerb(donation == Donation::Paid ? "guild_facility_reinp" : "guild_facility_rein");
    row.lock->SetActive(donation == Donation::NeedsGuildLevel);
    if (donation == Donation::UsedUp) button.SetLockReason(GetText("guild_facility_done"));
    if (donation == Donation::NeedsGuildLevel) {  // A facility's level can't exceed the guild's.
        // A facility at level 5 asks for guild level 6, and the button shows that level in place
        // of its verb.
        const int level = guild.facilities.at(size_t(index)).lv + 1;
        button.SetVerbText(GetText("guild_title") + " " + FormatString::TextLevel(level));
        button.SetLockReason(Text::Format(GetText("guild_facility_needlv"), level));
    }
    if (donation == Donation::MaxLevelReached) row.buyRow->ShowStatus(GetText("all_max"));
}

Routine FacilitiesPanel::Donate(int index) {
    if (IsBusy()) co_return;
    // The flag is sent as cnt, so a paid donation sends 1 and any other 0.
    const bool paid = GetGuildFacilityState(index) == Donation::Paid;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::DonateToFacility, {.sid = index + 1, .cnt = paid});
    // An answer that lacks one of the two states counts as a failure and leaves the store as it
    // was. The id lets GuildScreen::ProcessError find the facility.
    if (!answer || !answer->guildFacility || !answer->playFacility)
        co_return guildScreen_.ProcessError(request.Error(), {.id = index + 1});
    // Both states must be stored before the Refresh below, which draws the row from them.
    UpdateGuildFacility(*answer->guildFacility);
    SetGuildMyFacilityState(*answer->playFacility);
    AddRecord(eCondition::GuildFacility, 1);
    request.Finish();
    Sounds::PlayInterface(SoundName::ReinforceSuccess);
    rows_.at(size_t(index)).buyRow->PlaySuccess();
    screen_.PlayHop();
    screen_.Refresh();
}

void FacilitiesPanel::ShowEffects() {
    const auto& levels = guild.facilityLevels.front();  // All four have the same number of levels.
    // Captures nothing, so the window can call it for each page after ShowEffects has returned.
    const auto write = [](InfoLines& lines, int levelIndex) {
        for (int index = 0; index < GuildRules::FacilityCount; index++)
            lines.AddHeadingText(NameOf(index))
                .AddValue(FormatString::TextEffectTitle(GuildFacilityEffects.at(size_t(index))),
                          ValueText(index, levelIndex));
    };
    // Starts at the current level of the first facility. The limit of 0 matters for a facility at
    // level 0, which would otherwise ask for page -1.
    effectsWindow_->Open(
        {.title = GetText("guild_facilityefc"),
         .pageCount = int(levels.size()),
         .initialPage = std::max(guild.facilities.front().lv - 1, 0),
         .getPageName = [](int levelIndex) { return FormatString::TextLevel(levelIndex + 1); },
         .writePage = write});
}

// The window is bound outside the page's sheet, so the page closes it when the player leaves.
void FacilitiesPanel::Leave() {
    effectsWindow_->Close();
}

// GuildScreen reads this to decide whether the back key closes the window or leaves the page.
int FacilitiesPanel::InnerViewCode() const {
    return effectsWindow_->IsOpen() ? EffectsViewCode : 0;
}

void FacilitiesPanel::CloseInnerView() {
    effectsWindow_->Close();
}
