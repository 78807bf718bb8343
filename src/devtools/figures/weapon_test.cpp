#include "assets/looks/avatar.h"
#include "engine/base/log.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

namespace {

// Shows a picture as the weapon of a figure in the world, and a frame later also on a screen's figure.
class WeaponTest : public Component {
public:
    void Bind(Binder& bind) override {
        bind.Part("figure", figure_);
        bind.Part("panel/avatar", avatar_);
        bind.Value("slot", slot_);
        bind.Value("weapon", weapon_);
        bind.Value("onFigure", onFigure_);
        bind.Value("onAvatar", onAvatar_);
    }
    void Started() override { ChangeWeapon(); }

private:
    Routine ChangeWeapon() {
        constexpr double delay = 3;  // Shows the old weapon first.
        co_await NextFrame();
        co_await Seconds(delay);
        if (onFigure_) SetWeapon(*figure_);
        co_await NextFrame();
        if (onAvatar_) SetWeapon(avatar_->Figure());
    }
    void SetWeapon(SkeletonView& figure) const {
        const int slot = figure.Data() ? figure.Data()->FindSlot(slot_) : -1;
        if (slot < 0) return Log::Error("{}: the figure has no slot \"{}\"", object->Path(), slot_);
        figure.SetSlotSprite(slot, weapon_);
    }

    SkeletonView* figure_ = nullptr;
    Avatar* avatar_ = nullptr;
    std::string slot_ = "weapon";
    SpriteRef weapon_;
    bool onFigure_ = true, onAvatar_ = true;
};

REGISTER_COMPONENT(WeaponTest)

}  // namespace
