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

// A player that the server makes up. His stage is counted through all areas.
struct StandIn {
    std::string name;
    int icon = 0, outfit = 0, weaponLook = 0;
    std::vector<int> pets;
    std::vector<int> skills;  // four active ones, then two passive ones
    int stage = 0;            // the best one on his first day
    // On later days it is this share (millionths) of the best one of the real players, and so many more.
    int share = 0, ahead = 0;
    int strength = 0;                    // against the usual hero of his stage; millionths
    float points = 0, pointsPerDay = 0;  // of the arena
    std::string message;                 // to his guild
    FIELDS(name, icon, outfit, weaponLook, pets, skills, stage, share, ahead, strength, points, pointsPerDay,
           message)
};

// What players usually have once they have come to a stage.
struct UsualHero {
    int level = 0, weapon = 0;
    int armor = 0;                // a level
    int hit = 0;                  // an average one, against the health of that stage's monsters; millionths
    int health = 0, defence = 0;  // the first against his own attack; millionths
    int pierce = 0, criticalRate = 0, criticalDamage = 0, skillDamage = 0, finalDamage = 0;
    FIELDS(level, weapon, armor, hit, health, defence, pierce, criticalRate, criticalDamage, skillDamage,
           finalDamage)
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

// Everybody finds it in the mail, once. Header and title are keys of the localized texts.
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
    std::vector<UsualHero> usualHeroes;  // by stage
    std::vector<StandInGuild> standInGuilds;
    std::vector<TowerFight> towerFights;    // by stageType
    std::vector<int> towerStages;           // of each floor, both counted through all areas
    std::vector<dArcadeSys> arcadeSeasons;  // one a week, over and over
    std::vector<dRankRew> arcadeRanks;
    GuildGains guildGains;
    std::vector<dGuildRankRew> raidRanks;
    FIELDS(newPlayer, welcome, daily, coupons, mails, standIns, usualHeroes, standInGuilds, towerFights,
           towerStages, arcadeSeasons, arcadeRanks, guildGains, raidRanks)
};
