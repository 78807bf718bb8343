/*
 * Manages what a player shows of himself: icons, titles, name and loadouts, and the view that
 * others get of him. Requests that change something check all their values first and then write
 * into the player's data, so a refusal leaves it unchanged. For the view of another player, rows
 * are rebuilt from selected fields, and the sets in use decide which items are included.
 */
#include "server/features/profile.h"

#include <algorithm>
#include <span>

#include "data/records/answers/player.h"
#include "data/records/answers/profile.h"
#include "data/records/currency.h"
#include "data/rules/name_rules.h"
#include "engine/base/text.h"
#include "engine/base/word_list.h"
#include "server/answers.h"
#include "server/features/guild/guild_records.h"
#include "server/player_store.h"
#include "server/tables/master_tables.h"

namespace {

constexpr int MaxLoadoutNameLength = 20;

// Returns a loadout, or null if there is none with this number. Requests number loadouts from 1.
cPlayPreset* FindLoadout(Call& call, int number) {
    auto& loadouts = *call.play().playPreset;
    // The number is compared as an int, so 0 and negative numbers are refused as well.
    const bool exists = number >= 1 && number <= int(loadouts.size());
    return exists ? &loadouts[number - 1] : nullptr;
}

// Returns the ids in the set that the player uses now.
template <size_t Slots>
std::array<int, Slots> SetInUse(const Presets<Slots>& sets, int index) {
    // An index outside the list gives the nearest set: with five sets, 7 gives the last and -1 the
    // first. There must be at least one set.
    return sets[std::clamp(index, 0, int(sets.size()) - 1)];
}

// These three return what other players may see of an item. The number of copies, the awakening of weapons
// and pets, and all abilities stay private.

nIdLvInfo PublicCopy(const nIdLvInfo& item) {
    // Copies the public fields into a new row instead of clearing the private ones. A field that
    // is added to the record later thus stays private until it is copied here.
    nIdLvInfo shown;
    shown.sid = item.sid;
    shown.lv = item.lv;
    return shown;
}

cSkill PublicCopy(const cSkill& skill) {
    cSkill shown;
    shown.sid = skill.sid;
    shown.level = skill.level;
    // Unlike the awakening of weapons and pets, that of skills is shown.
    shown.awakenLevel = skill.awakenLevel;
    return shown;
}

// Fields that aren't named here keep their defaults.
cArmor PublicCopy(const cArmor& piece) {
    return {.id = piece.id, .type = piece.type, .rarity = piece.rarity, .grade = piece.grade, .lv = piece.lv};
}

// Returns a row for each slot. The row of an empty slot has no id.
template <class Row>
std::vector<Row> PublicRows(const Rows<Row>& rows, std::span<const int> ids) {
    std::vector<Row> shown;
    for (const int id : ids) {
        const Row* row = FindRow(rows, id);
        // An id that the player has no row for is treated like an empty slot. The rows so stay in
        // the order of the slots, and none moves up.
        shown.push_back(row ? PublicCopy(*row) : Row());
    }
    return shown;
}

// Returns a piece for each slot of the armor set in use, with a default piece for an empty slot.
std::vector<cArmor> WornArmor(Player& player) {
    const cPlayData& user = *player.play.playUser;
    std::vector<cArmor> worn;
    // The set lists its ids in the order of the armor types, beginning with ArmorCap. `part` must
    // advance for empty slots too, or the later ids would be looked up among the wrong pieces.
    for (int part = GoodsType::ArmorCap; const int id : SetInUse(user.armorPresets, user.useArmorPreset)) {
        const std::vector<cArmor>& pieces = ArmorOf(player, part++);
        const auto piece = std::ranges::find(pieces, id, &cArmor::id);
        worn.push_back(piece == pieces.end() ? cArmor() : PublicCopy(*piece));
    }
    return worn;
}

// A missing list means that nothing is owned yet.
bool IsOwned(const Rows<int>& owned, int id) {
    return owned && std::ranges::count(*owned, id) > 0;
}

// Adds an icon or a title to the owned ones. Claiming it again changes nothing.
template <class Answer, class Row>
Reply<Answer> ClaimFrom(const Rows<Row>& table, Rows<int>& owned, int id) {
    if (std::ranges::find(*table, id, &Row::id) == table->end()) return eErrorCode::INVALID_DATA;
    // The list is created with the first claim.
    if (!IsOwned(owned, id)) (owned ? *owned : owned.emplace()).push_back(id);
    return Answer();
}

}  // namespace

// Makes the icon available. The player wears it only after WearIcon.
Reply<nIconGetReturn> Profile::ClaimIcon(Call& call, const nIdCnt& request) {
    return ClaimFrom<nIconGetReturn>(call.tables.Data().sysProfileIcon, call.play().playProfileIcon,
                                     request.sid);
}

Reply<nTitleGetReturn> Profile::ClaimTitle(Call& call, const nIdCnt& request) {
    return ClaimFrom<nTitleGetReturn>(call.tables.Data().sysProfileTitle, call.play().playProfileTitle,
                                      request.sid);
}

Reply<nTitleGetReturn> Profile::WearIcon(Call& call, const nIdCnt& request) {
    if (!IsOwned(call.play().playProfileIcon, request.sid)) return eErrorCode::INVALID_DATA;
    call.play().playUser->playerIcon = request.sid;
    return nTitleGetReturn();
}

Reply<nTitleGetReturn> Profile::WearTitle(Call& call, const nIdCnt& request) {
    // Wearing no title is allowed, and needs no ownership check.
    constexpr int none = -1;
    if (request.sid != none && !IsOwned(call.play().playProfileTitle, request.sid))
        return eErrorCode::INVALID_DATA;
    call.play().playUser->playerTitle = request.sid;
    return nTitleGetReturn();
}

