#include "battle/hud/talk_box.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TalkBox)

namespace {

constexpr float MinWidth = 60, MaxWidth = 210;
// The distance from the tail to the nearer side of the bubble, as a fraction of the bubble's width.
constexpr float TailPosition = 0.16f;

}  // namespace

void TalkBox::Bind(Binder& bind) {
    bind.Part("", picture_);
    bind.Part("text", text_);
}

void TalkBox::Say(std::string text, float seconds) {
    // Short texts have small bubbles.
    text_->object->SetSize({MaxWidth, 0});
    text_->SetText(std::move(text));
    text_->object->SetSize({std::clamp(std::ceil(text_->TextSize().x), MinWidth, MaxWidth), 0});
    text_->FitHeight();
    ShowFor(seconds);
}

void TalkBox::SetSide(bool left) {
    picture_->flipX = left;
    Placement placement = object->GetPlacement();
    placement.pivot.x = left ? 1 - TailPosition : TailPosition;
    object->SetPlacement(placement);
}
