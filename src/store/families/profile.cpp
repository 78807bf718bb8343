/*
 * Tracks which titles and icons the player owns, which he can claim, and which he wears. The
 * tables are loaded first, then the owned ids are marked in them, and the pending lists in
 * `conditions` are rebuilt from the rows that are left. The badge counts are not kept up to date
 * by the other functions, so the Update functions have to run again after a change.
 */
#include "store/families/profile.h"

#include "store/changes.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/load_rows.h"

namespace DataHandler {

namespace {

// Replaces the icons or titles in the pending lists by those that the player doesn't own.
template <class Row>
void UpdatePending(const OrderedMap<int, Row>& rows, eContentType content, auto groupOf) {
    // Entries of this content are removed from all lists first, so a repeated call adds no
    // duplicates. Entries of other contents stay.
    for (auto& list : conditions.pending)
        std::erase_if(list, [&](auto& condition) { return condition.contentType == content; });
    for (auto& [id, row] : rows) {
        // Groups count from 1 and lists from 0. A group of 0 wraps to a huge number, and the size
        // check then skips the row.
        const auto group = size_t(groupOf(row)) - 1;
        if (!row.have && group < conditions.pending.size()) conditions.pending[group].emplace_back(row);
    }
}

template <class Row>
void SetOwned(OrderedMap<int, Row>& rows, const std::vector<int>& ids) {
    // This only sets marks and clears none. Ids without a row are ignored.
    for (int id : ids)
        if (Row* row = rows.Find(id)) row->have = true;
}

template <class Row>
bool AddOwned(OrderedMap<int, Row>& rows, int id) {
    Row* row = rows.Find(id);
    // An unknown id and an owned one both give false, so true means that the row has changed.
    if (!row || row->have) return false;
    row->have = true;
    return true;
}

}  // namespace

void LoadPlayerTitleTable(std::vector<dTitle> rows) {
    ReplaceRows(profile.titles, rows);
}

void LoadPlayerIconTable(std::vector<dIcon> rows) {
    ReplaceRows(profile.icons, rows);
}

void SetOwnedTitles(const std::vector<int>& ids) {
    SetOwned(profile.titles, ids);
    // The pending lists are built from `have`, so this must follow SetOwned. Titles are spread
    // over the lists by category, while all icons share the one of eContent::Etc.
    UpdatePending(profile.titles, eContentType::Title, [](auto& title) { return title.category; });
}

void SetOwnedIcons(const std::vector<int>& ids) {
    SetOwned(profile.icons, ids);
    UpdatePending(profile.icons, eContentType::Icon, [](auto&) { return eContent::Etc; });
}

const dIcon* GetPlayerIcon(int id) {
    return profile.icons.Find(id);
}

const OrderedMap<int, dIcon>& GetPlayerIcons() {
    return profile.icons;
}

bool CanClaim(const dIcon& icon) {
    return !icon.have && GetTimesMet(nAchievement(icon)) > 0;
}

bool CanClaim(const dTitle& title) {
    return !title.have && GetTimesMet(nAchievement(title)) > 0;
}

bool AddPlayerIcon(int id) {
    return AddOwned(profile.icons, id);
}

void EquipPlayerIcon(int id) {
    PlayData->playerIcon = id;
}

void UpdateIconBadges() {
    profile.iconBadges = 0;
    // CanClaim counts as 0 or 1, so the sum is the number of icons that can be claimed.
    for (auto& [id, icon] : profile.icons) profile.iconBadges += CanClaim(icon);
}

const dTitle* GetPlayerTitle(int id) {
    return profile.titles.Find(id);
}

const OrderedMap<int, dTitle>& GetPlayerTitles() {
    return profile.titles;
}

bool AddPlayerTitle(int id) {
    const bool gained = AddOwned(profile.titles, id);
    // Unlike a new icon, a title leads to a refresh of the strength, even if it was owned before.
    RefreshStrength();
    return gained;
}

void EquipPlayerTitle(int id) {
    PlayData->playerTitle = id;
}

void UpdateTitleBadges() {
    // All groups start from zero again, because the loop counts every title anew.
    profile.titleBadges = {};
    for (auto& [id, title] : profile.titles) {
        const auto group = size_t(title.category) - 1;
        if (group < profile.titleBadges.size()) profile.titleBadges[group] += CanClaim(title);
    }
}

}  // namespace DataHandler
