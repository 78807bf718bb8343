/*
 * Connects nine sliders, three for each colored part, with the look of the avatar's figure. Each
 * "Follow" event passes a part's index to ShowSliderColor, which updates that part's numbers and
 * its color on the figure. The colors in `appliedColor` start as InitialColors, change only in
 * Apply, and are what Reset puts back into the sliders. Since TabEntered calls Reset, the tab
 * opens with the applied colors.
 */
#include "devtools/colors_screen.h"

#include "assets/looks/avatar.h"
#include "assets/looks/hero_colors.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(ColorsScreen)

namespace {

constexpr const char* PartNames[] = {"plume", "scarf", "eyes"};
constexpr const char* ChannelNames[] = {"red", "green", "blue"};
// Ordered like PartNames and HeroPart, because Bind and ShowSliderColor use one index for all of
// them.
constexpr Color InitialColors[] = {Color::Bytes(165, 150, 215), Color::Bytes(255, 124, 192),
                                   Color::Bytes(255, 131, 206)};

// Rounds up, but ignores the float's rounding error.
int ToByte(float value) {
    // Without the subtraction, a product like 124.00001 would become 125. At 0 the result is still
    // 0, since rounding -0.001 up gives zero.
    return int(std::ceil(value * 255 - 0.001f));
}

}  // namespace

void ColorsScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    for (size_t part = 0; part < parts_.size(); ++part) {
        parts_[part].appliedColor = InitialColors[part];
        for (size_t channel = 0; channel < std::size(ChannelNames); ++channel) {
            // Part 1 with channel 2, for example, gives "sheet/scarf/blue", under which the slider
            // and its number are found.
            const std::string path = std::string("sheet/") + PartNames[part] + "/" + ChannelNames[channel];
            bind.Part(path + "/slider", parts_[part].sliders[channel]);
            bind.Part(path + "/value", parts_[part].values[channel]);
        }
    }
    bind.On("Follow", this, &ColorsScreen::ShowSliderColor);
    bind.On("Apply", this, &ColorsScreen::Apply);
    bind.On("Reset", this, &ColorsScreen::Reset);
}

void ColorsScreen::TabEntered() {
    Reset();
}

Color ColorsScreen::SelectedColor(const ColoredPart& part) const {
    return {part.sliders[0]->Value(), part.sliders[1]->Value(), part.sliders[2]->Value()};
}

void ColorsScreen::ShowSliderColor(int part) {
    const ColoredPart& moved = parts_.at(size_t(part));
    for (size_t channel = 0; channel < moved.sliders.size(); ++channel)
        moved.values[channel]->SetText(std::to_string(ToByte(moved.sliders[channel]->Value())));
    SetHeroColor(avatar->Figure(), static_cast<HeroPart>(part), SelectedColor(moved));
}

void ColorsScreen::Apply() {
    // The figure needs no update here, as ShowSliderColor has already colored it.
    for (ColoredPart& part : parts_) part.appliedColor = SelectedColor(part);
}

void ColorsScreen::Reset() {
    for (size_t part = 0; part < parts_.size(); ++part) {
        const Color& applied = parts_[part].appliedColor;
        const float channels[] = {applied.r, applied.g, applied.b};
        for (size_t channel = 0; channel < std::size(channels); ++channel)
            parts_[part].sliders[channel]->Set(channels[channel], false);
        // Brings the numbers and the figure in line with the sliders. Inside the channel loop it
        // would mix new channels with old ones.
        ShowSliderColor(int(part));
    }
}
