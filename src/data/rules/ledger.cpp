/*
 * Keeps two sums for each kind of goods, granted and taken, which only grow. AddChange raises
 * them, and CatchUp turns the growth between two ledgers into goods. Because it also raises the
 * earlier sums, catching up twice with the same ledger returns nothing the second time.
 */
#include "data/rules/ledger.h"

#include <map>

#include "data/records/currency.h"

namespace {

cLedger::Line& GetOrAddLine(std::vector<cLedger::Line>& lines, int type, int id) {
    for (cLedger::Line& line : lines)
        if (line.type == type && line.id == id) return line;
    return lines.emplace_back(cLedger::Line{.type = type, .id = id});
}

}  // namespace

void Ledger::AddChange(cLedger& ledger, int type, int id, const BigInt& count) {
    const bool hasNoId = type == GoodsType::Exp || type == GoodsType::TradeCoin ||
                         type == GoodsType::RaiseCoin || type == GoodsType::RouletteCoin;
    if (!hasNoId && type != GoodsType::Box && type != PointReset &&
        !(type == GoodsType::Currency && (id == Currency::Gold || id == Currency::LevelPoint)))
        return;
    // Types without ids share the line with id 0, whatever id the caller passes.
    cLedger::Line& line = GetOrAddLine(ledger.lines, type, hasNoId ? 0 : id);
    if (count.Sign() > 0)
        line.granted += count;
    else
        line.taken -= count;
}

std::vector<nGoods> Ledger::CatchUp(cLedger& ledger, const cLedger& later) {
    std::vector<nGoods> missing;
    std::map<std::pair<int, int>, size_t> indexes;
    // Holds positions instead of pointers, because adding lines can move the vector's contents.
    for (size_t i = 0; i < ledger.lines.size(); ++i)
        indexes.emplace(std::pair(ledger.lines[i].type, ledger.lines[i].id), i);
    for (const cLedger::Line& laterLine : later.lines) {
        const auto [index, isNew] =
            indexes.emplace(std::pair(laterLine.type, laterLine.id), ledger.lines.size());
        if (isNew) ledger.lines.push_back({.type = laterLine.type, .id = laterLine.id});
        cLedger::Line& earlierLine = ledger.lines[index->second];
        // A smaller later sum is ignored, so an older ledger can't lower the sums.
        if (laterLine.granted > earlierLine.granted) {
            missing.emplace_back(laterLine.type, laterLine.id, laterLine.granted - earlierLine.granted);
            earlierLine.granted = laterLine.granted;
        }
        if (laterLine.taken > earlierLine.taken) {
            // The order of the operands makes the count negative: taken sums of 3 and then 8 give
            // -5.
            missing.emplace_back(laterLine.type, laterLine.id, earlierLine.taken - laterLine.taken);
            earlierLine.taken = laterLine.taken;
        }
    }
    return missing;
}
