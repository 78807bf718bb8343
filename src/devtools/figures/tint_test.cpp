/*
 * Tries out slot colors and outfits on two skeleton figures at once, one in the world and one
 * inside an avatar. The scene file supplies a color list for each hero part and an outfit list for
 * each figure. Started paints all slots gray and puts on the first outfits; after that each "Tint"
 * or "ChangeOutfit" event moves the matching lists one step on.
 */
#include "assets/looks/avatar.h"
#include "assets/looks/hero_colors.h"
#include "engine/skeleton/skeleton_model.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

namespace {

// Cycles through a list from the scene file.
template <class T>
struct Cycle {
    std::vector<T> items;
    size_t index = 0;
    const T& Current() const { return items.at(index); }
    // Steps first and then returns, wrapping at the end. The list needs at least one item, because
    // the index is taken modulo its size.
    const T& Next() { return items.at(index = (index + 1) % items.size()); }
};

// Changes colors and outfits of a figure in the world and of one on a screen. Both are gray at first, so that
// changed parts stand out.
class TintTest : public Component {
public:
    void Bind(Binder& bind) override {
        bind.Part("figure", figure_);
        bind.Part("panel/avatar", avatar_);
        bind.Value("plumes", colors_[0].items);
        bind.Value("scarves", colors_[1].items);
        bind.Value("eyes", colors_[2].items);
        bind.Value("figureOutfits", figureOutfits_.items);
        bind.Value("avatarOutfits", avatarOutfits_.items);
        bind.On("Tint", this, &TintTest::Tint);
        bind.On("ChangeOutfit", this, &TintTest::ChangeOutfit);
    }
    void Started() override {
        for (SkeletonView* figure : {figure_, &avatar_->Figure()})
            for (int slot = 0; slot < std::ssize(figure->Data()->Get().slots); ++slot)
                figure->SetSlotColor(slot, {0.5f, 0.5f, 0.5f, 1});
        Dress(figureOutfits_.Current(), avatarOutfits_.Current());
    }

private:
    void Tint(HeroPart part) {
        // Taken once, before the loop, so that both figures get the same color. Since the figures
        // start gray, a list of three colors appears in the order 1, 2, 0.
        const Color& color = colors_[size_t(part)].Next();
        for (SkeletonView* figure : {figure_, &avatar_->Figure()}) SetHeroColor(*figure, part, color);
    }
    // The two lists advance independently and may differ in length: with 2 and 3 outfits the same
    // pair returns after 6 changes.
    void ChangeOutfit() { Dress(figureOutfits_.Next(), avatarOutfits_.Next()); }
    void Dress(const std::string& figure, const std::string& avatar) {
        figure_->SetOutfit(SkeletonData::Load(figure));
        avatar_->Figure().SetOutfit(SkeletonData::Load(avatar));
    }

    SkeletonView* figure_ = nullptr;
    Avatar* avatar_ = nullptr;
    Cycle<Color> colors_[3];  // Indexed by HeroPart.
    Cycle<std::string> figureOutfits_, avatarOutfits_;
};

REGISTER_COMPONENT(TintTest)

}  // namespace
