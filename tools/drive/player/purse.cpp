/*
 * Keeps account of which activity gains or spends gems, and puts that and the goods in hand into
 * words. Open sets the starting balance, and each Count books the change since the previous call,
 * so Open has to come first and Count right after each activity.
 */
#include "tools/drive/player/purse.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>
#include <vector>

#include "core/format_string.h"
#include "data/records/goods_kinds.h"
#include "store/families/goods.h"

void Purse::Open() {
    gems_ = DataHandler::GetGems();
}

void Purse::Count(const char* activity) {
    // Gains and expenses between two calls cancel out. From 500 to 350 the change is -150, which
    // adds 150 to `spent`.
    const int change = DataHandler::GetGems() - std::exchange(gems_, DataHandler::GetGems());
    if (change > 0) activities_[activity].gained += change;
    if (change < 0) activities_[activity].spent -= change;
}

std::string Purse::DescribeGemChanges() {
    Totals total;
    std::vector<std::pair<int, std::string>> lines;
    // Taking the map out empties it, so the next report starts from zero.
    for (const auto& [activity, totals] : std::exchange(activities_, {})) {
        total.gained += totals.gained;
        total.spent += totals.spent;
        // The negative key puts gains before expenses: +300, +50 and -100 sort as -300, -50, 100.
        if (totals.gained > 0)
            lines.emplace_back(-totals.gained, fmt::format("{} +{}", activity, totals.gained));
        if (totals.spent > 0) lines.emplace_back(totals.spent, fmt::format("{} -{}", activity, totals.spent));
    }
    std::ranges::sort(lines);  // The largest gain comes first, the largest expense last.
    std::string text = fmt::format("+{} -{}", total.gained, total.spent);
    for (size_t n = 0; n < lines.size(); ++n) text += (n == 0 ? ": " : ", ") + lines[n].second;
    return text;
}

std::string Purse::DescribeBalance() {
    std::string text;
    for (const GoodsKind& kind : GoodsKind::All()) {
        if (kind.holdings == GoodsKind::Holdings::None) continue;
        const bool gems = kind.name == "FreeGems";
        const BigInt count = gems ? DataHandler::GetGems() : DataHandler::GetGoodsCount(kind.type, kind.id);
        if (count.Sign() > 0)
            text += fmt::format("{}{} {}", text.empty() ? "" : ", ", gems ? "Gems" : kind.name,
                                FormatString::TextBigNumber(count));
    }
    return text;
}
