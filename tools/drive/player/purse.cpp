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

void Purse::Count(const char* deed) {
    const int change = DataHandler::GetGems() - std::exchange(gems_, DataHandler::GetGems());
    if (change > 0) deeds_[deed].gained += change;
    if (change < 0) deeds_[deed].spent -= change;
}

std::string Purse::TellGems() {
    Sums all;
    std::vector<std::pair<int, std::string>> lines;
    for (const auto& [deed, sums] : std::exchange(deeds_, {})) {
        all.gained += sums.gained;
        all.spent += sums.spent;
        if (sums.gained > 0) lines.emplace_back(-sums.gained, fmt::format("{} +{}", deed, sums.gained));
        if (sums.spent > 0) lines.emplace_back(sums.spent, fmt::format("{} -{}", deed, sums.spent));
    }
    std::ranges::sort(lines);  // the largest gain first, the largest expense last
    std::string text = fmt::format("+{} -{}", all.gained, all.spent);
    for (size_t n = 0; n < lines.size(); ++n) text += (n == 0 ? ": " : ", ") + lines[n].second;
    return text;
}

std::string Purse::TellRest() {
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
