#pragma once

#include <array>
#include <vector>

#include "data/records/profile.h"

// Profile icons and titles.
namespace DataHandler {

struct ProfileState {
    OrderedMap<int, dTitle> sysProfileTitle;  // from 1 without gaps
    OrderedMap<int, dIcon> sysProfileIcon;
    std::array<int, 5> titleBadges{};  // titles that could be claimed, by eContent from Battle on
};
extern ProfileState profile;

inline auto& titleBadges = profile.titleBadges;

void LoadPlayerTitle(std::vector<dTitle> rows);
void LoadPlayerIcon(std::vector<dIcon> rows);
void LoadPlayerTitlesPlay(const std::vector<int>& ids);
void LoadPlayerIconPlay(const std::vector<int>& ids);

const dIcon* GetPlayerIcon(int id);
const OrderedMap<int, dIcon>& GetPlayerIcons();
std::vector<dIcon> GetAllPlayerIconArr();
bool AddPlayerIcon(int key);
void EquipPlayerIcon(int key);
void AddIconBadge();

const dTitle* GetPlayerTitle(int id);
const OrderedMap<int, dTitle>& GetAllPlayerTitle();
bool AddPlayerTitle(int id);
void UnlockTitle(int key);  // its bonus joins the stat totals
void EquipPlayerTitle(int id);
void AddTitleBadge();

}  // namespace DataHandler
