#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <string>
#include <utility>
#include <vector>

#include "tools/drive/player/habits.h"
#include "tools/drive/player/hands.h"

// The habits that turn gold, points, stones and pudding into levels.

namespace {

constexpr int MostTaps = 20;  // of one step in a visit
constexpr int GoldLines = 6;
constexpr int MostRounds = 5;          // among the rarest
constexpr double ClearlyBetter = 1.1;  // he doesn't change a team that he knows for less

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

// Buys what is worth most, by the hundred as long as he can, and at last as much of it as he can pay.
bool SpendGold(Hands& hands) {
    std::vector<std::string> lines;
    for (int n = 0; n < GoldLines; ++n) lines.push_back(fmt::format("Enhance/sheet/gold/content/cell{}", n));
    bool bought = false;
    for (const char* step : {"goldSteps/x100", "goldSteps/most"}) {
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

// What a level and a rarer letter are worth: the damage that the descriptions tell, and half as much again
// for rare skills, which win more fights than their damage lets expect. More would make him wear a new one at
// its first level in place of one that he has raised for days.
double OfActive(int rarity, double level) {
    constexpr int rare = 5;
    return (7 + 3 * rarity) * (20 + level) * (rarity >= rare ? 1.5 : 1);
}
double OfPassive(int rarity, double level) {
    return 5 * rarity + level;
}
double OfPet(int rarity, double level) {
    return std::pow(1.5, rarity) * (25 + level);
}

// The places of skills or pets on a screen.
struct Team {
    std::string screen;
    int first, last;
    double (*worth)(int rarity, double level);

    std::string Shelf() const { return screen + "/sheet/collection/shelf"; }
    std::string Button(const char* name) const { return screen + "/sheet/collection/detail/buttons/" + name; }
    std::string Place(int n) const { return fmt::format("{}/stage/team/places/place{}", screen, n); }
    bool Holds(const std::string& picture) const {
        for (int n = 0; n < 6; ++n)
            if (Hands::Picture(Place(n) + "/tile/icon") == picture) return true;
        return false;
    }
    // Good Company strengthens summoned fighters: one skill brings them, and each is worth more beside the
    // other.
    double InCompany(const std::string& picture) const {
        constexpr double together = 1.5, alone = 0.5;
        const std::string summoner = "10", company = "1009";
        if (picture == summoner) return Holds(company) ? together : 1;
        if (picture == company) return Holds(summoner) ? together : alone;
        return 1;
    }
    // The frame's picture ends with the rarity, and an empty place has none.
    double Strength(const std::string& tile) const {
        const std::string frame = Hands::Picture(tile);
        return frame.empty() ? 0
                             : worth(frame.back() - '0', Hands::Number(tile + "/countText")) *
                                   InCompany(Hands::Picture(tile + "/icon"));
    }
    std::string WeakestPlace() const {
        std::string weakest = Place(first);
        for (int n = first + 1; n <= last; ++n)
            if (Strength(Place(n) + "/tile") < Strength(weakest + "/tile")) weakest = Place(n);
        return weakest;
    }
};

// Awakens what can be, and returns the tiles of all that he owns, the rarest first.
std::vector<std::string> LookThrough(Hands& hands, const Team& team, bool& changed) {
    std::vector<std::string> owned;
    hands.Browse(team.Shelf(), [&](const std::string& tile) {
        if (Hands::Reads(tile + "/countText").empty()) return true;        // not his
        if (Hands::Picture(tile + "/sign") == "badge" && hands.Tap(tile))  // a new one needs but a look
            changed |= hands.TapAndAgree(team.Button("awaken")) || !Hands::Sees(tile + "/sign");
        owned.insert(owned.begin(), tile);
        return true;
    });
    return owned;
}

// The rarest grow first, evenly, then those that he wears, and all others once the rarest can't grow.
bool Raise(Hands& hands, const Team& team, const std::vector<std::string>& owned) {
    const std::string enhance = team.Button("enhance");
    const auto rarest = std::min(owned.size(), size_t(team.last - team.first + 1));
    bool changed = false, raised = true, grown = true;
    const auto choose = [&](const std::string& tile) {
        return hands.Reach(team.Shelf(), tile) && hands.Tap(tile);
    };
    for (int round = 0; round < MostRounds && raised; ++round) {
        raised = false;
        for (size_t n = 0; n < rarest; ++n)
            if (choose(owned[n])) raised |= hands.Hold(enhance, 1);
        changed |= raised;
    }
    for (size_t n = 0; n < rarest; ++n) grown &= choose(owned[n]) && !Hands::Sees(enhance);
    for (size_t n = rarest; n < owned.size(); ++n)
        if (hands.Reach(team.Shelf(), owned[n]) && (grown || Hands::Sees(owned[n] + "/tick")) &&
            hands.Tap(owned[n]))
            changed |= hands.Hold(enhance, 1);
    return changed;
}

// A tap on a tile puts it into a free place; else a tap on a place does.
bool WearStrongest(Hands& hands, const Team& team, const std::vector<std::string>& owned) {
    bool changed = false;
    for (const std::string& tile : owned) {
        const std::string place = team.WeakestPlace();
        if (!hands.Reach(team.Shelf(), tile) || Hands::Sees(tile + "/tick") ||
            team.Strength(tile) <= ClearlyBetter * team.Strength(place + "/tile") || !hands.Tap(tile))
            continue;
        if (!Hands::Sees(tile + "/tick")) hands.Tap(place);
        changed = true;
    }
    return changed;
}

bool TendTeam(Hands& hands, const Team& team) {
    bool changed = false;
    const std::vector<std::string> owned = LookThrough(hands, team, changed);
    changed |= Raise(hands, team, owned);
    return WearStrongest(hands, team, owned) || changed;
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
    bool changed = hands.Tap("Skills/rail/tabActive") && TendTeam(hands, {"Skills", 0, 3, OfActive});
    if (Hands::SeesDot("Skills/rail/tabPassive") && hands.Tap("Skills/rail/tabPassive"))
        changed |= TendTeam(hands, {"Skills", 4, 5, OfPassive});
    hands.BackToGame();
    if (!Hands::Sees("skillBar/automatic/on")) hands.Tap("skillBar/automatic");
    return changed;
}

bool Habits::TendPets(Hands& hands) {
    const bool grown = hands.Tap("Pets/rail/tabPets") && TendTeam(hands, {"Pets", 0, 2, OfPet});
    return (Hands::SeesDot("Pets/rail/tabExpeditions") && SendPetsOut(hands)) || grown;
}
