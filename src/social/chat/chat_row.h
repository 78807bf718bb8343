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
    std::function<void()> onSelect, onBlock, onReport;

    void Show(const nChatMessage& message, bool selected);

    void Bind(Binder& bind) override;

private:
    std::string LinkUnderFinger() const;

    Image *background_ = nullptr, *face_ = nullptr;
    Label *author_ = nullptr, *message_ = nullptr;
    Object *selectionFrame_ = nullptr, *actions_ = nullptr;
    float messageWidth_ = 0;  // The width of the message while no buttons are beside it.
    SpriteRef othersBackground_, ownBackground_;
};
