#include "data/store/events.h"

#include <algorithm>

#include "core/time_utils.h"
#include "data/records/goods.h"
#include "data/store/load_rows.h"
#include "data/store/rows.h"

namespace DataHandler {

void LoadAdBuffData(std::optional<cAdBuffLevel> adbuffdata) {
    if (!adbuffdata) {
        PlayBuff = cAdBuffLevel();
        return;
    }
    const cAdBuffLevel local = cAdBuffLevel::Load(*adbuffdata);
    adbuffdata->adTimer = local.adTimer;
    adbuffdata->atkExp = local.atkExp;
    adbuffdata->expExp = local.expExp;
    adbuffdata->goldExp = local.goldExp;
    PlayBuff = std::move(adbuffdata);
}

void LoadRewardEventPlay(std::optional<cRewardEvent> rewardEvent) {
    events.playEventReward = std::move(rewardEvent);
}

void LoadPlayEventTrade(std::optional<cEventItem> data) {
    events.playEventTrade = std::move(data);
}

void LoadSysBanner(std::vector<dBanner> datas) {
    events.banners = std::move(datas);
    RefreshBannerShows();
}

void RefreshBannerShows() {
    const DateTime now = TimeUtils::Now();
    events.bannerShows.clear();
    for (size_t i = 0; i < events.banners.size(); i++)
        if (events.banners[i].startAt <= now && now < events.banners[i].endAt)
            events.bannerShows.push_back(static_cast<int>(i));
}

int GetBannerCount() {
    return static_cast<int>(events.bannerShows.size());
}

const dBanner* GetShowBanner(int ishowindex) {
    const int* index = RowAt(events.bannerShows, ishowindex < GetBannerCount() ? ishowindex : 0);
    return index ? RowAt(events.banners, *index) : nullptr;
}

void LoadSysEvent(std::vector<dEvent> datas) {
    ReplaceRows(events.eventRows, datas);
}

const OrderedMap<int, dEvent>& GetEvents() {
    return events.eventRows;
}

const dEvent* GetEvent(int key) {
    return events.eventRows.Find(key);
}

const dEvent* GetEventByKind(eMoveType eventkind) {
    for (auto& [id, event] : events.eventRows)
        if (event.moveType == eventkind) return &event;
    return nullptr;
}

void LoadSysEventTrade(std::optional<dEventInfo> data) {
    events.sysEventTrade = std::move(data);
}

void LoadSysEventRaise(std::optional<dEventInfo> data) {
    events.sysEventRaise = std::move(data);
}

void LoadSysEventRoulette(std::optional<dEventInfo> data) {
    events.sysEventRoulette = std::move(data);
}

void LoadPlayEventRaise(std::optional<cEventItem> data) {
    events.playEventRaise = std::move(data);
}

void LoadPlayEventRoulette(std::optional<cEventItem> data) {
    events.playEventRoulette = std::move(data);
}

Held<dEventInfo>& GetSysEventTrade() {
    return events.sysEventTrade;
}

Held<dEventInfo>& GetSysEventRaise() {
    return events.sysEventRaise;
}

Held<dEventInfo>& GetSysEventRoulette() {
    return events.sysEventRoulette;
}

Held<cEventItem>& GetPlayEventTrade() {
    return events.playEventTrade;
}

Held<cEventItem>& GetPlayEventRaise() {
    return events.playEventRaise;
}

Held<cEventItem>& GetPlayEventRoulette() {
    return events.playEventRoulette;
}

void SetPlayEventTrade(std::optional<cEventItem> trade) {
    events.playEventTrade = std::move(trade);
}

namespace {

struct CoinEvent {
    int coins;
    Held<dEventInfo> EventState::*running;
    Held<cEventItem> EventState::*play;
};
constexpr CoinEvent coinEvents[] = {
    {cGoods::TEventTrade, &EventState::sysEventTrade, &EventState::playEventTrade},
    {cGoods::TEventRaise, &EventState::sysEventRaise, &EventState::playEventRaise},
    {cGoods::TEventRoulette, &EventState::sysEventRoulette, &EventState::playEventRoulette},
};

}  // namespace

bool EventRuns(int coins) {
    for (const CoinEvent& event : coinEvents)
        if (event.coins == coins) return (events.*event.running)->id != 0;
    return false;
}

void AddEventCoins(int coins, int count) {
    for (const CoinEvent& event : coinEvents)
        if (event.coins == coins) (events.*event.play)->item += count;
}

void LoadSysRewardEvent(std::optional<dRewardEvent> datas) {
    events.sysRewardEvent = std::move(datas);
}

const Held<dRewardEvent>& GetRewardEvent() {
    return events.sysRewardEvent;
}

void SetPlayRewardEvent(const cRewardEvent& rewardEvent) {
    events.playEventReward = rewardEvent;
}

const Held<cRewardEvent>& GetPlayRewardEvent() {
    return events.playEventReward;
}

void LoadSysAttend(std::vector<dAttend> sysattend) {
    events.sysAttend = std::move(sysattend);
}

void LoadPlayAttend(std::vector<cAttend> playattend) {
    events.playAttend = std::move(playattend);
}

const std::vector<dAttend>& GetSysAttend() {
    return events.sysAttend;
}

std::vector<cAttend>& GetPlayAttend() {
    return events.playAttend;
}

void LoadAdBuff(std::vector<dAdBuff> atkadbuff) {
    events.sysBuff = std::move(atkadbuff);
}

const std::vector<dAdBuff>& GetSysAdBuffs() {
    return events.sysBuff;
}

const dAdBuff& GetSysAdBuffLevel(int ilv) {
    return RowOf(events.sysBuff, std::max(std::min(ilv, GetSysAdBuffMaxLevel()), 1) - 1,
                 "level of the advertisement buffs");
}

int GetSysAdBuffMaxLevel() {
    return static_cast<int>(events.sysBuff.size());
}

}  // namespace DataHandler
