#pragma once

#include <array>
#include <vector>

#include "data/records/common_records.h"

// The number of loadouts, and of sets of skills, pets and armor.
constexpr int PresetCount = 6;
// Sets of ids with `Slots` slots each. An empty slot is -1.
template <size_t Slots>
using Presets = std::array<std::array<int, Slots>, PresetCount>;
template <size_t Slots>
constexpr Presets<Slots> EmptyPresets() {
    Presets<Slots> presets{};
    for (auto& preset : presets) preset.fill(-1);
    return presets;
}

// The player on one server: name, level, stage and sets. (nPlayData is the player's whole state.)
struct cPlayData {
    int server = 0;
    std::string userCode;
    std::string playerName;
    int playerIcon = 1;
    int playerTitle = 57;  // Everybody has this title from the start.
    int playerLv = 1;
    BigInt playerExp;    // The experience since the last level-up.
    int clearStage = 0;  // The highest stage that was cleared.
    int curStage = 0;
    int usePreset = 0;                            // The index of the skill set in use.
    Presets<6> skillPresets = EmptyPresets<6>();  // Four active and two passive skills.
    int usePetPreset = 0;
    Presets<3> petPresets = EmptyPresets<3>();
    int useArmorPreset = 0;
    Presets<6> armorPresets = EmptyPresets<6>();
    int useExtraPreset = 0;  // Not used: cAwakenData has the set of awakening abilities.
    int weapon = -1;
    // For each summon: its level, the draws so far, and the last level whose reward was claimed.
    int gachaWeaponLv = 1;
    int gachaWeaponExp = 0;
    int gachaWeaponReward = 0;
    int gachaPetLv = 0;
    int gachaPetExp = 0;
    int gachaPetReward = 0;
    int gachaSkillLv = 0;
    int gachaSkillExp = 0;
    int gachaSkillReward = 0;
    bool adRemove = false;
    bool forceOverwrite = false;  // The server's copy replaces the device's, even if that is newer.
    DateTime lastTime;            // The time of the last local save.
    bool stageRepeat = false;     // The hero stays in the current stage after a win.
    int selectedPreset = 0;       // The loadout that was equipped last; -1 after the choice of a single set.
    FIELDS(server, userCode, playerName, playerIcon, playerTitle, playerLv, playerExp, clearStage, curStage,
           usePreset, (skillPresets, "skillPreset#"), usePetPreset, (petPresets, "petPreset#"),
           useArmorPreset, (armorPresets, "armorPreset#"), (useExtraPreset, "useExreaPreset"), weapon,
           gachaWeaponLv, gachaWeaponExp, gachaWeaponReward, gachaPetLv, gachaPetExp, gachaPetReward,
           gachaSkillLv, gachaSkillExp, gachaSkillReward, adRemove, forceOverwrite, lastTime, stageRepeat,
           (selectedPreset, "iSelectTotalPreset"))
    void AfterRead();

    static cPlayData New();  // Returns a new player with a random code and name.

    static constexpr const char* PrefsKey = "PlayDatas";
};

// The outfit and the weapon skin that the hero wears.
struct cPlayCostume {
    int outfitId = 1;
    int weaponId = 1;
    FIELDS(outfitId, weaponId)
};

// A loadout: the indexes of a set of skills, armor, pets and awakening abilities each. Other records name a
// loadout by its own index, in `totalPreset` or `useTotalPreset`.
struct cPlayPreset {
    std::string name;
    int useSkillPreset = 0;
    int useArmorPreset = 0;
    int usePetPreset = 0;
    int useExtraPreset = 0;  // The set of awakening abilities.
    FIELDS(name, useSkillPreset, useArmorPreset, usePetPreset, useExtraPreset)

    static std::vector<cPlayPreset> BuiltIn();
};

struct nPreset {
    nPreset() = default;
    nPreset(int number, int armor, int skill, int pet, int extra)
        : idx(number), skillPreset(skill), armorPreset(armor), petPreset(pet), extraPreset(extra) {}

    int idx = 0;          // The loadout's number, from 1.
    int skillPreset = 0;  // This and the next three are the indexes of its sets, from 0.
    int armorPreset = 0;
    int petPreset = 0;
    int extraPreset = 0;
    FIELDS(idx, skillPreset, armorPreset, petPreset, extraPreset)
};

struct nPresetName {
    int idx = 0;  // The loadout's number, from 1.
    std::string name;
    FIELDS(idx, name)
};

// The hero's strength. It is sent with every save. The fields after `def` are in millionths.
struct nUserInfo {
    BigInt battlePower;
    BigInt atk;
    BigInt hp;
    BigInt def;
    float pierce = 0;
    int64_t critRate = 0;
    float critDamage = 0;
    float atkSpeed = 0;
    float movSpeed = 0;
    float goldRate = 0;
    float expRate = 0;
    float boxRate = 0;
    float skillDmg = 0;
    float skillReuseDec = 0;
    float healPerSec = 0;
    FIELDS(battlePower, atk, hp, def, pierce, critRate, critDamage, atkSpeed, movSpeed, goldRate, expRate,
           boxRate, skillDmg, skillReuseDec, healPerSec)
};

struct cMasterData {
    std::string masterCode;  // The account's code.
    FIELDS(masterCode)
};

// An account and its players. It has at most one player on each server.
struct nMasterData {
    std::optional<cMasterData> master;
    std::vector<cPlayData> user;
    FIELDS(master, user)
};
