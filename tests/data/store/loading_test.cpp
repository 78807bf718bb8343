/*
 * Checks what the store holds after a start, when the server's answer, the files on the device and
 * the built-in tables come together. A test usually restarts, plays a little, and restarts with
 * the same or a changed answer; memory is wiped in between, so whatever survives came from a file
 * or from the answer. The remaining tests cover which copy wins, broken or foreign files,
 * deletion, and the preparation of loaded tables. The comparisons use the written-out totals and
 * the body of a server save.
 */
#include <csignal>
#include <filesystem>
#include <fstream>

#include "data/store/armor.h"
#include "data/store/awakening.h"
#include "data/store/books.h"
#include "data/store/char_stats.h"
#include "data/store/conditions.h"
#include "data/store/events.h"
#include "data/store/passes.h"
#include "data/store/pets.h"
#include "data/store/saving.h"
#include "data/store/shop.h"
#include "data/store/skills.h"
#include "data/store/stages.h"
#include "data/store/stat_totals.h"
#include "data/store/treasures.h"
#include "data/store/weapons.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "tests/data/store/sample_answers.h"
#include "tests/data/store/store_test.h"

using namespace DataHandler;

namespace {

class LoadingTest : public StoreTest {
protected:
    // The game starts again: memory is gone, the files and the server's copy are there.
    static void Restart(nPlayData play = SamplePlay()) {
        // The reset must come first, since loading over full memory would hide what the files and
        // the answer fail to bring back.
        ResetAll();
        LoadSamples(SampleSystem(), std::move(play));
    }
    // Everything that a server save carries, without the times.
    static std::string Saved() {
        nSaveData data = GetSaveData();
        // Both times are blanked because they differ from one save to the next even if nothing
        // else does.
        data.playUser->lastTime = data.playCurrency->lastTime = DateTime();
        return Json::Write(data);
    }
    static std::string Totals() { return Json::Write(GetStrengthInfo()); }
};

}  // namespace

TEST_F(LoadingTest, LoadingAgainChangesNothing) {
    Restart();
    const std::string totals = Totals(), saved = Saved();
    const std::vector<int> shop = GetShopIds(eShopType::General);
    // Guards against a comparison of two empty states, which would succeed without proving
    // anything.
    EXPECT_GT(StatTotals::Instance.Attack(), BigInt(0));
    // This loads over the filled memory without a reset. A loader that adds to the totals or lists
    // instead of replacing them would double them here.
    LoadSamples(SampleSystem(), SamplePlay());
    FillFromBuiltIn();
    FillFromBuiltIn();
    EXPECT_EQ(Totals(), totals);
    EXPECT_EQ(Saved(), saved);
    EXPECT_EQ(GetShopIds(eShopType::General), shop);
}

// Each source of the sample player, worked by hand.
TEST_F(LoadingTest, TheTotalsComeFromWhatIsHeld) {
    // The built-in data isn't filled in, so the sums rest on the sample answers alone.
    Restart();
    const StatTotals& totals = StatTotals::Instance;
    EXPECT_EQ(totals.Part(StatSource::Enhance, eEffectType::AtkBase), 10 * 10);
    EXPECT_EQ(totals.Part(StatSource::Enhance, eEffectType::HpBase), 100 * 20);
    EXPECT_EQ(totals.Part(StatSource::Enhance, eEffectType::DefBase),
              2 * 30);  // its condition stands later in the same list
    EXPECT_EQ(totals.Part(StatSource::LevelPoint, eEffectType::AtkBase), 10 * 10);
    EXPECT_EQ(totals.Part(StatSource::LevelPoint, eEffectType::HpBase), 0);  // asks for player level 999
    EXPECT_EQ(totals.Part(StatSource::ArmorBase, eEffectType::AtkBase), 3 * 300);
    // Part also takes several sources and returns their sum, here 60000.
    EXPECT_EQ(totals.Part({StatSource::ArmorExtra, StatSource::AwakenExtra, StatSource::WeaponExtra},
                          eEffectType::AtkBuff),
              3 * 20000);
    EXPECT_EQ(totals.Part(StatSource::AwakenLevel, eEffectType::AtkBuff), 1000000);
    EXPECT_EQ(totals.Part(StatSource::Guild, eEffectType::AtkBuff), 2000000);
    EXPECT_EQ(totals.Part(StatSource::PvpTier, eEffectType::AtkBuff), 10000);
    EXPECT_EQ(totals.Part(StatSource::PvpTier, eEffectType::HpBuff), 20000);
    EXPECT_EQ(totals.Part(StatSource::Costume, eEffectType::AtkBuff),
              50000 + 50000 + 10000);  // an outfit, its set, a weapon skin
    // Weapons 1, 3, 5, 7 and 9 are held at a level of their id: rarity x level each.
    EXPECT_EQ(totals.Part(StatSource::WeaponHave, eEffectType::AtkFinal),
              1 * 1 + 1 * 3 + 2 * 5 + 2 * 7 + 3 * 9);
    EXPECT_EQ(totals.Total(eEffectType::DmgFinal), 1000000 + (10000 + 3000) + 2 * 10000);
}

