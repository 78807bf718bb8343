#pragma once

#include <optional>
#include <string>

#include "assets/looks/counted_loads.h"
#include "assets/looks/hero_looks.h"
#include "engine/skeleton/skeleton_data.h"
#include "store/changes.h"

class SkeletonView;

// Dresses one hero figure, on the field or on a screen. The figure keeps each piece until the next has
// arrived, and for good when that one can't be loaded; nobody has to wait for it.
class Dresser {
public:
    explicit Dresser(SkeletonView& figure)
        : figure_(figure) {}  // which shows "hero" and outlives the dresser
    Dresser(const Dresser&) = delete;
    Dresser& operator=(const Dresser&) = delete;

    void FollowPlayer();                // the player's looks, now and whenever they change
    void Wear(const HeroLooks& looks);  // these, whatever the player does

    bool Loading() const;
    std::string Describe() const;  // for developers: a line each for outfit, weapon and mask

private:
    void PutOn(const HeroLooks& looks);
    void Fill(std::string_view slot, const SpriteRef& picture);

    SkeletonView& figure_;
    std::optional<HeroLooks> looks_;  // worn or on their way
    CountedLoads<SkeletonRef>::Guard outfit_;
    CountedLoads<SpriteRef>::Guard weapon_, mask_;
    ListenerGuard playerLooks_;
};
