#include <fmt/format.h>

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "tools/drive/player/habits.h"
#include "tools/drive/player/hands.h"

// The habits that turn gold, points, stones and pudding into levels.

namespace {

constexpr int MostTaps = 40;  // of one kind in a visit
constexpr int GoldLines = 6;
constexpr int MostRounds = 10;  // among those that he wears

// What a line that can be paid adds to his strength for its price; 0 when it can't.
double Worth(const std::string& line) {
    constexpr double share = 0.4;  // of his attack and health that comes from one list
    const std::string values = line + "/body/values/";
    if (!Hands::Offered(line + "/buyButton")) return 0;
    const double now = Hands::Number(values + "now"), more = Hands::Number(values + "nextText") - now;
    const double gain =
        Hands::Reads(values + "now").ends_with('%') ? more / (100 + now) : share * more / std::max(now, 1.0);
    return gain / Hands::Number(line + "/buyButton/price/label");
}

// Buys what is worth most, in the largest steps that he can pay.
bool SpendGold(Hands& hands) {
    std::vector<std::string> lines;
    for (int n = 0; n < GoldLines; ++n) lines.push_back(fmt::format("Enhance/sheet/gold/content/cell{}", n));
    bool bought = false;
    for (const char* step : {"goldSteps/x100", "goldSteps/x10", "goldSteps/x1"}) {
        hands.Tap(step);
        for (int taps = 0; taps < MostTaps; ++taps) {
            const std::string& best = *std::ranges::max_element(lines, {}, Worth);
            if (!hands.Tap(best + "/buyButton")) break;
            bought = true;
        }
    }
    return bought;
}

// All points of a visit go into one line.
bool SpendPoints(Hands& hands) {
    const std::string list = "Enhance/sheet/points/lines";
    std::string best;
    double most = 0;
    hands.Tap("pointSteps/x1");
    hands.Browse(list, [&](const std::string& line) {
        if (const double worth = Worth(line); worth > most) {
            most = worth;
            best = line;
        }
        return true;
    });
    hands.Tap("pointSteps/most");
    return !best.empty() && hands.Reach(list, best) && hands.Tap(best + "/buyButton");
}

bool RaiseTreasures(Hands& hands) {
    bool raised = false;
    hands.Browse("Enhance/sheet/treasures", [&](const std::string& row) {
        raised |= hands.Hold(row + "/buyButton", 0.6f);
        return Hands::SeesDot("Enhance/rail/tabTreasures");
    });
    return raised;
}

// The tile's frame: the rarer has the later picture, and an empty place has none.
std::string RarityOf(const std::string& tile) {
    return Hands::Picture(tile);
}

// The places of skills or pets on a screen.
struct Team {
    std::string screen;
    int first, last;

