/*
 * Loads the outfit, weapon and mask of a hero and puts each on the figure when it arrives. The
 * looks come from the player or from a caller, and both end in ApplyLooks, which loads only what
 * has changed. The loaders are shared by all dressers, and the guards kept in each dresser hold
 * its pieces and cancel callbacks that are no longer wanted.
 */
#include "assets/looks/dresser.h"

#include <fmt/format.h>

#include "engine/skeleton/skeleton_view.h"
#include "store/families/wardrobe.h"

namespace {

using Outfits = SharedLoader<SkeletonRef>;
using Pieces = SharedLoader<SpriteRef>;

void LoadPicture(const char* atlasName, std::string name, Pieces::Callback done) {
    Pictures::LoadAtlasAsync(atlasName,
                             [name = std::move(name), done = std::move(done)](const AtlasRef& atlas) {
                                 // `done` must be called even without an atlas, or the entry in
                                 // the loader would stay in the loading state forever.
                                 done(atlas ? atlas->Get(name) : nullptr);
                             });
}

Outfits outfits([](int id, Outfits::Callback done) {
    // The path is the letter "c" and the figure's number.
    const std::string path = DataHandler::wardrobe.outfits.Path(id);
    // The path "c12" becomes "outfit/12". An empty path is left whole, because substr(1) would
    // throw on it.
    SkeletonData::LoadAsync("outfit/" + path.substr(path.empty() ? 0 : 1), std::move(done));
});
Pieces weapons([](int id, Pieces::Callback done) {
    LoadPicture("cosweapon", DataHandler::wardrobe.weaponSkins.Path(id), std::move(done));
});
Pieces masks([](int id, Pieces::Callback done) {
    LoadPicture("masks", std::to_string(id), std::move(done));
});

}  // namespace

void Dresser::FollowPlayer() {
    playerLooks_ = Changes::Listen(Change::Looks, [this](int) { ApplyLooks(HeroLooks::OfPlayer()); });
    // The listener only reports later changes, so the present looks are applied here.
    ApplyLooks(HeroLooks::OfPlayer());
}

void Dresser::Wear(const HeroLooks& looks) {
    // Otherwise the next change of the player's looks would replace these.
    playerLooks_.Stop();
    ApplyLooks(looks);
}

std::string Dresser::Describe() const {
    if (!looks_) return "undressed";
    const auto line = [](const char* piece, int id, const auto& guard, bool worn) {
        return fmt::format("{} {}: {}, loading {}, worn by {}", piece, id, worn ? "on" : "off",
                           guard.IsLoading(), guard.UserCount());
    };
    const auto hasPicture = [this](std::string_view slot) {
        return figure_.Data() && figure_.SlotSprite(figure_.Data()->FindSlot(slot)) != nullptr;
    };
    return line("outfit", looks_->outfit, outfit_, figure_.Outfit() != nullptr) + "\n" +
           line("weapon", looks_->weapon, weapon_, hasPicture("weapon")) + "\n" +
           line("mask", looks_->mask, mask_, hasPicture("mask"));
}

void Dresser::ApplyLooks(const HeroLooks& looks) {
    // The old looks are kept for comparison; on the first call there are none, so outfit and
    // weapon are loaded in any case.
    const std::optional<HeroLooks> before = std::exchange(looks_, looks);
    if (!before || before->outfit != looks.outfit)
        outfit_ = outfits.Load(looks.outfit, [this](const SkeletonRef& outfit) {
            if (outfit) figure_.SetOutfit(outfit);
        });
    if (!before || before->weapon != looks.weapon)
        weapon_ = weapons.Load(looks.weapon, [this](const SpriteRef& weapon) {
            if (weapon) SetSlotPicture("weapon", weapon);
        });
    if (looks.mask <= 0) {
        // The guard goes first, so that a mask still loading can't appear on the bare face.
        mask_ = {};
        SetSlotPicture("mask", nullptr);
    } else if (!before || before->mask != looks.mask) {
        mask_ = masks.Load(looks.mask, [this](const SpriteRef& mask) {
            if (mask) SetSlotPicture("mask", mask);
        });
    }
}

void Dresser::SetSlotPicture(std::string_view slot, const SpriteRef& picture) {
    if (figure_.Data()) figure_.SetSlotSprite(figure_.Data()->FindSlot(slot), picture);
}
