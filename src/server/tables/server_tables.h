#pragma once

#include <vector>

#include "data/records/arcade.h"
#include "data/records/guild.h"
#include "data/records/ranking.h"
#include "data/records/tower.h"

// What the designers tell the server alone.

struct Coupon {
    std::string code;  // players may write it in any case
    std::vector<nReward> rewards;
    DateTime endAt = DateTime::Max();
    FIELDS(code, rewards, endAt)
};

// A player that the server makes up: as he begins, and what he gains in a day.
struct StandIn {
    std::string name;
    int icon = 0, outfit = 0, weaponLook = 0;
    int weapon = 0, armor = 0;  // the latter is a level
    std::vector<int> pets;
    std::vector<int> skills;  // four active ones, then two passive ones
    float level = 0, levelPerDay = 0;
    float stage = 0, stagePerDay = 0;  // the best one, counted through all areas
    int attack = 0, health = 0;  // against the health and the attack of that stage's monsters; millionths
    float points = 0, pointsPerDay = 0;  // of the arena
    std::string message;                 // to his guild
    FIELDS(name, icon, outfit, weaponLook, weapon, armor, pets, skills, level, levelPerDay, stage,
           stagePerDay, attack, health, points, pointsPerDay, message)
};

// A guild of such players: `members` of them from the `first` on. The last of them leads it.
struct StandInGuild {
    std::string name, notice;
    int icon = 0, color = 0;
    int level = 1;  // at which it begins
    bool onApproval = false;
    int first = 0, members = 0;
    FIELDS(name, notice, icon, color, level, onApproval, first, members)
};

// The fight that waits on the tower's floors of one `stageType`.
struct TowerFight {
    int waves = 1, monsters = 1;  // the latter in each wave
    int health = 0, attack = 0;   // against the monsters of the floor's stage; millionths
    std::vector<dTowerEfc> effects;
    FIELDS(waves, monsters, health, attack, effects)
};

// Everybody finds it in the mail, once. Header and title are keys of the localised texts.
struct Letter {
    std::string id;
    std::string header;
    std::string title;
    std::vector<nReward> rewards;
    DateTime startAt;
    DateTime endAt = DateTime::Max();
    FIELDS(id, header, title, rewards, startAt, endAt)
};

// What members do for their guild and earn by it.
struct GuildGains {
    int donationExp = 0, paidDonationExp = 0;  // of the facility
    int raidPoints = 0;                        // for each step
    int raidCoins = 0, raidCoinsPerStep = 0;
    FIELDS(donationExp, paidDonationExp, raidPoints, raidCoins, raidCoinsPerStep)
};

struct ServerTables {
    std::vector<nReward> newPlayer;  // what everybody starts with
    std::vector<nReward> welcome;    // and finds in the first mail
    std::vector<nReward> daily;      // entries of a day: filled up to these counts
    std::vector<Coupon> coupons;
    std::vector<Letter> mails;
    std::vector<StandIn> standIns;
    std::vector<StandInGuild> standInGuilds;
    std::vector<TowerFight> towerFights;    // by stageType
    std::vector<int> towerStages;           // of each floor, both counted through all areas
    std::vector<dArcadeSys> arcadeSeasons;  // one a week, over and over
    std::vector<dRankRew> arcadeRanks;
    GuildGains guildGains;
    std::vector<dGuildRankRew> raidRanks;
    FIELDS(newPlayer, welcome, daily, coupons, mails, standIns, standInGuilds, towerFights, towerStages,
           arcadeSeasons, arcadeRanks, guildGains, raidRanks)
};
