#include "store/families/profile.h"

#include <algorithm>

#include "data/records/save_files.h"
#include "store/changes.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/load_rows.h"

namespace DataHandler {

namespace {

std::string EarnedKey(const nAchievement& goal) {
    return "Earned" + std::to_string(int(goal.contentType)) + "_" + std::to_string(goal.id);
}

// Replaces the icons or titles in the pending lists by those that aren't earned yet.
template <class Row>
void UpdatePending(const OrderedMap<int, Row>& rows, eContentType content, auto groupOf) {
    for (auto& list : conditions.pending)
        std::erase_if(list, [&](auto& condition) { return condition.contentType == content; });
    for (auto& [id, row] : rows) {
        const auto group = size_t(groupOf(row)) - 1;
        const nAchievement goal(row);
        if (!row.have && group < conditions.pending.size() &&
            !Saves().HasKey(EarnedKey(goal), SaveFiles::record))
            conditions.pending[group].push_back(goal);
    }
}

template <class Row>
void SetOwned(OrderedMap<int, Row>& rows, const std::vector<int>& ids) {
    for (int id : ids)
        if (Row* row = rows.Find(id)) row->have = true;
}

template <class Row>
bool AddOwned(OrderedMap<int, Row>& rows, int id) {
    Row* row = rows.Find(id);
    if (!row || row->have) return false;
    row->have = true;
    return true;
}

template <class Row>
bool IsEarned(const Row& row) {
    const nAchievement goal(row);
    const auto isGoal = [&goal](const nAchievement& pending) {
        return pending.contentType == goal.contentType && pending.id == goal.id;
    };
    return std::ranges::none_of(conditions.pending,
                                [&](const auto& list) { return std::ranges::any_of(list, isGoal); });
}

}  // namespace

void LoadPlayerTitle(std::vector<dTitle> rows) {
    ReplaceRows(profile.titles, rows);
}

void LoadPlayerIcon(std::vector<dIcon> rows) {
    ReplaceRows(profile.icons, rows);
}

void LoadPlayerTitlesPlay(const std::vector<int>& ids) {
    SetOwned(profile.titles, ids);
    UpdatePending(profile.titles, eContentType::Title, [](auto& title) { return title.category; });
}

void LoadPlayerIconPlay(const std::vector<int>& ids) {
    SetOwned(profile.icons, ids);
    UpdatePending(profile.icons, eContentType::Icon, [](auto&) { return eContent::Etc; });
}

const dIcon* GetPlayerIcon(int id) {
    return profile.icons.Find(id);
}

const OrderedMap<int, dIcon>& GetPlayerIcons() {
    return profile.icons;
}

void SaveEarned(const nAchievement& goal) {
    SaveFiles::Save(EarnedKey(goal), true, SaveFiles::record);
}

bool CanClaim(const dIcon& icon) {
    return !icon.have && IsEarned(icon);
}

bool CanClaim(const dTitle& title) {
    return !title.have && IsEarned(title);
}

bool AddPlayerIcon(int id) {
    return AddOwned(profile.icons, id);
}

void EquipPlayerIcon(int id) {
    PlayData->playerIcon = id;
}

void UpdateIconBadges() {
    CheckAllAchievements();
    profile.iconBadges = 0;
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
    RefreshStrength();
    return gained;
}

void EquipPlayerTitle(int id) {
    PlayData->playerTitle = id;
}

void UpdateTitleBadges() {
    CheckAllAchievements();
    profile.titleBadges = {};
    for (auto& [id, title] : profile.titles) {
        const auto group = size_t(title.category) - 1;
        if (group < profile.titleBadges.size()) profile.titleBadges[group] += CanClaim(title);
    }
}

}  // namespace DataHandler
