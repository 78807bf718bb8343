/*
 * Turns ranking records into list entries, one for each record and in the same order, with the
 * score already formatted as text.
 */
#include "modes/arcade/arcade_texts.h"

#include "store/derived/scores.h"

RankEntry ArcadeTexts::Entry(const dRankB& row) {
    return {.rank = row.rank,
            .who = RowFace::Of(row.userCode, row.playerName, row.playerIcon, row.playerLv),
            .points = FormatString::TextScore(row.playPoint)};
}

std::vector<RankEntry> ArcadeTexts::Entries(const std::vector<dRankB>& rows) {
    std::vector<RankEntry> entries;
    for (const dRankB& row : rows) entries.push_back(Entry(row));
    return entries;
}
