#pragma once

#include "data/records/server_error.h"
#include "server/goods.h"
#include "store/derived/stat_totals.h"
#include "tests/app/player_fixture.h"

// For screens that are mostly read: the book, the wardrobe and the pages of players.
class ScreenTextFixture : public PlayerFixture {
protected:
    void Press(const std::string& path) {
        Tap(path);
        Run(0.35);
    }
    void Back() {
        Do("back");
        Run(0.35);
    }
    void FailOnce(const std::string& path) {
        client.Server().SetFaults({.paths = {{.path = path, .code = 50099, .times = 1}}});
    }
    void LoseAnswerOnce(const std::string& path) {
        client.Server().SetFaults({.paths = {{.path = path, .drop = true, .times = 1}}});
    }
    Player Stored() {
        Player stored;
        client.Server().EditPlayers([&stored](Player& player) { stored = player; });
        return stored;
    }
    static std::string Toast() { return Says("toastTop/message"); }
    static int64_t Bonus(StatSource source, eEffectType effect) {
        return StatTotals::Instance.Value(source, effect);
    }
    // All that is written below that object, from the top down: "Attack|12|Health|340|".
    static std::string Reads(const std::string& path) {
        std::string all;
        for (Label* label : World::Find(path)->GetAll<Label>(false)) all += label->Text() + "|";
        return all;
    }
};

#define EXPECT_READS(path, part) EXPECT_PRED_FORMAT2(testing::IsSubstring, part, Reads(path))