    std::string Shelf() const { return screen + "/sheet/collection/shelf"; }
    std::string Button(const char* name) const { return screen + "/sheet/collection/detail/buttons/" + name; }
    std::string Place(int n) const { return fmt::format("{}/stage/team/places/place{}", screen, n); }
    std::string CommonestPlace() const {
        std::string commonest = Place(first);
        for (int n = first + 1; n <= last; ++n)
            if (RarityOf(Place(n) + "/tile") < RarityOf(commonest + "/tile")) commonest = Place(n);
        return commonest;
    }
};

struct Owned {
    std::vector<std::string> worn, others;  // tiles, the rarest first
};

// A tap on a tile puts it into a free place; else a tap on a place does.
bool FillPlaces(Hands& hands, const Team& team, Owned& owned) {
    bool changed = false;
    hands.Browse(team.Shelf(), [&](const std::string& tile) {
        if (Hands::Reads(tile + "/countText").empty()) return true;  // not his
        const std::string place = team.CommonestPlace();
        if (!Hands::Sees(tile + "/tick") && RarityOf(tile) > RarityOf(place + "/tile") && hands.Tap(tile)) {
            if (!Hands::Sees(tile + "/tick")) hands.Tap(place);
            changed = true;
        }
        if (Hands::Picture(tile + "/sign") == "badge" && hands.Tap(tile))  // a new one needs but a look
            changed |= hands.TapAndAgree(team.Button("awaken")) || !Hands::Sees(tile + "/sign");
        std::vector<std::string>& kind = Hands::Sees(tile + "/tick") ? owned.worn : owned.others;
        kind.insert(kind.begin(), tile);
        return true;
    });
    return changed;
}

// Wears the rarest, and shares what he has among those that he wears. Once they can't grow, the others do.
bool TendTeam(Hands& hands, const Team& team) {
    const std::string enhance = team.Button("enhance");
    Owned owned;
    bool changed = FillPlaces(hands, team, owned), grown = true;
    bool raised = true;
    for (int round = 0; round < MostRounds && std::exchange(raised, false); ++round)
        for (const std::string& tile : owned.worn)
            if (hands.Reach(team.Shelf(), tile) && Hands::Sees(tile + "/tick") && hands.Tap(tile))
                changed |= raised |= hands.Hold(enhance, 0.55f);
    for (const std::string& tile : owned.worn)
        grown &= hands.Reach(team.Shelf(), tile) && hands.Tap(tile) && !Hands::Sees(enhance);
    for (const std::string& tile : owned.others)
        if (grown && hands.Reach(team.Shelf(), tile) && hands.Tap(tile)) changed |= hands.Hold(enhance, 1);
    return changed;
}

}  // namespace

bool Habits::Train(Hands& hands) {
    bool bought = false;
    if (Hands::SeesDot("Enhance/rail/tabGold") && hands.Tap("Enhance/rail/tabGold"))
        bought = SpendGold(hands);
    if (Hands::SeesDot("Enhance/rail/tabPoints") && hands.Tap("Enhance/rail/tabPoints"))
        bought |= SpendPoints(hands);
    if (Hands::SeesDot("Enhance/rail/tabTreasures") && hands.Tap("Enhance/rail/tabTreasures"))
        bought |= RaiseTreasures(hands);
    return bought;
}

bool Habits::RaiseBooks(Hands& hands) {
    bool raised = false;
    if (Hands::SeesDot("Book/rail/tabMonsters") && hands.Tap("Book/rail/tabMonsters"))
        hands.Browse("Book/sheet/monsters/shelf", [&](const std::string& tile) {
            if (Hands::Picture(tile + "/sign") == "badge" && hands.Tap(tile))
                while (hands.TapAndAgree("Book/sheet/monsters/detail/buttons/raise")) raised = true;
            return Hands::SeesDot("Book/rail/tabMonsters");
        });
    if (Hands::SeesDot("Book/rail/tabSets") && hands.Tap("Book/rail/tabSets"))
        hands.Browse("Book/sheet/sets/list", [&](const std::string& row) {
            raised |= hands.TapAndAgree(row + "/raise");
            return Hands::SeesDot("Book/rail/tabSets");
        });
    return raised;
}

bool Habits::TendSkills(Hands& hands) {
    bool changed = hands.Tap("Skills/rail/tabActive") && TendTeam(hands, {"Skills", 0, 3});
    if (Hands::SeesDot("Skills/rail/tabPassive") && hands.Tap("Skills/rail/tabPassive"))
        changed |= TendTeam(hands, {"Skills", 4, 5});
    hands.BackToGame();
    if (!Hands::Sees("skillBar/automatic/on")) hands.Tap("skillBar/automatic");
    return changed;
}

bool Habits::TendPets(Hands& hands) {
    const bool grown = hands.Tap("Pets/rail/tabPets") && TendTeam(hands, {"Pets", 0, 2});
    return (Hands::SeesDot("Pets/rail/tabExpeditions") && SendPetsOut(hands)) || grown;
}
