#include "modes/arcade/arcade_texts.h"

#include "core/format_string.h"

std::string ArcadeTexts::Score(const BigInt& score) {
    constexpr int mostDigits = 12;
    if (score.Sign() <= 0) return "-";
    return score.Digits() <= mostDigits ? FormatString::TextInt(score) : FormatString::TextBigNumber(score);
}

RankEntry ArcadeTexts::Entry(const dRankB& row) {
    return {.rank = row.rank,
            .who = RowFace::Of(row.userCode, row.playerName, row.playerIcon, row.playerLv),
            .points = Score(row.playPoint)};
}

std::vector<RankEntry> ArcadeTexts::Entries(const std::vector<dRankB>& rows) {
    std::vector<RankEntry> entries;
    for (const dRankB& row : rows) entries.push_back(Entry(row));
    return entries;
}
