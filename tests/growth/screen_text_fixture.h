#pragma once

#include "data/records/server_error.h"
#include "server/goods.h"
#include "store/derived/stat_totals.h"
#include "tests/app/player_fixture.h"

// Helpers for screens that mostly show texts, such as the book, the wardrobe and the pages of players.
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
    void FailOnce(const std::string& path) { SetFault({.path = path, .code = RefusalCode, .times = 1}); }
    // Returns a copy of the player as the server has stored him.
    Player Stored() {
        Player stored;
        client.Server().EditPlayers([&stored](Player& player) { stored = player; });
        return stored;
    }
    static std::string Toast() { return Says("toastTop/message"); }
    static int64_t Bonus(StatSource source, eEffectType effect) {
        return StatTotals::Instance.Value(source, effect);
    }
    // Returns all visible texts below an object, from the top down: "Attack|12|Health|340|".
    static std::string TextsBelow(const std::string& path) {
        std::string texts;
        for (Label* label : World::Find(path)->GetAll<Label>(false)) texts += label->Text() + "|";
        return texts;
    }
};

#define EXPECT_READS(path, part) EXPECT_PRED_FORMAT2(testing::IsSubstring, part, TextsBelow(path))
