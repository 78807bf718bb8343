#include "assets/looks/dresser.h"

#include <fmt/format.h>

#include "engine/skeleton/skeleton_view.h"
#include "store/families/costumes.h"

namespace {

using Outfits = CountedLoads<SkeletonRef>;
using Pieces = CountedLoads<SpriteRef>;

void AskPicture(const char* atlasName, std::string name, Pieces::Done done) {
    Pictures::AskAtlas(atlasName, [name = std::move(name), done = std::move(done)](const AtlasRef& atlas) {
        done(atlas ? atlas->Get(name) : nullptr);
    });
}

Outfits outfits([](int id, Outfits::Done done) {
    const std::string path = DataHandler::costumes.cloth.Path(id);  // The letter "c" and the figure's number.
    SkeletonData::Ask("outfit/" + path.substr(path.empty() ? 0 : 1), std::move(done));
});
Pieces weapons([](int id, Pieces::Done done) {
    AskPicture("cosweapon", DataHandler::costumes.weapon.Path(id), std::move(done));
});
Pieces masks([](int id, Pieces::Done done) { AskPicture("masks", std::to_string(id), std::move(done)); });

}  // namespace

void Dresser::FollowPlayer() {
    playerLooks_ = Changes::Listen(Change::Looks, [this](int) { PutOn(HeroLooks::OfPlayer()); });
    PutOn(HeroLooks::OfPlayer());
}

void Dresser::Wear(const HeroLooks& looks) {
    playerLooks_.Stop();
    PutOn(looks);
}

bool Dresser::Loading() const {
    return outfit_.Loading() || weapon_.Loading() || mask_.Loading();
}

std::string Dresser::Describe() const {
    if (!looks_) return "undressed";
    const auto line = [](const char* piece, int id, const auto& hold, bool worn) {
        return fmt::format("{} {}: {}, loading {}, worn by {}", piece, id, worn ? "on" : "off",
                           hold.Loading(), hold.Wearers());
    };
    const auto fills = [this](std::string_view slot) {
        return figure_.Data() && figure_.SlotSprite(figure_.Data()->FindSlot(slot)) != nullptr;
    };
    return line("outfit", looks_->outfit, outfit_, figure_.Outfit() != nullptr) + "\n" +
           line("weapon", looks_->weapon, weapon_, fills("weapon")) + "\n" +
           line("mask", looks_->mask, mask_, fills("mask"));
}

void Dresser::PutOn(const HeroLooks& looks) {
    const std::optional<HeroLooks> before = std::exchange(looks_, looks);
    if (!before || before->outfit != looks.outfit)
        outfit_ = outfits.Load(looks.outfit, [this](const SkeletonRef& outfit) {
            if (outfit) figure_.SetOutfit(outfit);
        });
    if (!before || before->weapon != looks.weapon)
        weapon_ = weapons.Load(looks.weapon, [this](const SpriteRef& weapon) {
            if (weapon) Fill("weapon", weapon);
        });
    if (looks.mask <= 0) {
        mask_ = {};
        Fill("mask", nullptr);
    } else if (!before || before->mask != looks.mask) {
        mask_ = masks.Load(looks.mask, [this](const SpriteRef& mask) {
            if (mask) Fill("mask", mask);
        });
    }
}

void Dresser::Fill(std::string_view slot, const SpriteRef& picture) {
    if (figure_.Data()) figure_.SetSlotSprite(figure_.Data()->FindSlot(slot), picture);
}
