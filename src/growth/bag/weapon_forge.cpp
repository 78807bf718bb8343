/*
 * Asks the player before weapons are combined or awakened, then sends the request and stores the
 * server's answer. The Confirm methods open popups whose confirm callbacks start one of two
 * routines, Combine or Awaken. Both routines stop if the screen is busy, change the weapon store
 * only after a usable answer, and refresh the screen last. The callbacks run after the Confirm
 * method has returned, so they hold ids and counts by value and not the weapon they were built
 * from.
 */
#include "growth/bag/weapon_forge.h"

#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/weapons.h"
#include "data/records/api.h"
#include "data/rules/bag_rules.h"
#include "session/net/request.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/families/weapons.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/goods_popup.h"
#include "ui/popups/item_use_popup.h"
#include "ui/popups/materials_popup.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

// Returns what the next awakening adds: a higher maximum level, and perhaps a slot for an extra ability.
std::string AwakeningGains(const dGear& weapon) {
    std::string gains = Text::Format(GetText("bag_awaken_cap"), GetWeaponMaxLevel(weapon.id),
                                     GetWeaponAwakenNext(weapon.id).maxLv);
    const int abilities = BagRules::UnlockedAbilitySlots(weapon, weapon.awaken + 1);
    // The slot count after this awakening is compared with the present one, so the second line
    // appears only when the step opens a slot. If the count goes from 1 to 2, the line names 2; if
    // it stays 1, the line is left out.
    if (abilities > BagRules::UnlockedAbilitySlots(weapon, weapon.awaken))
        gains += "\n" + Text::Format(GetText("bag_awaken_slot"), abilities);
    return gains;
}

}  // namespace

void WeaponForge::ConfirmCombine(const dGear& weapon) {
    // Null has two causes: the result is random, or no weapon has the following id. Both lead to
    // the random message and to id 0 in the results.
    const dGear* next = BagRules::IsCombinedAtRandom(weapon) ? nullptr : GetWeapon(weapon.id + 1);
    const int copiesNeeded = BagRules::CopiesToCombine(weapon, *Const);
    // The popup passes a number of combinations, but the request needs copies: 3 combinations of 5
    // copies send 15, while the record counts 3.
    const auto combine = [this, id = weapon.id, copiesNeeded](int times) {
        Combine(Api::CombineWeapon, {id, copiesNeeded * times}, times);
    };
    const std::string message =
        FormatString::CombineLines(GetText(next ? "bag_composemsg" : "bag_composerandmsg"),
                                   Text::Format(GetText("bag_copies_needed"), copiesNeeded));
    ItemUsePopup::Open(
        {.used = {GoodsType::Weapon, weapon.id, copiesNeeded},
         .results = {{GoodsType::Weapon, next ? next->id : 0, 1}},  // Id 0 is shown as a question mark.
         .countRange = CountRange{.max = CountCombinations(weapon)},
         .onConfirm = combine},
        {.message = message, .title = GetText("all_compose"), .yesText = GetText("all_composedo")});
}

void WeaponForge::ConfirmCombineAll() {
    QuestionPopup::Open({.message = GetText("msg_confirm_all_combine"),
                         .yes = [this] { Combine(Api::CombineAllWeapons, {}); }});
}

void WeaponForge::ConfirmAwaken(const dGear& weapon) {
    const nGoods thisWeapon(GoodsType::Weapon, weapon.id, -1);  // Its tile shows no count.
    const nGoods copies(GoodsType::Weapon, weapon.id, GetWeaponAwakenNext(weapon.id).buyingCnt1);
    MaterialsPopup::Open(
        {.used = thisWeapon,
         .result = thisWeapon,
         .usedNote = FormatString::TextPlus(weapon.awaken),
         .resultNote = FormatString::TextPlus(weapon.awaken + 1),
         .materials = {{copies, weapon.count}}},
        {.message = FormatString::CombineLines(GetText("bag_awakenmsg"), AwakeningGains(weapon)),
         .yes = [this, id = weapon.id] { Awaken(id); },
         .title = GetText("bag_awaken"),
         .yesText = GetText("all_awakengo")});
}

Routine WeaponForge::Combine(Endpoint<nIdCnt, nGearComposeReturn> endpoint, nIdCnt copies,
                             std::optional<int> times) {
    if (screen_.IsBusy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(endpoint, copies);
    request.Finish();
    if (!answer || answer->playGearWeapon.empty()) co_return;
    AddRecord(eCondition::EquipComposeWeapon, times.value_or(answer->composeCnt));
    // New weapons must be found before SetWeaponStates runs. It stores the states from the answer,
    // and after that `weapon->have` would already be true, so no weapon would get a mark.
    for (const nIdLvInfo& owned : answer->playGearWeapon)
        if (const dGear* weapon = GetWeapon(owned.sid); weapon && owned.have && !weapon->have)
            weapons.marks.Add(owned.sid);
    SetWeaponStates(answer->playGearWeapon);
    if (answer->result.empty())
        Toast::OpenByKey("bag_compose");
    else
        GoodsPopup::Open(answer->result, {.title = GetText("bag_compose")});
    screen_.Refresh();
}

Routine WeaponForge::Awaken(int id) {
    if (screen_.IsBusy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::AwakenWeapon, nIdCnt{id});
    request.Finish();
    if (!answer || !answer->playGearWeapon) co_return;
    // The awakening level and the remaining copies both come from the answer, so nothing is
    // counted down here.
    AwakenWeapon(id, answer->playGearWeapon->awaken, answer->playGearWeapon->cnt);
    Toast::OpenByKey("msg_gearawaken");
    Sounds::PlayInterface(SoundName::UnlockThing);
    screen_.PlayHop();
    screen_.Refresh();
}
