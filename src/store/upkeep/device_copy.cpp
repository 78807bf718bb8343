#include "store/upkeep/device_copy.h"

#include <algorithm>

#include "core/time_utils.h"
#include "data/records/save_files.h"
#include "data/rules/owners.h"
#include "store/families/awakening.h"
#include "store/families/books.h"
#include "store/families/boosts.h"
#include "store/families/char_stats.h"
#include "store/families/conditions.h"
#include "store/families/events.h"
#include "store/families/goods.h"
#include "store/families/passes.h"
#include "store/families/player.h"
#include "store/families/presets.h"

namespace DataHandler {

std::string serverAddress;

namespace {

using Owners::NewerCopy;

cOrigin origin;  // Names this start of the game in the save files.

constexpr const char* OwnerKey = "userCode";
constexpr const char* AddressKey = "address";
constexpr const char* WrittenAtKey = "localsave";
constexpr const char* DayKey = "day";  // The date of the daily counters.

// Saved in the same file as gold and level points: what they were spent on, and the event coins that are won
// together with them. If the game is killed, either all of these are saved or none.
struct SavedWithGold {
    static constexpr const char* PrefsKey = "BesideGold";

    int playerLv = 0;  // The player has received the level points up to this level.
    std::vector<nIdLv> goldLevels, pointLevels;
    std::optional<cEventItem> trade, raise, roulette;
    FIELDS(playerLv, goldLevels, pointLevels, trade, raise, roulette)
};

template <class T>
std::optional<T> Read(const std::string& file) {
    return Saves().LoadRecord<T>(T::PrefsKey, file);
}

template <class T>
void Write(const Loaded<T>& record, const std::string& file) {
    if (record) SaveFiles::Save(T::PrefsKey, *record, file);
}

// Makes the save files those of this player: renames another player's files, and restores this player's. The
// user code is written into two files, so that it is still known if one of them is damaged.
void SelectPlayerFiles(const std::string& userCode) {
    const auto record = Read<cPlayData>(SaveFiles::playData);
    const std::string owner =
        record ? record->userCode : Saves().Load(OwnerKey, "", SaveFiles::settingsPerServer);
    if (!owner.empty() && owner != userCode) {
        SaveFiles::Archive(owner);
        SaveFiles::Restore(userCode);
    }
    SaveFiles::Save(OwnerKey, userCode, SaveFiles::settingsPerServer);
    SaveFiles::Save(AddressKey, serverAddress, SaveFiles::settingsPerServer);
}

// Merges the save files with the server's copy at the start of the game.
class SaveMerge {
public:
    explicit SaveMerge(nPlayData& play) : play_(play), server_(*play.playUser) {}

    void MergeAll() {
        Merge(SaveFiles::playData, {.playUser = device_, .playLedger = Read<cLedger>(SaveFiles::playData)},
              device_ ? device_->lastTime : DateTime());
        MergeGold();
        if (const auto boxes = Read<cBoxData>(SaveFiles::box))
            Merge(SaveFiles::box,
                  {.playBox = boxes->GetPlayData(), .playLedger = Read<cLedger>(SaveFiles::box)},
                  WrittenAt(SaveFiles::box));
        MergeCounters();
        // Takes the settings that each device keeps for itself, and the larger experience of the boosts, even
        // if another device has saved since.
        Owners::Merge(play_,
                      {.playAwaken = Read<cAwakenData>(SaveFiles::awaken),
                       .playBuff = Read<cAdBuffLevel>(SaveFiles::adBuff)},
                      NewerCopy::Server);
    }

private:
    // Returns false if another start of the game, on any device, has saved since the file was written.
    bool IsUpToDate(const std::string& file) const {
        const cOrigin saved = Read<cOrigin>(file).value_or(cOrigin());
        // The server's `after` is the start that has saved there last. If the file is up to date, this is the
        // start that wrote the file, or, if that one hasn't saved there, still the one before it.
        return !play_.origin || play_.origin->after == saved.start || play_.origin->after == saved.after;
    }

    NewerCopy Compare(const std::string& file, DateTime written) const {
        if (server_.forceOverwrite) return NewerCopy::OnlyServer;
        if (!IsUpToDate(file)) return NewerCopy::Server;
        if (device_ && Owners::IsBehind(*device_, server_)) return NewerCopy::Server;
        if (device_ && Owners::IsBehind(server_, *device_)) return NewerCopy::Device;
        // If the times are equal, the device has everything that the server has, and maybe more.
        return written >= server_.lastTime ? NewerCopy::Device : NewerCopy::Server;
    }

    // Merges a file. Returns true if the file is at least as new as the server's copy.
    bool Merge(const std::string& file, const nPlayData& copy, DateTime written) {
        const NewerCopy newer = Compare(file, written);
        Owners::Merge(play_, copy, newer);
        if (newer == NewerCopy::Device && written > server_.lastTime)
            player.needsServerSave = player.hasNewPoints = true;
        return newer == NewerCopy::Device;
    }

    // Files of earlier versions have no time of their own, and use that of the gold.
    DateTime WrittenAt(const std::string& file) const {
        return Saves().Load(WrittenAtKey, gold_ ? gold_->lastTime : DateTime(), file);
    }