TEST_F(LoadingTest, WithoutAServerTheGameIsComplete) {
    // No answer is loaded before this call, so the built-in data has to supply the player, the
    // stages and the boxes. The second call below must find nothing left to add.
    FillFromBuiltIn();
    EXPECT_TRUE(PlayData);
    EXPECT_EQ(PlayData->curStage, 101);
    EXPECT_FALSE(stages.areas.empty());
    EXPECT_TRUE(inventory.boxes);
    // Each kind of box has a count, even if none is held.
    EXPECT_EQ(GetBoxCounts().Size(), inventory.boxRows.Size());
    const std::string totals = Totals();
    FillFromBuiltIn();
    EXPECT_EQ(Totals(), totals);
}

TEST_F(LoadingTest, WhatWasPlayedSurvivesARestart) {
    Restart();
    FillFromBuiltIn();
    // Nothing of this reached the server.
    Clock::Advance(10);
    AddGold(77);
    AddBox(1, 4);
    // This is just what level 7 asks for, so the player reaches level 8 and earns one level point.
    AddPlayerExp(PlayerExpNeed(7));
    ClearStage(true);
    ChooseAwakenPreset(2);
    const int stage = PlayData->curStage, cleared = PlayData->clearStage, level = PlayData->playerLv;
    Clock::Advance(1);

    Restart();
    EXPECT_EQ(Goods->point, 1);  // of the level that the server hasn't seen
    // The files are ahead of the answer, so the flag has to come back after the restart: 5000 + 77
    // gold and 3 + 4 boxes are known to this device alone.
    EXPECT_TRUE(player.needsServerSave);
    EXPECT_EQ(Goods->gold, BigInt(5077));
    EXPECT_EQ(GetBoxCount(1), 7);
    EXPECT_EQ(PlayData->curStage, stage);
    EXPECT_EQ(PlayData->clearStage, cleared);
    EXPECT_EQ(PlayData->playerLv, level);
    EXPECT_EQ(awakening.play->usePreset, 2);

    SaveData();
    const std::string saved = Saved();
    nPlayData server = SamplePlay();  // the save got through
    // The body is taken before the next restart wipes memory. Its three records go into the sample
    // answer, as if the server had stored them. Both sides then agree, and no further save is
    // needed.
    nSaveData body = GetSaveData();
    server.playUser = body.playUser;
    server.playCurrency = body.playCurrency;
    server.playBox = body.playBox;
    Restart(server);
    EXPECT_EQ(Saved(), saved);
    EXPECT_FALSE(player.needsServerSave);
}

// Killed at any moment, the game goes on with what was there at most a second before.
TEST_F(LoadingTest, AKilledProcessLosesAtMostASecond) {
    const auto folder = std::filesystem::temp_directory_path() / "store_killed_test";
    for (int seconds : {0, 1, 3}) {
        std::filesystem::remove_all(folder);
        // This runs in a child process, so its memory and its clock are lost to the test. What the
        // parent sees of it is the files in the folder.
        auto play = [&] {
            UseSaves(std::make_unique<SaveStore>(folder.string()));
            Restart();
            FillFromBuiltIn();
            SaveData();
            // Puts the starting state on disk, so that even a kill in the first second leaves a
            // complete set of files.
            Saves().Flush();
            for (int second = 0; second <= seconds; second++) {
                // The tick comes before the gains of its second, so it writes those of the second
                // before. With seconds = 3 there are four rounds of gains; three ticks write three
                // of them, and the last is lost with the process.
                if (second > 0) Saves().Tick(1);
                Clock::Advance(1);
                AddGold(1);
                AddBox(1, 1);
                AddPlayerExp(PlayerExpNeed(PlayData->playerLv));
            }
            raise(SIGKILL);
        };
        EXPECT_EXIT(play(), testing::KilledBySignal(SIGKILL), "");
        UseSaves(std::make_unique<SaveStore>(folder.string()));
        // The parent's clock didn't move with the child's, so it is set past the times in the
        // files.
        Clock::Advance(60);
        Restart();
        EXPECT_EQ(Goods->gold, BigInt(5000 + seconds));
        EXPECT_EQ(GetBoxCount(1), 3 + seconds);
        EXPECT_EQ(PlayData->playerLv, 7 + seconds);
    }
    // Replacing a store flushes it, so this must come before the folder is removed.
    UseSaves(std::make_unique<SaveStore>(""));
    std::filesystem::remove_all(folder);
}

