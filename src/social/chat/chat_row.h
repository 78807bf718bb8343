#pragma once

#include <functional>
#include <string>

#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class Image;
class Label;
struct nChatMessage;

// A message in the chat's list. If the player selects another player's message, he can block the author or
// report it.
class ChatRow : public Component {
public:
    std::function<void()> onChoose, onBlock, onReport;

    void Show(const nChatMessage& message, bool selected);

    void Bind(Binder& bind) override;

private:
    std::string LinkUnderFinger() const;

    Image *back_ = nullptr, *face_ = nullptr;
    Label *author_ = nullptr, *message_ = nullptr;
    Object *select_ = nullptr, *actions_ = nullptr;
    float width_ = 0;  // The width of the message without buttons.
    SpriteRef plain_, own_;
};
