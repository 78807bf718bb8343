/*
 * Fits a speech bubble to its text and shows it for the given seconds; the second form places it
 * first.
 */
#include "ui/kit/talk_box.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TalkBox)

namespace {

constexpr float narrowest = 60, widest = 210;

}  // namespace

void TalkBox::Bind(Binder& bind) {
    bind.Part("txtTalk", txtTalk);
}

void TalkBox::ShowTalkBox(std::string text, float seconds) {
    // Short sentences have small bubbles.
    txtTalk->object->SetSize({widest, 0});
    txtTalk->SetText(std::move(text));
    // The text was laid out at the widest size before, so its own width can be measured: 34.2
    // gives 60, 120.3 gives 121.
    txtTalk->object->SetSize({std::clamp(std::ceil(txtTalk->TextSize().x), narrowest, widest), 0});
    txtTalk->Grow();
    ShowFor(seconds);
}

void TalkBox::ShowTalkBox(Vec2 place, std::string text, float seconds) {
    object->SetAnchored(place);
    ShowTalkBox(std::move(text), seconds);
}