// What a server that keeps every growth sends at the next start gives the totals that play had reached.
TEST_F(LoadingTest, TotalsAfterPlayingAreThoseOfTheNextStart) {
    Restart();
    AddGoods({{cGoods::TBagWeapon, 2, 1},
              {cGoods::TTreasure, 2, 1},
              {cGoods::TPet, 2, 1},
              {cGoods::TSkillActive, 3, 1},
              {cGoods::TCosCloth, 5, 1}},
             {});
    LoadWeaponsPlay({nIdLvInfo(4, true, 3)});  // composed
    LevelUpWeapon(3, 8);
    EquipWeapon(5);
    LevelUpPet(1, 6);
    LevelUpSkill(cGoods::TSkillActive, 1, 60);
    RemoveArmor(cGoods::TArmorUniform, 2120);
    UpdateBookLevelById(1, 4);
    const std::string totals = Totals();

    // The answer is built by hand from what memory holds now, before the restart clears it.
    // Passive skills keep their sample rows, as the play above didn't touch them.
    nPlayData server = SamplePlay();
    server.playUser = *PlayData;
    server.playGearWeapon->clear();
    for (auto& [id, weapon] : GetWeapons()) server.playGearWeapon->push_back(nIdLvInfo(weapon));
    auto take = [](auto& rows, auto& holdings) {
        holdings->clear();
        for (auto& [id, row] : rows) {
            nIdLvInfo info(id, row.have, row.count);
            // The constructor takes the id, the holding and the count, so the level has to be set
            // separately.
            info.lv = row.level;
            holdings->push_back(info);
        }
    };
    take(GetTreasures(), server.playGearTreasure);
    take(GetPets(), server.playPet);
    server.playCharSkillActive->clear();
    for (auto& [id, skill] : skills.actives) server.playCharSkillActive->push_back(skill);
    server.playCostumeOutfit->push_back(5);
    // Repeats the removal of uniform 2120, which relies on the sample listing it first. The book
    // below is found by its position too.
    server.playArmorUniform->erase(server.playArmorUniform->begin());
    (*server.playBook)[0].lv = 4;
    // The new store has no files, so the totals can't be right merely because the device
    // remembered them.
    UseSaves(std::make_unique<SaveStore>(""));  // another device
    Restart(server);
    EXPECT_EQ(Totals(), totals);
}

// Who wins, by the time of the last save on this device; the server's copy is of 10:00.
TEST_F(LoadingTest, MergesByTheTimeOfTheLastSave) {
    const struct {
        const char* name;
        int playerHour, goodsHour, bookHour;
        bool force;
        bool localPlayer, localGold, localBook;
    } cases[] = {
        {"older files", 9, 9, 9, false, false, false, false},
        {"the same time", 10, 10, 10, false, false, false, true},
        {"newer files", 11, 11, 11, false, true, true, true},
        {"gold earned before the last stage was cleared", 12, 11, 9, false, true, true, false},
        {"gold earned after the last save of the player", 9, 11, 9, false, false, true, false},
        {"the server insists", 11, 11, 11, true, false, true, true},
    };
    // Player and gold each go by their own time and must be later than 10:00 to win; at 10:00
    // sharp the server wins. Books already win at the same time. Forcing the overwrite affects the
    // player record alone.
    for (auto& c : cases) {
        SCOPED_TRACE(c.name);
        auto at = [](int hour) { return DateTime(2024, 3, 5, hour, 0, 0); };
        cPlayData local = *SamplePlay().playUser;
        local.playerLv = 50;
        local.clearStage = 900;
        local.stageRepeat = true;
        local.SaveDate(at(c.playerHour));
        cGoodsData gold;
        gold.gold = 123;
        gold.diaFree = 999;
        gold.lastTime = at(c.goodsHour);
        // The files are written directly instead of by playing, so that each can have its own
        // hour.
        SaveFiles::Save(cGoodsData::PrefsKey, gold, SaveFiles::goods);
        // Boxes and passes are written without a time. They follow the time of the gold, as the
        // checks below show.
        cBoxData({{1, 88}}).Save();
        SaveFiles::Save("1", 31, SaveFiles::pass);
        SaveFiles::Save("1", 44, SaveFiles::book);
        // Books have a time of their own, kept under this key next to their counts.
        SaveFiles::Save("localsave", at(c.bookHour), SaveFiles::book);

        nPlayData server = SamplePlay();
        server.playUser->forceOverwrite = c.force;
        Restart(server);
        EXPECT_EQ(PlayData->playerLv, c.localPlayer ? 50 : 7);
        EXPECT_EQ(PlayData->clearStage, c.localPlayer ? 900 : 111);
        EXPECT_TRUE(PlayData->stageRepeat);  // always this device's
        EXPECT_EQ(Goods->gold, BigInt(c.localGold ? 123 : 5000));
        // Gems are the server's in each case, even where the gold of the same record is the
        // device's.
        EXPECT_EQ(Goods->diaFree, 30);
        EXPECT_EQ(GetBoxCount(1), c.localGold ? 88 : 3);
        EXPECT_EQ(GetPassById(1)->progress, c.localGold ? 31 : 12);
        EXPECT_EQ(GetBookById(1)->cnt, c.localBook ? 44 : 9);
    }
}

