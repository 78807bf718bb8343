#include <algorithm>
#include <string>
#include <string_view>

#include "tools/drive/player/habits.h"
#include "tools/drive/player/hands.h"

// The habits that spend goods and watch advertisements: the shop, and boosts.

namespace {

struct Section {
    const char* tab;
    bool pays;  // Otherwise only what costs an advertisement is bought.
};
constexpr Section Sections[] = {{"tabGems", false},  {"tabItems", false},  {"tabMileage", true},
                                {"tabArcade", true}, {"tabLimited", true}, {"tabPacks", true}};

bool OpenSection(Hands& hands, const char* tab) {
    return hands.Tap(std::string("Shop/rail/") + tab);
}

// Buys tickets for the dungeons whose goods are always short.
bool BuyTickets(Hands& hands) {
    static constexpr std::string_view tickets[] = {"Gold Vault ticket", "Stone Quarry ticket",
                                                   "Pet Meadow ticket"};
    bool bought = false;
    hands.BrowseList("Shop/sheet/offers", [&](const std::string& offer) {
        if (std::ranges::count(tickets, Hands::TextAt(offer + "/nameText")) > 0)
            while (hands.Claim(offer + "/buy")) bought = true;
        return true;
    });
    return bought;
}

}  // namespace

bool Habits::Shop(Hands& hands) {
    bool bought = false;
    for (const auto& [tab, pays] : Sections)
        bought |= OpenSection(hands, tab) && hands.BuyAll("Shop/sheet/offers", pays);
    return (OpenSection(hands, "tabItems") && BuyTickets(hands)) || bought;
}

// Buys one outfit or weapon skin in a visit, because they are expensive.
bool Habits::BuyOutfits(Hands& hands) {
    bool bought = false;
    for (const char* tab : {"tabOutfits", "tabWeaponSkins"})
        if (!bought && OpenSection(hands, tab))
            hands.BrowseList("Shop/sheet/offers", [&](const std::string& offer) {
                return !(bought = hands.Claim(offer + "/buy"));
            });
    return bought;
}

bool Habits::RenewBoosts(Hands& hands) {
    bool boosted = false;
    for (const char* boost : {"boost0", "boost1", "boost2"}) {
        const std::string foot = std::string("AdBuffs/window/cards/") + boost + "/foot/";
        boosted |= hands.Tap(foot + "raise");
        boosted |= hands.Tap(foot + "watch");
    }
    return boosted;
}
