#pragma once

#include <array>
#include <vector>

#include "data/records/profile.h"

struct nAchievement;

// Profile icons and titles.
namespace DataHandler {

struct ProfileState {
    OrderedMap<int, dTitle> titles;  // from 1 without gaps
    OrderedMap<int, dIcon> icons;
    int iconBadges = 0;                // icons that could be claimed
    std::array<int, 5> titleBadges{};  // titles that could be claimed, by eContent from Battle on
};
extern ProfileState profile;

void LoadPlayerTitle(std::vector<dTitle> rows);
void LoadPlayerIcon(std::vector<dIcon> rows);
void LoadPlayerTitlesPlay(const std::vector<int>& ids);
void LoadPlayerIconPlay(const std::vector<int>& ids);

const dIcon* GetPlayerIcon(int id);
const OrderedMap<int, dIcon>& GetPlayerIcons();
void NoteEarned(const nAchievement& goal);  // of an icon or a title; it stays so, whatever changes later
bool CanCollect(const dIcon& icon);
bool CanCollect(const dTitle& title);
bool AddPlayerIcon(int key);
void EquipPlayerIcon(int key);
void CountIconBadge();

const dTitle* GetPlayerTitle(int id);
const OrderedMap<int, dTitle>& GetPlayerTitles();
bool AddPlayerTitle(int id);
void EquipPlayerTitle(int id);
void CountTitleBadges();

}  // namespace DataHandler