TEST_F(LoadingTest, AnotherAccountsFilesAreNotTakenOver) {
    Restart();
    FillFromBuiltIn();
    Clock::Advance(10);
    AddGold(77);
    AddPlayerExp(PlayerExpNeed(7));
    ChooseAwakenPreset(2);

    nPlayData other = SamplePlay();
    other.playUser->userCode = "OTHER";
    // The files are newer than the answer but carry another user code, so level, gold and preset
    // come from the answer.
    Restart(other);
    EXPECT_EQ(PlayData->playerLv, 7);
    EXPECT_EQ(Goods->gold, BigInt(5000));
    EXPECT_EQ(awakening.play->usePreset, 0);
    // From here on the files belong to the new account, and the next restart takes the gold from
    // them.
    AddGold(1);
    Restart(other);
    EXPECT_EQ(Goods->gold, BigInt(5001));
}

// What a file held stays on this device as long as the file can be read; the server knows of the rest.
TEST_F(LoadingTest, ADamagedFileLeavesTheServersCopy) {
    const auto folder = std::filesystem::temp_directory_path() / "store_test";
    const struct {
        const char* damaged;
        int gold, boxes, pass, level;
    } cases[] = {{"pg1", 5000, 3, 12, 8},  // whose time decides for boxes and passes too
                 {"pb1", 5077, 3, 20, 8},
                 {"cps1", 5077, 7, 12, 8},
                 {"pd1", 5000, 3, 12, 7}};  // nobody's files
    // Undamaged files would give 5000 + 77 gold, 3 + 4 boxes, a pass progress of 12 + 8 and level
    // 8. Each case shows which of these fall back to the answer when one file is unreadable.
    for (auto& c : cases) {
        SCOPED_TRACE(c.damaged);
        std::filesystem::remove_all(folder);
        UseSaves(std::make_unique<SaveStore>(folder.string()));
        Restart();
        // Makes the files later than the answer, as otherwise the server would win with sound
        // files too.
        Clock::Advance(10);
        AddGold(77);
        AddBox(1, 4);
        AddPassProgress(eCondition::MonsterCnt, 8);
        AddPlayerExp(PlayerExpNeed(7));
        SaveData();
        UseSaves(std::make_unique<SaveStore>(""));  // flushes
        int found = 0;
        for (auto& file : std::filesystem::directory_iterator(folder))
            if (file.path().stem() == c.damaged) {
                std::ofstream(file.path()) << "{ \"half a fi";
                found++;
            }
        // If the file had another name, nothing would be damaged and the case wouldn't test what
        // it says.
        EXPECT_EQ(found, 1);

        // The sink is silent just for the restart that reads the broken file.
        Log::SetSink([](LogLevel, std::string_view) {});
        UseSaves(std::make_unique<SaveStore>(folder.string()));
        Restart();
        Log::SetSink({});
        EXPECT_EQ(Goods->gold, BigInt(c.gold));
        EXPECT_EQ(GetBoxCount(1), c.boxes);
        EXPECT_EQ(GetPassById(1)->progress, c.pass);
        EXPECT_EQ(PlayData->playerLv, c.level);
        UseSaves(std::make_unique<SaveStore>(""));
    }
    std::filesystem::remove_all(folder);
}