    void MergeGold() {
        nPlayData file{.playCurrency = gold_, .playLedger = Read<cLedger>(SaveFiles::goods)};
        const auto saved = Read<SavedWithGold>(SaveFiles::goods);
        if (saved) {
            file.playCharEnhanceGold = saved->goldLevels;
            file.playCharEnhancePoint = saved->pointLevels;
            file.playEventTrade = saved->trade;
            file.playEventRaise = saved->raise;
            file.playEventRoulette = saved->roulette;
        }
        const bool isFileNewer = gold_ && Merge(SaveFiles::goods, file, gold_->lastTime);
        // Gives one point for each level that the points don't include yet, because levels and points may
        // come from different copies.
        cPlayData& user = *play_.playUser;
        const int includedLevel = !isFileNewer ? server_.playerLv : saved ? saved->playerLv : user.playerLv;
        if (includedLevel > user.playerLv) {
            user.playerLv = includedLevel;
            user.playerExp = 0;
        }
        if (play_.playCurrency) play_.playCurrency->point += user.playerLv - includedLevel;
    }

    void MergeCounters() {
        nPlayData file{.playRecordTotal = Read<cTotalRecord>(SaveFiles::record)};
        if (Saves().Load(DayKey, DateTime(), SaveFiles::record) == TimeUtils::Today().Date())
            file.playRecordDaily = Read<cDailyRecord>(SaveFiles::record);
        file.playPass = GetSavedPassProgress();
        // The server sends a row for each book that the player has registered. Other books have no kills.
        file.playBook = play_.playBook;
        if (file.playBook)
            for (nIdLvInfo& book : *file.playBook)
                book.cnt = Saves().Load(std::to_string(book.sid), book.cnt, SaveFiles::book);
        Merge(SaveFiles::record, file, WrittenAt(SaveFiles::record));
    }

    nPlayData& play_;
    const cPlayData server_;  // The server's player before the merge.
    const std::optional<cPlayData> device_ = Read<cPlayData>(SaveFiles::playData);
    const std::optional<cGoodsData> gold_ = Read<cGoodsData>(SaveFiles::goods);
};

}  // namespace

std::optional<cPlayData> GetSavedPlayer() {
    constexpr const char* unknownAddress = "another";  // An empty one would mean the server inside the game.
    if (Saves().Load(AddressKey, unknownAddress, SaveFiles::settingsPerServer) != serverAddress) return {};
    return Read<cPlayData>(SaveFiles::playData);
}

std::vector<sPassPlay> GetSavedPassProgress() {
    std::vector<sPassPlay> saved;
    for (const dPass* pass : GetAllPasses())
        if (const auto progress = Saves().Load(std::to_string(pass->id), int64_t(0), SaveFiles::pass))
            saved.push_back({.sid = pass->id, .progress = progress, .refreshAt = pass->endAt});
    return saved;
}

void MergeDeviceCopy(nPlayData& play) {
    if (!play.playUser) return;
    SelectPlayerFiles(play.playUser->userCode);
    SaveMerge(play).MergeAll();
    play.playUser->forceOverwrite = false;  // It counts once. Otherwise a save would send it back.
    origin = play.origin.value_or(cOrigin());
}

void WriteHoldings(DateTime time) {
    PlayData->lastTime = Goods->lastTime = time;
    Write<cPlayData>(WithPlayersSets(*PlayData), SaveFiles::playData);
    Write(Goods, SaveFiles::goods);
    Write<SavedWithGold>(
        SavedWithGold{PlayData->playerLv, GetStatLevels(PaidWith::Gold), GetStatLevels(PaidWith::Points),
                      events.trade.state.Copy(), events.raise.state.Copy(), events.roulette.state.Copy()},
        SaveFiles::goods);
    Write(UsedGoods, SaveFiles::goodsUsed);
    Write(inventory.boxes, SaveFiles::box);
    SaveFiles::Save(WrittenAtKey, time, SaveFiles::box);
    // The game may be killed after any of these files. So each one has its own copy of the ledger, which
    // lists the server's changes that its goods include.
    for (const std::string& file : {SaveFiles::playData, SaveFiles::goods, SaveFiles::box}) {
        if (inventory.ledger)
            Write(inventory.ledger, file);
        else  // Replaces an older ledger, with which a later one would count changes again.
            SaveFiles::Save(cLedger::PrefsKey, "", file);
        SaveFiles::Save(cOrigin::PrefsKey, origin, file);
    }
    if (awakening.state) Write<cAwakenData>(WithPlayersSets(*awakening.state), SaveFiles::awaken);
}

void WriteCounters(DateTime time) {
    Write(PlayerTotalRecord, SaveFiles::record);
    Write(PlayerDailyRecord, SaveFiles::record);
    Write(boosts.state, SaveFiles::adBuff);
    SaveFiles::Save(DayKey, player.day, SaveFiles::record);
    SaveFiles::Save(WrittenAtKey, time, SaveFiles::record);
    SaveFiles::Save(cOrigin::PrefsKey, origin, SaveFiles::record);
    for (const dPass* pass : GetAllPasses())
        SaveFiles::Save(std::to_string(pass->id), pass->progress, SaveFiles::pass);
    for (auto& [monster, book] : books.rows)
        SaveFiles::Save(std::to_string(book.id), book.cnt, SaveFiles::book);
}

}  // namespace DataHandler
