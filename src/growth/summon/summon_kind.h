#pragma once

#include <string>

#include "data/records/answers/player.h"
#include "data/records/api.h"
#include "data/records/goods.h"
#include "data/rules/summon_rules.h"

enum class eCondition;

// A kind of summon, such as weapons: its requests, texts and pictures, and the player's progress in it.
struct SummonKind {
    eGachaType type;
    int sampleType;  // The goods type of the pictures beside the odds.
    Endpoint<nGachaType, nGoodsGet> draw, drawForAd;
    Endpoint<nIdCnt, nGoodsGet> claimLevelReward;
    eCondition drawCondition, adCondition;  // What quests count: draws, and ads watched for draws.
    const char *titleKey, *chestPicture, *emblemPicture;

    static const SummonKind& At(int tab);
    const SummonRules::Kind& Rules() const { return SummonRules::KindOf(type); }

    nGoods PriceOf(int drawCount) const;  // Returns tickets if the player has enough of them, otherwise gems.
    std::string LockReason() const;
    std::string Refusal() const;  // Returns why nothing more can be drawn; empty if something can.

    // The following work only for kinds that have levels.
    int Level() const;
    int DrawsToLevel(int level) const;
    int DrawsPerAd() const;
    int AdsWatchedToday() const;
};
