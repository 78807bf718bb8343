/*
 * Writes the player's name, title, icon and level into the card. Name and level are read from the
 * player data at each call, while title and icon come as ids from the caller. Only the level
 * updates itself, through the listener set in Created.
 */
#include "ui/main/player_card.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "data/store/player.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(PlayerCard)

void PlayerCard::Bind(Binder& bind) {
    bind.Part("txtMainName", txtMainName);
    bind.Part("txtMainTitle", txtMainTitle);
    bind.Part("txtMainLv", txtMainLv);
    bind.Part("imgMainIcon", imgMainIcon);
}

void PlayerCard::Created() {
    levelUp_ = Changes::Listen(Change::LevelUp, [this](int) {
        SetLevel();
        // Ends the animation of a previous level-up, so that two don't scale the label at once.
        Tween::KillAll(txtMainLv->object);
        Tween::Scale(txtMainLv->object, {1, 1}, 0.4f).From(1.6f).OnRealTime();
    });
}

void PlayerCard::SetName() {
    txtMainName->SetText(DataHandler::PlayData->playerName);
}

void PlayerCard::SetTitle(int id) {
    // A negative id means no title; 3 gives the key "profile_title_name3".
    txtMainTitle->SetKey(id < 0 ? "profile_empty_title" : "profile_title_name" + std::to_string(id));
}

void PlayerCard::SetIcon(int id) {
    imgMainIcon->SetSprite(Assets::GetPlayerIcon(id));
}

void PlayerCard::SetLevel() {
    txtMainLv->SetText(FormatString::TextLevel(DataHandler::PlayData->playerLv));
}
