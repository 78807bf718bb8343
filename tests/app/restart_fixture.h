#pragma once

#include "data/records/goods_kinds.h"
#include "data/records/play_data.h"
#include "data/records/save_files.h"
#include "data/records/system_data.h"
#include "engine/base/json.h"
#include "engine/base/save_store.h"
#include "server/player.h"
#include "server/tables/master_tables.h"
#include "store/upkeep/families.h"
#include "store/upkeep/loading.h"
#include "tests/app/player_fixture.h"
#include "tests/app/store_snapshot.h"

// Compares the store before and after a restart. StartAgain really starts the game; CheckMoments
// only loads the store as a start does.
class RestartFixture : public PlayerFixture {
protected:
    // Starts the game and returns the store as it is before the player does anything.
    StoreSnapshot StartAgain() {
        Open();
        Tap("main/start");
        EXPECT_TRUE(Until(Heartbeat::IsPlaying));
        StoreSnapshot snapshot = TakeStoreSnapshot();
        EXPECT_TRUE(Until(InGame));
        return snapshot;
    }

    // Returns a letter with three of each kind of goods.
    static dMail LetterWithEverything() {
        dMail letter{.id = "all", .endAt = DateTime::Max()};
        // A kind with id 0 stands for all ids of its type. The letter contains id 2 of it. Gems (1) are only
        // the sum of bought and free gems, so bought gems (2) take their place.
        for (const GoodsKind& kind : GoodsKind::All())
            if (kind.type != GoodsType::Currency || kind.id > 0)
                letter.rewards.push_back({kind.type, std::max(kind.id, 2), 3});
        return letter;
    }

    // Returns what the server would answer at a start.
    nPlayData ServersCopy() {
        nPlayData copy;
        client.Server().EditPlayers(
            [&](Player& player) { copy = *Json::Read<nPlayData>(Json::Write(player.play)); });
        // The server doesn't store this number, but counts the mail for each answer.
        copy.mailCount = DataHandler::mail.unclaimedCount;
        return copy;
    }

    // Fills the store as a start does, without the title screen. `saves` is the folder of the save files; ""
    // means that there are none.
    void LoadStore(const std::string& saves, nPlayData play) {
        std::string error;
        if (!tables)
            tables = Json::Read<nSystemData>(
                MasterTables::Load(options.game.contentFolder + "/tables", Clock::SteadyNow(), error)
                    ->JsonText());
        UseSaves(std::make_unique<SaveStore>(saves));
        SaveFiles::SetServer(1);
        DataHandler::ResetAll();
        nSystemData system = *tables;
        for (auto step : DataHandler::SystemDataSteps) step(system);
        for (auto step : DataHandler::PlayDataSteps) step(play);
        DataHandler::FillMissingFromBuiltIn();
    }

    // Remembers the save files, the store, and what the server would answer now. Later CheckMoments loads
    // each of these moments again and compares.
    void NoteMoment(std::string name, nPlayData server) {
        const std::filesystem::path saves = folder / ("moment" + std::to_string(moments.size()));
        Saves().Flush();  // Kills before the files are written have a test of their own.
        std::filesystem::copy(folder / "device/saves", saves);
        moments.push_back(
            {std::move(name), Clock::SteadyNow(), TakeStoreSnapshot(), std::move(server), saves});
    }
    void CheckMoments() {
        client.Close();
        for (const Moment& moment : moments) {
            Clock::UseVirtual(moment.time);
            LoadStore(moment.saves, moment.server);
            EXPECT_EQ(Differences(moment.store, TakeStoreSnapshot()), "") << moment.name;
        }
        moments.clear();
        UseSaves(std::make_unique<SaveStore>(""));
        DataHandler::ResetAll();
    }

    struct Moment {
        std::string name;
        DateTime time;
        StoreSnapshot store;
        nPlayData server;
        std::string saves;
    };
    std::vector<Moment> moments;
    std::optional<nSystemData> tables;
};
