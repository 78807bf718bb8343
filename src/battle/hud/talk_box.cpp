#include "battle/hud/talk_box.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TalkBox)

namespace {

constexpr float Narrowest = 60, Widest = 210;
constexpr float Tail = 0.16f;  // The tail's position, as a fraction of the bubble's width.

}  // namespace

void TalkBox::Bind(Binder& bind) {
    bind.Part("", picture_);
    bind.Part("text", text_);
}

void TalkBox::Write(std::string text) {
    // Short texts have small bubbles.
    text_->object->SetSize({Widest, 0});
    text_->SetText(std::move(text));
    text_->object->SetSize({std::clamp(std::ceil(text_->TextSize().x), Narrowest, Widest), 0});
    text_->Grow();
}

void TalkBox::Say(std::string text, float seconds) {
    Write(std::move(text));
    ShowFor(seconds);
}

void TalkBox::Lean(bool left) {
    picture_->flipX = left;
    object->Rectangle().pivot.x = left ? 1 - Tail : Tail;
    object->Placed();
}
