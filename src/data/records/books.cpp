#include "data/records/books.h"

#include "engine/base/random.h"

std::vector<dBookCount> dBookCount::BuiltIn() {
    static const std::vector<int> counts[] = {{50, 100, 150, 200}, {5, 10, 15, 20}, {1, 3, 5, 7}};
    std::vector<dBookCount> rows;
    for (int i = 0; i < 6; i++) rows.push_back({i + 1, counts[i % 3]});
    return rows;
}

// Most monsters live in a random number of places. The rows are only used if the server has sent no table.
std::vector<dBook> dBook::BuiltIn() {
    std::vector<dBook> rows;
    for (int k = 0; k < 14; k++) {
        int first = k / 3 * 100 + 101;
        dBook book{.id = k + 1, .monId = k + 1, .openStage = first, .cntId = 1};
        for (int n = GameRandom().IntInclusive(2, 6), stage = first; n > 0; n--, stage += 5)
            book.spotStages.push_back(stage);
        rows.push_back(book);
    }
    rows[4].cntId = rows[6].cntId = 2;
    rows[8].cntId = 3;

    // Monsters that live in dungeons. `habitat` is the eMoveType of the dungeon.
    struct Special {
        size_t row;
        int monId, cntId, habitat;
    };
    for (auto& [row, monId, cntId, habitat] :
         {Special{10, 11, 6, 601}, {11, 16, 4, 121}, {12, 23, 5, 607}, {13, 24, 6, 604}}) {
        rows[row].monId = monId;
        rows[row].cntId = cntId;
        rows[row].spotStages = {habitat};
    }
    return rows;
}

std::vector<dBookSet> dBookSet::BuiltIn() {
    using enum eEffectType;
    return {{1, Pierce, 5000, {1, 2}},
            {2, DmgDec, 1000, {3, 4}},
            {3, SkillDamage, 500, {5, 6}},
            {4, CrtRate, 300, {7, 8}},
            {5, Pierce, 1000, {9, 10}}};
}