// The payment is the last check, so a name that is refused for its length, its words or another
// owner costs nothing.
Reply<nNameChangeReturn> Profile::Rename(Call& call, const nIdStr& request) {
    nPlayData& play = call.play();
    const dConst& rules = *call.tables.Data().constData;
    const std::string& name = request.id;
    const int length = Text::Length(name);
    if (length < rules.nameMin || length > rules.nameMax || !NameRules::IsValidName(name) ||
        call.bannedWords.HasWordIn(name))
        return eErrorCode::FORBIDDEN_NAME;
    // Going from "rose" to "Rose" skips the check for taken names, which could otherwise find the
    // player's own name. Sending exactly the present name isn't such a change, and does go through
    // that check.
    const bool changesOnlyCase =
        name != call.card.name && Text::ToLower(name) == Text::ToLower(call.card.name);
    if (!changesOnlyCase && call.cards.IsNameTaken(call.server, name)) return eErrorCode::DUPLICATED_NAME;
    // With one free change, a count of 0 is free and a count of 1 costs gems.
    const bool free = play.playRecordTotal->renameCnt < rules.nameChangeFree;
    if (!free && !Pay(call.player(), GoodsType::Currency, Currency::Gems, rules.nameChangePrice))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    play.playUser->playerName = name;
    // Free and paid changes both count.
    play.playRecordTotal->renameCnt++;
    return MakeAnswer<nNameChangeReturn>(call.player());
}

// Stores which sets a loadout uses, not the items in them, so later changes to a set show up in
// the loadout. The sets are numbered from 0, but the loadouts from 1.
Reply<nPlayPresetReturn> Profile::SavePreset(Call& call, const nPreset& request) {
    cPlayPreset* loadout = FindLoadout(call, request.idx);
    const cPlayData& user = *call.play().playUser;
    // The conversion makes a negative number huge, so one comparison refuses both ends.
    const auto exists = [](int set, const auto& sets) { return size_t(set) < sets.size(); };
    if (!loadout || !exists(request.armorPreset, user.armorPresets) ||
        !exists(request.skillPreset, user.skillPresets) || !exists(request.petPreset, user.petPresets) ||
        !exists(request.extraPreset, call.play().playAwaken->extras))
        return eErrorCode::INVALID_DATA;
    loadout->useArmorPreset = request.armorPreset;
    loadout->useSkillPreset = request.skillPreset;
    loadout->usePetPreset = request.petPreset;
    loadout->useExtraPreset = request.extraPreset;
    return nPlayPresetReturn{*loadout};
}

Reply<nPlayPresetReturn> Profile::RenamePreset(Call& call, const nPresetName& request) {
    cPlayPreset* loadout = FindLoadout(call, request.idx);
    // Twenty characters are still allowed. Unlike the limits for player names, this one doesn't
    // come from the tables.
    if (!loadout || Text::Length(request.name) > MaxLoadoutNameLength ||
        !NameRules::IsValidName(request.name))
        return eErrorCode::INVALID_DATA;
    loadout->name = request.name;
    return nPlayPresetReturn{*loadout};
}

Reply<nPlayerInfo> Profile::OtherPlayer(Call& call, const nUserCode& request) {
    auto other = call.players.FindByCode(call.server, request.userCode);
    if (!other) return eErrorCode::PLAYER_GONE;
    const nPlayData& play = other->play;
    const cPlayData& user = *play.playUser;
    nPlayerInfo info;
    // A new record with just these fields. The rest of the player's record, such as his sets,
    // keeps its defaults and isn't revealed.
    info.playUser = cPlayData{.userCode = user.userCode,
                              .playerName = user.playerName,
                              .playerIcon = user.playerIcon,
                              .playerTitle = user.playerTitle,
                              .playerLv = user.playerLv,
                              .clearStage = user.clearStage};
    // Relies on a player who was found by his code also having a card with that code.
    info.guildName =
        GuildRecords::GuildNameOf(call, call.cards.FindByCode(call.server, request.userCode)->player);
    info.outfitId = play.playCostumeInfo->outfitId;
    info.weaponId = play.playCostumeInfo->weaponId;
    info.battlePower = other->strength.battlePower;
    // Without a matching row, the weapon in the answer stays at its default.
    if (const nIdLvInfo* weapon = FindRow(play.playGearWeapon, user.weapon))
        info.playWeapon = PublicCopy(*weapon);
    info.playArmor = WornArmor(*other);
    info.playPet = PublicRows(play.playPet, SetInUse(user.petPresets, user.usePetPreset));
    // Kept in a variable because the span below points into it.
    const auto skills = SetInUse(user.skillPresets, user.usePreset);
    // The first ids of a skill set belong to active skills. The others aren't looked up, because
    // they have no rows in this list.
    info.playSkill =
        PublicRows(play.playCharSkillActive, std::span(skills).first(dConst::PresetSkillActiveLen));
    // The number of levels won in the Trial of Awakening. `awaken`, the number of unlocked slots, stops at
    // six.
    info.awakenLv = std::max(play.playAwaken->awaken, play.playDgAwaken->lv - 1);
    info.makeupLv = play.playMakeup->lv;
    // Shows the last robot in the list. Without one, both fields keep their defaults.
    if (play.playRobot && !play.playRobot->empty()) {
        info.robotType = play.playRobot->back().type;
        info.robotLv = play.playRobot->back().lv;
    }
    info.tier = play.rankPvp->tier;
    info.dgGoldLv = play.playDgGold->lv;
    info.dgReinStoneLv = play.playDgReinStone->lv;
    info.dgPetLv = play.playDgPet->lv;
    info.dgAwakenStoneLv = play.playDgAwakenStone->lv;
    info.dgRelicLv = play.playDgRelic->lv;
    return info;
}
