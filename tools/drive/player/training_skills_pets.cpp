#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <string>
#include <utility>
#include <vector>

#include "tools/drive/player/habits.h"
#include "tools/drive/player/hands.h"

// The habits that turn gold, points, stones and pudding into levels: training, books, skills and pets.

namespace {

constexpr int MaxTaps = 20;  // The most purchases with one step size in one visit.
constexpr const char* StepSizes[] = {"x100", "x10", "x1"};
constexpr int GoldLines = 6;
// The most times that each of the rarest skills or pets is enhanced in one visit.
constexpr int MaxRounds = 5;
constexpr double ClearlyBetter = 1.1;  // A change is worth it from this multiple of the present strength.

// Returns a line's gain in strength, divided by its price, or 0 when the price can't be paid.
double Worth(const std::string& line) {
    constexpr double share = 0.4;  // The part of a hero's attack and health that one list of training gives.
    const std::string values = line + "/body/values/";
    if (!Hands::IsEnabled(line + "/buyButton")) return 0;
    const double current = Hands::NumberAt(values + "now"),
                 increase = Hands::NumberAt(values + "nextText") - current;
    const double gain = Hands::TextAt(values + "now").ends_with('%')
                            ? increase / (100 + current)
                            : share * increase / std::max(current, 1.0);
    return gain / Hands::NumberAt(line + "/buyButton/price/label");
}

// Buys the line that is worth most, by hundreds of levels while the gold lasts, then with the rest. Holds the
// button when the gold pays for many steps.
bool SpendGold(Hands& hands) {
    constexpr int manySteps = 50;
    constexpr float holdSeconds = 3;  // Long enough for some 25 steps.
    std::vector<std::string> lines;
    for (int n = 0; n < GoldLines; ++n) lines.push_back(fmt::format("Enhance/sheet/gold/content/cell{}", n));
    bool bought = false;
    for (const char* step : StepSizes) {
        hands.Tap(std::string("goldSteps/") + step);
        for (int taps = 0; taps < MaxTaps; ++taps) {
            const std::string button = *std::ranges::max_element(lines, {}, Worth) + "/buyButton";
            const bool isRich = Hands::NumberAt("Enhance/head/amounts/gold") >
                                manySteps * Hands::NumberAt(button + "/price/label");
            if (!(isRich ? hands.Hold(button, holdSeconds) : hands.Tap(button))) break;
            bought = true;
        }
    }
    return bought;
}

// Spends all points of a visit on one line.
bool SpendPoints(Hands& hands) {
    const std::string list = "Enhance/sheet/points/lines";
    std::string best;
    double bestWorth = 0;
    hands.Tap("pointSteps/x1");
    hands.BrowseList(list, [&](const std::string& line) {
        if (const double worth = Worth(line); worth > bestWorth) {
            bestWorth = worth;
            best = line;
        }
        return true;
    });
    if (best.empty() || !hands.ScrollTo(list, best)) return false;
    for (const char* step : StepSizes) {
        hands.Tap(std::string("pointSteps/") + step);
        for (int taps = 0; taps < MaxTaps && hands.Tap(best + "/buyButton");) ++taps;
    }
    return true;
}

bool EnhanceTreasures(Hands& hands) {
    bool raised = false;
    hands.BrowseList("Enhance/sheet/treasures", [&](const std::string& row) {
        raised |= hands.Hold(row + "/buyButton", 0.6f);
        return Hands::SeesBadge("Enhance/rail/tabTreasures");
    });
    return raised;
}

// Each estimates how strong a skill or pet of that rarity and level is. Rare active skills count half as much
// again, because they win more fights than their damage suggests. With a higher factor the player would equip
// a new one at level 1 in place of one that he has enhanced for days.
double ActiveSkillStrength(int rarity, double level) {
    constexpr int rare = 5;
    return (7 + 3 * rarity) * (20 + level) * (rarity >= rare ? 1.5 : 1);
}
double PassiveSkillStrength(int rarity, double level) {
    return 5 * rarity + level;
}
double PetStrength(int rarity, double level) {
    return std::pow(1.5, rarity) * (25 + level);
}

// The slots for skills or pets on a screen.
struct Team {
    std::string screen;
    int first, last;  // The slots for this kind of skill or pet.
    double (*baseStrength)(int rarity, double level);

