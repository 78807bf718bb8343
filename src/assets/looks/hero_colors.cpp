/*
 * Colors one part of a hero by tinting each skeleton slot that belongs to it.
 */
#include "assets/looks/hero_colors.h"

#include <string_view>
#include <vector>

#include "engine/skeleton/skeleton_view.h"

void SetHeroColor(SkeletonView& hero, HeroPart part, const Color& color) {
    // Indexed by HeroPart, so the rows must keep the order of that enum.
    static const std::vector<std::string_view> slots[] = {
        {"plume"}, {"scarf", "scarfTail", "scarfEnd"}, {"eyes"}};
    if (!hero.Data()) return;
    for (const std::string_view slot : slots[size_t(part)])
        hero.SetSlotColor(hero.Data()->FindSlot(slot), color);
}
