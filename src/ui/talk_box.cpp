/*
 * Puts a text into the box and shows it for some seconds. The variant with a place moves the
 * object before it does so.
 */
#include "ui/talk_box.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TalkBox)

void TalkBox::Bind(Binder& bind) {
    bind.Part("txtTalk", txtTalk);
}

void TalkBox::ShowTalkBox(std::string text, float seconds) {
    txtTalk->SetText(std::move(text));
    ShowFor(seconds);
}

void TalkBox::ShowTalkBox(Vec2 place, std::string text, float seconds) {
    object->SetAnchored(place);
    ShowTalkBox(std::move(text), seconds);
}
