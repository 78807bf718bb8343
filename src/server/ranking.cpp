#include "server/ranking.h"

#include <fmt/format.h>

Ranking::Ranking(Database& database, std::string table, std::string who, std::string among,
                 std::vector<Database::Value> values)
    : database_(database),
      table_(std::move(table)),
      who_(std::move(who)),
      among_(std::move(among)),
      values_(std::move(values)) {}

std::vector<Database::Row> Ranking::Ask(const std::string& columns, const std::string& rest,
                                        const std::vector<Database::Value>& values) {
    std::vector<Database::Value> all = values_;
    all.insert(all.end(), values.begin(), values.end());
    return database_.Run(fmt::format("SELECT {} FROM {} WHERE {} {}", columns, table_, among_, rest), all);
}

int Ranking::Count() {
    return static_cast<int>(Ask("COUNT(*)", "", {})[0].Number(0));
}

int Ranking::RankOf(int64_t who) {
    const auto own = Ask("points, reached_at", fmt::format("AND {} = ?", who_), {who});
    if (own.empty()) return 0;
    const std::string& points = own[0].Text(0);
    const int64_t reachedAt = own[0].Number(1);
    // Each of the two counts is one stretch of the index.
    const auto better = Ask("COUNT(*)", "AND points > ?", {points});
    const auto earlier = Ask("COUNT(*)", fmt::format("AND points = ? AND (reached_at, {}) < (?, ?)", who_),
                             {points, reachedAt, who});
    return static_cast<int>(1 + better[0].Number(0) + earlier[0].Number(0));
}

std::vector<Ranking::Place> Ranking::Best(int count) {
    std::vector<Place> places;
    for (const auto& row : Ask(fmt::format("{}, points", who_),
                               fmt::format("ORDER BY points DESC, reached_at, {} LIMIT ?", who_), {count}))
        places.push_back({static_cast<int>(places.size()) + 1, row.Number(0), row.Text(1)});
    return places;
}
