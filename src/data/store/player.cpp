#include "data/store/player.h"

#include "data/store/changes.h"
#include "data/store/goods.h"
#include "data/store/stages.h"

namespace DataHandler {

BigInt CalcBattlePower(const BigInt& atk, const BigInt& hp) {
    return atk * 5 + hp;
}

BigInt PlayerExpNeed(int level) {
    const int64_t lv = level;
    return lv * lv / 2 + static_cast<int64_t>(static_cast<float>(level) * 449.5f) + 50;
}

bool AddPlayerExp(BigInt iaddexp) {
    if (!PlayData) return false;
    const int top = Const->playerMaxLv;
    BigInt need = PlayerExpNeed(PlayData->playerLv);
    if (PlayData->playerLv > top || (PlayData->playerLv == top && PlayData->playerExp >= need)) return false;
    int gained = 0;
    while (true) {
        const BigInt remaining = need - PlayData->playerExp;
        if (remaining > iaddexp) {
            PlayData->playerExp += iaddexp;
            break;
        }
        if (PlayData->playerLv >= top) {
            PlayData->playerExp = need;  // the bar stays full
            break;
        }
        iaddexp -= remaining;
        PlayData->playerLv++;
        PlayData->playerExp = 0;
        gained++;
        need = PlayerExpNeed(PlayData->playerLv);
    }
    if (gained > 0) {
        SetPassProgress(eCondition::PlayerLv, PlayData->playerLv);
        AddLvPoint(gained);
        PlayData->Save();
        Changes::Report(Change::LevelUp, PlayData->playerLv);
    }
    Changes::Report(Change::Experience);
    return gained > 0;
}

float GetPlayerExpRate() {
    if (!PlayData) return 0;
    const BigInt need = PlayerExpNeed(PlayData->playerLv);
    const int top = Const->playerMaxLv;
    if (PlayData->playerLv > top || (PlayData->playerLv == top && PlayData->playerExp >= need)) return 1;
    return (PlayData->playerExp * dConst::RateMaxBi / need).ToFloat() / dConst::RateMaxFloat;
}

}  // namespace DataHandler
