#pragma once

#include <array>
#include <vector>

#include "data/records/profile.h"

// Profile icons and titles.
namespace DataHandler {

struct ProfileState {
    OrderedMap<int, dTitle> titles;  // Keys are ids, from 1 without gaps.
    OrderedMap<int, dIcon> icons;
    int iconBadges = 0;                // The number of icons that can be claimed.
    std::array<int, 5> titleBadges{};  // The same for the titles of each tab. The index is eContent - 1.
};
extern ProfileState profile;

void LoadPlayerTitleTable(std::vector<dTitle> rows);
void LoadPlayerIconTable(std::vector<dIcon> rows);
void SetOwnedTitles(const std::vector<int>& ids);
void SetOwnedIcons(const std::vector<int>& ids);

const dIcon* GetPlayerIcon(int id);
const OrderedMap<int, dIcon>& GetPlayerIcons();
bool CanClaim(const dIcon& icon);  // Its goal is met now, and the player doesn't own it yet.
bool CanClaim(const dTitle& title);
bool AddPlayerIcon(int id);  // Returns true if the player didn't own it yet.
void EquipPlayerIcon(int id);
void UpdateIconBadges();

const dTitle* GetPlayerTitle(int id);
const OrderedMap<int, dTitle>& GetPlayerTitles();
bool AddPlayerTitle(int id);  // Returns true if the player didn't own it yet.
void EquipPlayerTitle(int id);
void UpdateTitleBadges();

}  // namespace DataHandler