TEST_F(LoadingTest, NothingIsSavedAfterADeletion) {
    Restart();
    FillFromBuiltIn();
    SaveData();
    // The names are copied before the deletion, so the checks look for the files that were in use
    // even if the names change with it.
    const std::string playData = SaveFiles::playData, goodsUsed = SaveFiles::goodsUsed;
    DeletePlayerFiles(1);
    // Both an explicit save and a gain of gold are tried, since either could write the deleted
    // files again.
    SaveData();
    AddGold(1);
    EXPECT_FALSE(Saves().KeyExists(cPlayData::PrefsKey, playData));
    EXPECT_FALSE(Saves().KeyExists(cGoodsData::PrefsKey, goodsUsed));
}

TEST_F(LoadingTest, DeletingTheAccountReachesEveryServer) {
    // The current server decides the file name. The number 12 checks that servers with two digits
    // are reached as well.
    for (int server : {1, 3, 12}) {
        SaveFiles::SetServer(server);
        cPlayData().Save();
    }
    Saves().Save("Server", 3, "sm");
    // A setting of the device, not of the account, so it outlives the deletion.
    Saves().Save("language", 22);
    DeleteAll();
    for (const char* file : {"pd1", "pd3", "pd12"})
        EXPECT_FALSE(Saves().KeyExists(cPlayData::PrefsKey, file));
    EXPECT_FALSE(Saves().KeyExists("Server", "sm"));
    EXPECT_TRUE(Saves().KeyExists("language"));
}

TEST_F(LoadingTest, AFailedSaveIsStillNeeded) {
    player.needsServerSave = true;
    // Sending clears the flag at once, so a change made while the save is under way can set it
    // again. A failure restores what the flag was before sending, and so doesn't raise it if no
    // save was needed.
    NoteServerSaveSent();
    EXPECT_FALSE(player.needsServerSave);
    NoteServerSaveFailed();
    EXPECT_TRUE(player.needsServerSave);
    player.needsServerSave = false;
    NoteServerSaveSent();
    NoteServerSaveFailed();
    EXPECT_FALSE(player.needsServerSave);
}

TEST_F(LoadingTest, ExtraAbilitiesStandInForRaritiesWithoutTheirOwn) {
    using enum eEffectType;
    // The outer index is rarity - 1. Rarity 1 has no AtkBuff row and borrows id 1. Rarity 3 has
    // two, ids 2 and 4, and the later one counts. It has no HpBuff row and borrows id 3 from
    // rarity 1.
    LoadExtraAbility({{1, 1, 9}, {2, 2, 8}, {3, 3, 7}},
                     {{1, 2, AtkBuff, 10}, {2, 3, AtkBuff, 20}, {3, 1, HpBuff, 30}, {4, 3, AtkBuff, 40}});
    const auto& ids = weapons.extraAbilityIds;
    ASSERT_EQ(ids.size(), 3u);
    EXPECT_EQ(*ids[0].Find(AtkBuff), 1);
    EXPECT_EQ(*ids[1].Find(AtkBuff), 1);
    EXPECT_EQ(*ids[2].Find(AtkBuff), 4);
    EXPECT_EQ(*ids[2].Find(HpBuff), 3);
}

TEST_F(LoadingTest, PassesArePreparedInPages) {
    auto pass = [](int type, int levels, DateTime start) {
        return dPass{.passType = type,
                     .passUnit = 10,
                     .condType = eCondition::MonsterCnt,
                     .levels = std::vector<dPassLevel>(static_cast<size_t>(levels)),
                     .startAt = start};
    };
    // With 10 levels a page, 21 levels need 3 pages, 20 need 2 and 1 needs 1. The event that
    // starts at noon is the running one, and the one a second later is the next. The pass of type
    // 0 shares the condition of the first, so if it were kept, its single page would replace the
    // three.
    LoadPass({pass(1, 21, {}), pass(2, 20, Noon), pass(2, 1, Noon.AddSeconds(1)), pass(0, 5, {})});
    EXPECT_EQ(passes.standing[eCondition::MonsterCnt].haveLvFrees.size(), 3u);
    EXPECT_EQ(passes.event->haveLvFrees.size(), 2u);
    EXPECT_EQ(passes.nextEvent->haveLvFrees.size(), 1u);
    EXPECT_EQ(passes.standing.Size(), 1);
}