    std::string Shelf() const { return screen + "/sheet/collection/shelf"; }
    std::string Button(const char* name) const { return screen + "/sheet/collection/detail/buttons/" + name; }
    std::string Slot(int n) const { return fmt::format("{}/stage/team/slots/slot{}", screen, n); }
    std::string ReleaseButton(int n) const {
        return fmt::format("{}/stage/team/releases/release{}", screen, n);
    }
    bool HasEquipped(const std::string& picture) const {
        for (int n = 0; n < 6; ++n)
            if (Hands::SpriteName(Slot(n) + "/tile/icon") == picture) return true;
        return false;
    }
    // Returns the factor by which a skill is worth more or less beside the equipped ones: the passive Good
    // Company strengthens the fighters that another skill summons.
    double CompanyFactor(const std::string& picture) const {
        constexpr double together = 1.5, alone = 0.5;
        const std::string summoner = "10", company = "1009";
        if (picture == summoner) return HasEquipped(company) ? together : 1;
        if (picture == company) return HasEquipped(summoner) ? together : alone;
        return 1;
    }
    // A tile's countText shows the level. The name of the frame's sprite ends with the rarity, and an empty
    // slot has no frame.
    double Strength(const std::string& tile) const {
        const std::string frame = Hands::SpriteName(tile);
        return frame.empty() ? 0
                             : baseStrength(frame.back() - '0', Hands::NumberAt(tile + "/countText")) *
                                   CompanyFactor(Hands::SpriteName(tile + "/icon"));
    }
    int WeakestSlot() const {
        int weakest = first;
        for (int n = first + 1; n <= last; ++n)
            if (Strength(Slot(n) + "/tile") < Strength(Slot(weakest) + "/tile")) weakest = n;
        return weakest;
    }
    // Returns whether the selected one has reached its maximum level.
    bool IsMaxed() const {
        return !Hands::Sees(Button("enhance")) || Hands::TextAt(Button("enhance") + "/price/label") == "-";
    }
};

// Returns the tiles of what is owned, the rarest first.
std::vector<std::string> FindOwned(Hands& hands, const Team& team) {
    std::vector<std::string> owned;
    hands.BrowseList(team.Shelf(), [&](const std::string& tile) {
        if (!Hands::TextAt(tile + "/countText").empty()) owned.insert(owned.begin(), tile);
        return true;
    });
    return owned;
}

// Raises the rarest first, evenly, then the equipped ones, and all others once the rarest can't rise.
bool RaiseOwned(Hands& hands, const Team& team, const std::vector<std::string>& owned) {
    const std::string enhance = team.Button("enhance");
    const auto rarestCount = std::min(owned.size(), size_t(team.last - team.first + 1));
    const auto raise = [&](const std::string& tile) {
        if (!hands.ScrollTo(team.Shelf(), tile) || !hands.Tap(tile)) return false;
        const bool awakened = hands.TapAndConfirm(team.Button("awaken"));
        return hands.Hold(enhance, 1) || awakened;
    };
    bool changed = false, raised = true, rarestAreMaxed = true;
    for (int round = 0; round < MaxRounds && raised; ++round) {
        raised = false;
        for (size_t n = 0; n < rarestCount; ++n) {
            raised |= raise(owned[n]);
            if (round == 0) rarestAreMaxed &= team.IsMaxed();
        }
        changed |= raised;
    }
    for (size_t n = rarestCount; n < owned.size(); ++n)
        if (hands.ScrollTo(team.Shelf(), owned[n]) && (rarestAreMaxed || Hands::Sees(owned[n] + "/tick")))
            changed |= raise(owned[n]);
    return changed;
}

// A tap on a tile equips it in a free slot. If none is free, the weakest one is emptied first.
bool EquipStrongest(Hands& hands, const Team& team, const std::vector<std::string>& owned) {
    bool changed = false;
    for (const std::string& tile : owned) {
        const int slot = team.WeakestSlot();
        if (!hands.ScrollTo(team.Shelf(), tile) || Hands::Sees(tile + "/tick") ||
            team.Strength(tile) <= ClearlyBetter * team.Strength(team.Slot(slot) + "/tile"))
            continue;
        hands.Tap(team.ReleaseButton(slot));
        changed |= hands.Tap(tile);
    }
    return changed;
}

bool ManageTeam(Hands& hands, const Team& team) {
    const std::vector<std::string> owned = FindOwned(hands, team);
    const bool raised = RaiseOwned(hands, team, owned);
    return EquipStrongest(hands, team, owned) || raised;
}

}  // namespace

bool Habits::Train(Hands& hands) {
    bool bought = false;
    if (Hands::SeesBadge("Enhance/rail/tabGold") && hands.Tap("Enhance/rail/tabGold"))
        bought = SpendGold(hands);
    if (Hands::SeesBadge("Enhance/rail/tabPoints") && hands.Tap("Enhance/rail/tabPoints"))
        bought |= SpendPoints(hands);
    if (Hands::SeesBadge("Enhance/rail/tabTreasures") && hands.Tap("Enhance/rail/tabTreasures"))
        bought |= EnhanceTreasures(hands);
    return bought;
}

bool Habits::LevelUpBooks(Hands& hands) {
    bool raised = false;
    if (Hands::SeesBadge("Book/rail/tabMonsters") && hands.Tap("Book/rail/tabMonsters"))
        hands.BrowseList("Book/sheet/monsters/shelf", [&](const std::string& tile) {
            if (Hands::SpriteName(tile + "/sign") == "badge" && hands.Tap(tile))
                while (hands.TapAndConfirm("Book/sheet/monsters/detail/buttons/raise")) raised = true;
            return Hands::SeesBadge("Book/rail/tabMonsters");
        });
    if (Hands::SeesBadge("Book/rail/tabSets") && hands.Tap("Book/rail/tabSets"))
        hands.BrowseList("Book/sheet/sets/list", [&](const std::string& row) {
            raised |= hands.TapAndConfirm(row + "/raise");
            return Hands::SeesBadge("Book/rail/tabSets");
        });
    return raised;
}

bool Habits::ManageSkills(Hands& hands) {
    bool changed =
        hands.Tap("Skills/rail/tabActive") && ManageTeam(hands, {"Skills", 0, 3, ActiveSkillStrength});
    if (hands.Tap("Skills/rail/tabPassive"))
        changed |= ManageTeam(hands, {"Skills", 4, 5, PassiveSkillStrength});
    hands.ReturnToGame();
    if (!Hands::Sees("skillBar/automatic/on")) hands.Tap("skillBar/automatic");
    return changed;
}

bool Habits::ManagePets(Hands& hands) {
    return hands.Tap("Pets/rail/tabPets") && ManageTeam(hands, {"Pets", 0, 2, PetStrength});
}
