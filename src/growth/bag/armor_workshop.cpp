/*
 * Sends requests to lock or dismantle armor, and changes the stored pieces only once the server
 * has answered. The Confirm methods open a popup whose callback starts the matching routine. Gains
 * are measured rather than calculated: a routine notes the blueprint count before its request and
 * ShowBlueprints compares it with the count afterwards.
 */
#include "growth/bag/armor_workshop.h"

#include "core/global.h"
#include "core/localization_text.h"
#include "data/records/answers/armor.h"
#include "data/records/api.h"
#include "data/records/common_records.h"
#include "data/records/save_files.h"
#include "session/net/request.h"
#include "store/families/armor.h"
#include "store/families/conditions.h"
#include "store/families/supply.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/goods_popup.h"
#include "ui/popups/item_use_popup.h"
#include "ui/popups/rarity_check_popup.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

nGoods BlueprintGoods(int count) {
    return {GoodsType::Blueprint, 0, count};
}

// Saves the selected rarities at once, even if the player cancels afterwards. Returns the blueprints that he
// would get.
nGoods SelectRarities(int rarityMask) {
    SaveFiles::Save(Global::ArmorRarityKey, rarityMask, SaveFiles::settingsPerServer);
    int blueprints = 0;
    // This sum is a forecast for the popup. What the player really got is measured after the
    // request.
    for (const cArmor* piece : GetArmorToDismantle(rarityMask)) blueprints += GetArmorBlueprints(*piece);
    return BlueprintGoods(blueprints);
}

}  // namespace

// Works on its own copy, since the stored piece may change or vanish during the wait. The request
// and the update thus both use the opposite of the state at the time of the tap.
Routine ArmorWorkshop::ToggleLock(cArmor piece) {
    Request request(screen_);
    if (co_await request.Send(Api::LockArmor, nIdTypeLock{piece.id, piece.type, !piece.isLock}))
        UpdateArmorLock(piece.id, !piece.isLock);
    else
        RemoveIfServerLacks(piece, request);
    screen_.Refresh();
}

void ArmorWorkshop::ConfirmDismantle(const cArmor& piece, bool inAnySet) {
    // The callback holds a copy of the piece, since it runs long after this call has returned and
    // the reference may be gone by then.
    ItemUsePopup::Open({.armor = piece, .results = {BlueprintGoods(GetArmorBlueprints(piece))}},
                       {.message = GetText(inAnySet ? "armor_dissolveconfirmequip" : "armor_dissolveconfirm"),
                        .yes = [this, piece] { Dismantle(piece); },
                        .title = GetText("all_dissolve"),
                        .yesText = GetText("all_dissolvedo"),
                        .isDestructive = true});
}

Routine ArmorWorkshop::Dismantle(cArmor piece) {
    // Must be read before the wait, as the supply may already include the gain when the request
    // returns.
    const int blueprintsBefore = PlaySupply->blueprint;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::DismantleArmor, nIdTypeLock{piece.id, piece.type});
    if (!answer) {
        RemoveIfServerLacks(piece, request);
    } else if (answer->playSupply) {
        RemoveArmor(piece.type, piece.id);
        ShowBlueprints(blueprintsBefore, 1);
    }
    screen_.Refresh();
}

void ArmorWorkshop::ConfirmDismantleAll() {
    // SelectRarities saves under the same key, so the popup opens with the player's last choice.
    RarityCheckPopup::Open({.rarityMask = Saves().Load(Global::ArmorRarityKey, int(fRangeRarity::All),
                                                       SaveFiles::settingsPerServer),
                            .getGain = SelectRarities,
                            .onConfirm = [this](int rarityMask) { DismantleAll(rarityMask); }},
                           {.message = GetText("armor_dissolveallconfirm"),
                            .title = GetText("armor_dissolveall"),
                            .yesText = GetText("all_dissolvedo"),
                            .isDestructive = true});
}

Routine ArmorWorkshop::DismantleAll(int rarityMask) {
    const int blueprintsBefore = PlaySupply->blueprint;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::DismantleAllArmor, GetDismantleRequest(rarityMask));
    if (!answer || !answer->playSupply) co_return;
    // Must be counted before SetArmorStates replaces the stored armor. With 30 pieces before and
    // 22 after, 8 were dismantled.
    const auto piecesBefore = std::ssize(armors.sortedIds);
    SetArmorStates(answer->playArmorCap, answer->playArmorUniform, answer->playArmorBoot,
                   answer->playArmorHelmet, answer->playArmorVest, answer->playArmorGlove);
    ShowBlueprints(blueprintsBefore, int(piecesBefore - std::ssize(armors.sortedIds)));
    screen_.Refresh();
}

// Also counts the dismantled pieces for quests. The device does this itself, since the server's count may be
// behind.
void ArmorWorkshop::ShowBlueprints(int blueprintsBefore, int dismantledPieces) {
    // With 40 blueprints before and 55 now, the popup shows 15. If nothing was dismantled or
    // gained, neither the record nor the popup appears.
    const int gained = PlaySupply->blueprint - blueprintsBefore;
    if (dismantledPieces > 0) AddRecord(eCondition::DecompArmorCount, dismantledPieces);
    if (gained > 0) GoodsPopup::Open({BlueprintGoods(gained)});
}

// Only this error shows that the server doesn't have the piece, so the device drops it too. After
// other errors it may still exist and stays.
void ArmorWorkshop::RemoveIfServerLacks(const cArmor& piece, const Request& failedRequest) {
    if (failedRequest.Error().code == eErrorCode::ARMOR_NO_ITEM) RemoveArmor(piece.type, piece.id);
}
