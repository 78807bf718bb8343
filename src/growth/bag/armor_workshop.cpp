#include "growth/bag/armor_workshop.h"

#include <algorithm>

#include "core/global.h"
#include "core/localization_text.h"
#include "data/records/answers/armor.h"
#include "data/records/api.h"
#include "data/records/save_files.h"
#include "data/records/shapes.h"
#include "session/net/request.h"
#include "store/derived/strength.h"
#include "store/families/armor.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/goods_popup.h"
#include "ui/popups/item_use_popup.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/rarity_check_popup.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

nGoods Blueprints(int count) {
    return {GoodsType::Blueprint, 0, count};
}

// The switches are remembered as they are turned, whatever the player answers then.
nGoods ChooseRarities(int rarities) {
    SaveFiles::Save(Global::ArmorRarityKey, rarities, SaveFiles::server);
    int blueprints = 0;
    for (const cArmor* piece : GetSweptArmor(rarities)) blueprints += GetArmorBlueprints(*piece);
    return Blueprints(blueprints);
}

// Tells whether one of the pieces that would go is the best of its part and better than what is worn.
bool SweepsAnImprovement(int rarities) {
    return std::ranges::any_of(GetSweptArmor(rarities),
                               [](const cArmor* piece) { return piece == GetBestImprovement(piece->type); });
}

}  // namespace

Routine ArmorWorkshop::TurnLock(cArmor piece) {
    Request request(screen_);
    if (co_await request.Send(Api::LockArmor, nIdTypeLock{piece.id, piece.type, !piece.isLock}))
        UpdateArmorLock(piece.id, !piece.isLock);
    else
        DropIfGone(piece, request);
    screen_.Refresh();
}

void ArmorWorkshop::AskToDismantle(const cArmor& piece, bool inASet) {
    ItemUsePopup::Open({.armor = piece, .results = {Blueprints(GetArmorBlueprints(piece))}},
                       {.message = GetText(inASet ? "armor_dissolveconfirmequip" : "armor_dissolveconfirm"),
                        .yes = [this, piece] { Dismantle(piece); },
                        .title = GetText("all_dissolve"),
                        .yesText = GetText("all_dissolvedo"),
                        .destroys = true});
}

Routine ArmorWorkshop::Dismantle(cArmor piece) {
    const int before = PlaySupply->blueprint;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::DissolveArmor, nIdTypeLock{piece.id, piece.type});
    if (!answer) {
        DropIfGone(piece, request);
    } else if (answer->playSupply) {
        RemoveArmor(piece.type, piece.id);
        ShowBlueprints(before, 1);
    }
    screen_.Refresh();
}

void ArmorWorkshop::AskToDismantleAll() {
    RarityCheckPopup::Open(
        {.rarities = Saves().Load(Global::ArmorRarityKey, int(fRangeRarity::All), SaveFiles::server),
         .gain = ChooseRarities,
         .confirmed = [this](int rarities) { AskAgainForBetterPieces(rarities); }},
        {.message = GetText("armor_dissolveallconfirm"),
         .title = GetText("armor_dissolveall"),
         .yesText = GetText("all_dissolvedo"),
         .destroys = true});
}

void ArmorWorkshop::AskAgainForBetterPieces(int rarities) {
    const auto goOn = [this, rarities] { DismantleAll(rarities); };
    if (!SweepsAnImprovement(rarities)) return goOn();
    QuestionPopup::Open({.message = GetText("armor_dissolve_better"), .yes = goOn, .destroys = true});
}

Routine ArmorWorkshop::DismantleAll(int rarities) {
    const int blueprints = PlaySupply->blueprint;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::DissolveAllArmor, GetArmorSweep(rarities));
    if (!answer || !answer->playSupply) co_return;
    const auto before = std::ssize(armors.order);
    LoadPlayArmors(answer->playArmorCap, answer->playArmorUniform, answer->playArmorBoot,
                   answer->playArmorHelmet, answer->playArmorVest, answer->playArmorGlove);
    ShowBlueprints(blueprints, int(before - std::ssize(armors.order)));
    screen_.Refresh();
}

// The pieces are counted here: the server's record may be behind the device's.
void ArmorWorkshop::ShowBlueprints(int before, int pieces) {
    const int gained = PlaySupply->blueprint - before;
    if (pieces > 0) AddRecord(eCondition::DecompArmorCount, pieces);
    if (gained > 0) GoodsPopup::Open({Blueprints(gained)});
}

void ArmorWorkshop::DropIfGone(const cArmor& piece, const Request& failed) {
    if (failed.Error().code == eErrorCode::ARMOR_NO_ITEM) RemoveArmor(piece.type, piece.id);
}
