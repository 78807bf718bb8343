/*
 * Three sliders each for plume, scarf and eyes recolor the avatar's figure while they are moved.
 * Follow reads one part's sliders, writes their byte values beside them and colors the figure.
 * Apply leaves the figure alone and only stores the slider colors in `applied`, which Reset loads
 * back into the sliders. Entering the tab also resets, so choices that weren't applied are
 * dropped.
 */
#include "devtools/color_screen.h"

#include "assets/looks/avatar.h"
#include "assets/looks/hero_colors.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(ColorScreen)

namespace {

// The index in this list is also cast to HeroPart and selects the start color, so all three orders
// must agree.
constexpr const char* Names[] = {"plume", "scarf", "eyes"};
constexpr const char* Channels[] = {"red", "green", "blue"};
constexpr Color Start[] = {Color::Bytes(165, 150, 215), Color::Bytes(255, 124, 192),
                           Color::Bytes(255, 131, 206)};

// Rounds up, but ignores errors of the last bit.
int Byte(float value) {
    // A channel of 0.5 gives 127.5 and so 128. If 165 / 255 comes back as 165.00001, the
    // subtraction keeps it at 165 instead of 166.
    return int(std::ceil(value * 255 - 0.001f));
}

}  // namespace

void ColorScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    for (size_t part = 0; part < parts_.size(); ++part) {
        parts_[part].applied = Start[part];
        for (size_t channel = 0; channel < std::size(Channels); ++channel) {
            const std::string path = std::string("sheet/") + Names[part] + "/" + Channels[channel];
            bind.Part(path + "/slider", parts_[part].sliders[channel]);
            bind.Part(path + "/value", parts_[part].values[channel]);
        }
    }
    bind.On("Follow", this, &ColorScreen::Follow);
    bind.On("Apply", this, &ColorScreen::Apply);
    bind.On("Reset", this, &ColorScreen::Reset);
}

void ColorScreen::TabEntered() {
    Reset();
}

Color ColorScreen::Chosen(const Part& part) const {
    return {part.sliders[0]->Value(), part.sliders[1]->Value(), part.sliders[2]->Value()};
}

void ColorScreen::Follow(int part) {
    // `at` throws for an index outside 0 to 2, before it is cast to HeroPart.
    const Part& moved = parts_.at(size_t(part));
    for (size_t channel = 0; channel < moved.sliders.size(); ++channel)
        moved.values[channel]->SetText(std::to_string(Byte(moved.sliders[channel]->Value())));
    SetHeroColor(avatar->Figure(), static_cast<HeroPart>(part), Chosen(moved));
}

void ColorScreen::Apply() {
    for (Part& part : parts_) part.applied = Chosen(part);
}

void ColorScreen::Reset() {
    for (size_t part = 0; part < parts_.size(); ++part) {
        const Color& applied = parts_[part].applied;
        const float channels[] = {applied.r, applied.g, applied.b};
        for (size_t channel = 0; channel < std::size(channels); ++channel)
            parts_[part].sliders[channel]->Set(channels[channel], false);
        // Must wait until all three sliders are set, because Follow mixes the color from all of
        // them.
        Follow(int(part));
    }
}
