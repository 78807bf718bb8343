#pragma once

#include "server/goods.h"
#include "store/derived/stat_totals.h"
#include "tests/app/player_fixture.h"

// Helpers for screens that mostly show texts, such as the book, the wardrobe and the pages of players.
class ScreenTextFixture : public PlayerFixture {
protected:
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
