#include "server/goods.h"

#include <algorithm>

namespace {

template <class T>
T& Part(std::optional<T>& part) {
    return part ? *part : part.emplace();
}

// The player's count of goods that are no more than a count; null for all others.
int* CountOf(Player& player, int type, int id) {
    nPlayData& play = player.play;
    switch (type) {
        case cGoods::TCurrency: return Part(play.playCurrency).Count(id);
        case cGoods::THNCoin: return &Part(play.playHordeNight).grd;
        case cGoods::TSupply: return &Part(play.playSupply).supply;
        case cGoods::TBlueprint: return &Part(play.playSupply).blueprint;
        case cGoods::TDgTicketGold: return &Part(play.playDgGold).ticket;
        case cGoods::TDgTicketPet: return &Part(play.playDgPet).ticket;
        case cGoods::TDgTicketEnhance: return &Part(play.playDgReinStone).ticket;
        case cGoods::TDgTicketAwaken: return &Part(play.playDgAwakenStone).ticket;
        case cGoods::TDgTicketRelic: return &Part(play.playDgRelic).ticket;
        case cGoods::TPvpTicket: return &Part(play.playPvp).ticket;
        case cGoods::TPetSpirit: return &RowOf(play.playPet, id).cnt;
        case cGoods::TBox: return &RowOf(play.playBox, id).cnt;
        case cGoods::TEventTrade: return &Part(play.playEventTrade).item;
        case cGoods::TEventRaise: return &Part(play.playEventRaise).item;
        case cGoods::TEventRoulette: return &Part(play.playEventRoulette).item;
        default: return nullptr;
    }
}

void Add(int& count, const BigInt& amount) {
    count = (BigInt(count) + amount).ToInt();
}

// The first copy is the thing itself, all others are spares.
void AddCopies(Rows<nIdLvInfo>& rows, int id, const BigInt& count) {
    nIdLvInfo& row = RowOf(rows, id);
    Add(row.cnt, row.have ? count : count - 1);
    if (row.have) return;
    row.have = true;
    row.lv = row.awaken = 1;
    row.extras = {-1, -1, -1};
}

void AddSkill(Rows<cSkill>& rows, int id, const BigInt& count) {
    cSkill& skill = RowOf(rows, id);
    Add(skill.haveCnt, skill.have ? count : count - 1);
    if (!skill.have) skill.level = skill.awakenLevel = 1;
    skill.have = true;
}

void AddOwned(Rows<int>& ids, int id) {
    if (!ids) ids.emplace();
    if (std::find(ids->begin(), ids->end(), id) == ids->end()) ids->push_back(id);
}

}  // namespace

BigInt Held(Player& player, int type, int id) {
    if (type == cGoods::TCurrency && player.play.playCurrency) {
        const cGoodsData& goods = *player.play.playCurrency;
        if (id == cGoods::CGold) return goods.gold;
        if (id == cGoods::CDia) return BigInt(goods.diaPaid) + goods.diaFree;
    }
    const int* count = CountOf(player, type, id);
    return count ? *count : 0;
}

bool Pay(Player& player, int type, int id, const BigInt& count) {
    if (count.Sign() < 0 || Held(player, type, id) < count) return false;
    cGoodsData& used = Part(player.play.playCurrencyUsed);
    if (type == cGoods::TCurrency && id == cGoods::CGold) {
        cGoodsData& goods = Part(player.play.playCurrency);
        goods.gold -= count;
        goods.goldUsed += count;
    } else if (type == cGoods::TCurrency && id == cGoods::CDia) {
        cGoodsData& goods = Part(player.play.playCurrency);
        const int free = std::min(count.ToInt(), goods.diaFree), paid = count.ToInt() - free;
        goods.diaFree -= free;
        goods.diaPaid -= paid;
        Add(used.diaFree, free);
        Add(used.diaPaid, paid);
    } else if (int* held = CountOf(player, type, id)) {
        Add(*held, -count);
        if (type == cGoods::TCurrency) Add(*used.Count(id), count);
    }
    return true;
}

void Grant(Player& player, int type, int id, const BigInt& count) {
    nPlayData& play = player.play;
    switch (type) {
        case cGoods::TCurrency:
            if (id == cGoods::CGold) {
                Part(play.playCurrency).gold += count;
                return;
            }
            if (id == cGoods::CDia) id = cGoods::CDiaF;
            break;
        case cGoods::TAdsRemove: Part(play.playUser).adRemove = true; return;
        case cGoods::TBagWeapon: return AddCopies(play.playGearWeapon, id, count);
        case cGoods::TTreasure: return AddCopies(play.playGearTreasure, id, count);
        case cGoods::TPet: return AddCopies(play.playPet, id, count);
        case cGoods::TSkillActive: return AddSkill(play.playCharSkillActive, id, count);
        case cGoods::TSkillPassive: return AddSkill(play.playCharSkillPassive, id, count);
        case cGoods::TCosCloth: return AddOwned(play.playCostumeOutfit, id);
        case cGoods::TCosWeapon: return AddOwned(play.playCostumeWeapon, id);
        case cGoods::TProfileIcon: return AddOwned(play.playProfileIcon, id);
        case cGoods::TProfileTitle: return AddOwned(play.playProfileTitle, id);
        default: break;
    }
    if (int* held = CountOf(player, type, id)) Add(*held, count);
}

void Grant(Player& player, const std::vector<nReward>& rewards) {
    for (auto& reward : rewards) Grant(player, reward.rewardType, reward.rewardId, reward.rewardCount);
}
