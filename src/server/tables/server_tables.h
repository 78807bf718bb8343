#pragma once

#include <vector>

#include "data/records/arcade.h"
#include "data/records/guild.h"
#include "data/records/ranking.h"
#include "data/records/tower.h"

// The tables that only the server needs.

struct Coupon {
    std::string code;  // Players may type it in any case.
    std::vector<nReward> rewards;
    DateTime endAt = DateTime::Max();
    FIELDS(code, rewards, endAt)
};

// A player that the server makes up. Stages are counted through all areas.
struct StandIn {
    std::string name;
    int icon = 0, outfit = 0, weaponLook = 0;
    std::vector<int> pets;
    std::vector<int> skills;  // Four active ones, then two passive ones.
    int stage = 0;            // His stage is never lower than this.
    // He reaches `share` (millionths) of the best real player's stage, plus `ahead`, if that is higher.
    int share = 0, ahead = 0;
    // Millionths of the usual hero's strength at his stage. Near the best real player's stage, that player's
    // strength takes the place of the usual hero's.
    int strength = 0;
    float points = 0, pointsPerDay = 0;  // Arena points.
    std::string message;                 // Shown in his guild.
    FIELDS(name, icon, outfit, weaponLook, pets, skills, stage, share, ahead, strength, points, pointsPerDay,
           message)
};

// The hero that players usually have when they reach a stage.
struct UsualHero {
    int level = 0;
    int weapon = 0;               // Its id.
    int armor = 0;                // The level of all pieces.
    int hit = 0;                  // Average damage, in millionths of the health of the stage's monsters.
    int health = 0, defence = 0;  // `health` is in millionths of his attack.
    // Millionths.
    int pierce = 0, criticalRate = 0, criticalDamage = 0, skillDamage = 0, finalDamage = 0;
    FIELDS(level, weapon, armor, hit, health, defence, pierce, criticalRate, criticalDamage, skillDamage,
           finalDamage)
};

// A guild of stand-ins: `members` rows of the table `standIns`, from row `first` (counted from 1) on. The
// last one leads it.
struct StandInGuild {
    std::string name, notice;
    int icon = 0, color = 0;
    int level = 1;            // Its level on the first day.
    bool onApproval = false;  // Whether new members need approval.
    int first = 0, members = 0;
    FIELDS(name, notice, icon, color, level, onApproval, first, members)
};

// The fight on the tower's floors of one `stageType`. The stage of a floor is in `towerStages`.
struct TowerFight {
    int waves = 1, monsters = 1;  // `monsters` is the number in each wave.
    int health = 0, attack = 0;   // Millionths of the values of that stage's monsters.
    std::vector<dTowerEfc> effects;
    FIELDS(waves, monsters, health, attack, effects)
};

// A mail that everyone gets once. Header and title are keys of the localized texts.
struct MailToEveryone {
    std::string id;
    std::string header;
    std::string title;
    std::vector<nReward> rewards;
    DateTime startAt;
    DateTime endAt = DateTime::Max();
    FIELDS(id, header, title, rewards, startAt, endAt)
};

// The experience, points and coins that donations and raids bring.
struct GuildGains {
    int donationExp = 0;      // The facility's experience from a free donation.
    int paidDonationExp = 0;  // The same from a donation of gems.
    int raidPoints = 0;       // Points for each step of the boss that a raid reaches.
    int raidCoins = 0, raidCoinsPerStep = 0;
    FIELDS(donationExp, paidDonationExp, raidPoints, raidCoins, raidCoinsPerStep)
};

struct ServerTables {
    std::vector<nReward> newPlayer;  // The goods that a new player has.
    std::vector<nReward> welcome;    // The gifts in his first mail.
    std::vector<nReward> daily;      // Tickets are refilled to these counts each day.
    std::vector<Coupon> coupons;
    std::vector<MailToEveryone> mails;
    std::vector<StandIn> standIns;
    std::vector<UsualHero> usualHeroes;  // One for each stage.
    std::vector<StandInGuild> standInGuilds;
    std::vector<TowerFight> towerFights;  // One for each stageType.
    // For each floor of the tower, the number of the stage that decides how strong its monsters are. Floors
    // and stages are counted through all areas.
    std::vector<int> towerStages;
    std::vector<dArcadeSys> arcadeSeasons;  // One a week, in turn.
    std::vector<dRankRew> arcadeRanks;
    GuildGains guildGains;
    std::vector<dGuildRankRew> raidRanks;
    FIELDS(newPlayer, welcome, daily, coupons, mails, standIns, usualHeroes, standInGuilds, towerFights,
           towerStages, arcadeSeasons, arcadeRanks, guildGains, raidRanks)
};
