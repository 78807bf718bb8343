#pragma once

#include <optional>
#include <string>

#include "assets/looks/hero_looks.h"
#include "assets/looks/shared_loader.h"
#include "engine/skeleton/skeleton_data.h"
#include "store/changes.h"

class SkeletonView;

// Dresses a hero's figure, on the field or on a screen. The figure keeps a piece until another one is
// loaded, so a piece that can't be loaded changes nothing. Only the mask can be taken off.
class Dresser {
public:
    // The figure must have the skeleton "hero" and live longer than the dresser.
    explicit Dresser(SkeletonView& figure) : figure_(figure) {}
    Dresser(const Dresser&) = delete;
    Dresser& operator=(const Dresser&) = delete;

    void FollowPlayer();                // Wears the player's looks, and follows their changes.
    void Wear(const HeroLooks& looks);  // Stops following the player.

    std::string Describe() const;  // For developers: one line each for outfit, weapon and mask.

private:
    void ApplyLooks(const HeroLooks& looks);
    void SetSlotPicture(std::string_view slot, const SpriteRef& picture);

    SkeletonView& figure_;
    std::optional<HeroLooks> looks_;  // The looks may still be loading.
    SharedLoader<SkeletonRef>::Guard outfit_;
    SharedLoader<SpriteRef>::Guard weapon_, mask_;
    ListenerGuard playerLooks_;
};
