#pragma once

#include <string>
#include <vector>

#include "data/records/goods_changes.h"
#include "data/records/mail.h"
#include "data/records/play_data.h"

// Adds to a counter, which stops at the largest int.
inline void AddClamped(int& counter, const BigInt& amount) {
    counter = (BigInt(counter) + amount).ToInt();
}

// A player's document. What others see or share, such as his guild, is in the tables of schema.cpp.
struct Player {
    nPlayData play;
    nUserInfo strength;                  // The client calculated it at its last save.
    std::vector<dMail> mails;            // Mails whose rewards aren't claimed yet.
    std::vector<dMail> pastMails;        // The latest mails whose rewards were claimed.
    std::vector<std::string> coupons;    // The codes of used coupons.
    std::vector<std::string> letters;    // The ids of the mails to all players that this one has got.
    DateTime day;                        // The last day on which the player was in the game.
    DateTime seenAt;                     // When the player last changed something.
    int mailsSent = 0;                   // Also the id of the latest mail.
    int armorsGranted = 0;               // Also the id of the latest piece.
    std::vector<cArmor> supplyOffer;     // The pieces of the opened crate.
    std::vector<cEventItem> pastEvents;  // The states of the last few events of earlier months.
    std::vector<int> summonAdsToday;     // The eGachaType of each watched advertisement.
    std::vector<int> triesLeft;          // What the last day has left: see UseLastDaysTry.
    cGuildSosPlay raid;
    int nightCoins = 0;             // The coins that the last night has paid.
    std::vector<int> nightBonuses;  // The bonuses that were bought for the last night.
    int64_t duel = 0;               // The opponent of the current duel in the arena, or 0.
    int64_t lastOpponent = 0;
    int duelForm = 0;    // Decides how strong opponents are: rises with victories, negative after a defeat.
    int towerFloor = 0;  // The floor that the player fights on, as area x 100 + floor, or 0.
    int guideStep = 0;   // The `step` of the last claimed row of the guide. It decides `missionLv`.
    nServerGoodsChanges news;  // Sent with the current answer, and not stored.

    // Counts something that the player did, since his first day and today. The device counts it when it gets
    // the answer, which may be lost.
    void CountDeed(int cTotalRecord::* ever, int cDailyRecord::* today, int times = 1) {
        AddClamped((*play.playRecordTotal).*ever, times);
        AddClamped((*play.playRecordDaily).*today, times);
    }

    FIELDS(play, strength, mails, pastMails, coupons, letters, day, seenAt, mailsSent, armorsGranted,
           supplyOffer, pastEvents, summonAdsToday, triesLeft, raid, nightCoins, nightBonuses, duel,
           lastOpponent, duelForm, towerFloor, guideStep)
};
