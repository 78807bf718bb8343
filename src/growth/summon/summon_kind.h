#pragma once

#include <string>

#include "data/records/answers/player.h"
#include "data/records/api.h"
#include "data/records/goods.h"
#include "data/rules/summon_rules.h"

enum class eCondition;

// One kind of summon as the screen knows it: its requests, texts and pictures, and where the player stands.
struct SummonKind {
    eGachaType type;
    int goods;  // the type of what stands for it among the odds
    Endpoint<nGachaType, nGoodsGet> draw, drawForAd;
    Endpoint<nIdCnt, nGoodsGet> claim;
    eCondition drawn, watched;
    const char *titleKey, *chest, *emblem;

    static const SummonKind& At(int tab);
    const SummonRules::Kind& Rules() const { return SummonRules::Of(type); }

    nGoods PriceOf(int count) const;  // in tickets where there are enough, else in gems
    std::string Lock() const;         // what opens it; empty once it is open
    std::string Refusal() const;      // why no draw makes sense; empty while one does
    bool TicketsWait() const;         // he holds some, and has come far enough to be led to them

    // For kinds that have levels.
    int Level() const;
    int DrawsUntil(int level) const;
    int AdDraws() const;
    int AdsToday() const;
};
