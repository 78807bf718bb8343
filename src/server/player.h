#pragma once

#include <string>
#include <vector>

#include "data/records/bookings.h"
#include "data/records/mail.h"
#include "data/records/play_data.h"

// All that the server keeps of one player. Every answer comes from it.
struct Player {
    nPlayData play;
    nUserInfo strength;        // as the client counted it at its last save
    std::vector<dMail> mails;  // unread ones
    std::vector<dMail> pastMails;
    std::vector<std::string> coupons;  // used ones
    std::vector<std::string> letters;  // those to everybody that were delivered
    DateTime day;                      // the last one that was begun
    DateTime seenAt;                   // when the player last changed something
    int mailsSent = 0;
    int armorsGranted = 0;
    std::vector<cArmor> supplyOffer;     // of the crate that was opened
    std::vector<cEventItem> pastEvents;  // the last few states that made room for another month's
    std::vector<int> summonAdsToday;     // an eGachaType for each; the daily record is the device's
    cGuildSosPlay raid;
    int nightCoins = 0;             // that the last night has paid
    std::vector<int> nightBonuses;  // that were bought for it
    int64_t duel = 0;               // the opponent of the arena's duel that has begun; 0 for none
    int64_t lastOpponent = 0;
    int duelForm = 0;    // one more for each victory, below 0 after a defeat: opponents follow it
    int towerFloor = 0;  // that was joined and not reported yet; area x 100 + floor, or 0
    int guideStep = 0;   // the `step` of the guide's last row that was claimed; `missionLv` follows it
    nBookingNews news;   // of the request that is being answered; not kept
    FIELDS(play, strength, mails, pastMails, coupons, letters, day, seenAt, mailsSent, armorsGranted,
           supplyOffer, pastEvents, summonAdsToday, raid, nightCoins, nightBonuses, duel, lastOpponent,
           duelForm, towerFloor, guideStep)
};
