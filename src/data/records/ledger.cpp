/*
 * Adds up changes of goods in two sums per line that never shrink, and turns the lead of another
 * ledger into goods to hand out. Because CatchUp also raises its own sums, a second call with the
 * same ledger returns nothing.
 */
#include "data/records/ledger.h"

namespace {

using namespace cGoods;

// Adding a line can move the others, so a returned reference holds only until the next call.
cLedger::Line& LineOf(std::vector<cLedger::Line>& lines, int type, int id) {
    for (cLedger::Line& line : lines)
        if (line.type == type && line.id == id) return line;
    return lines.emplace_back(cLedger::Line{.type = type, .id = id});
}

}  // namespace

void cLedger::Book(int type, int id, const BigInt& count) {
    // Goods of these types share one line with id 0, whatever id is passed.
    const bool hasNoId = type == TExp || type == TEventTrade || type == TEventRaise || type == TEventRoulette;
    if (!hasNoId && type != TBox && !(type == TCurrency && (id == CGold || id == CLvPoint))) return;
    Line& line = LineOf(lines, type, hasNoId ? 0 : id);
    // A count of -30 raises `taken` by 30. Zero changes no sum, but its line has been created by
    // now.
    if (count.Sign() > 0)
        line.granted += count;
    else
        line.taken -= count;
}

std::vector<nGoods> cLedger::CatchUp(const cLedger& later) {
    std::vector<nGoods> due;
    // If 100 was known as granted and 150 is told, 50 is due. If `taken` goes from 20 to 50, -30
    // is due. Lower sums are ignored, so an outdated ledger does no harm.
    for (const Line& told : later.lines) {
        Line& known = LineOf(lines, told.type, told.id);
        if (told.granted > known.granted) {
            due.emplace_back(told.type, told.id, told.granted - known.granted);
            known.granted = told.granted;
        }
        if (told.taken > known.taken) {
            due.emplace_back(told.type, told.id, known.taken - told.taken);
            known.taken = told.taken;
        }
    }
    return due;
}
