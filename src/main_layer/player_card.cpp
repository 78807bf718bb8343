/*
 * Fills four parts with the player's name, title, icon and level. This happens at the start, at
 * each level-up, and whenever other code calls the static Refresh, which finds the card through
 * Current().
 */
#include "main_layer/player_card.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/player.h"

REGISTER_COMPONENT(PlayerCard)

void PlayerCard::Bind(Binder& bind) {
    bind.Part("name", name_);
    bind.Part("title", title_);
    bind.Part("level", level_);
    bind.Part("icon", icon_);
}

void PlayerCard::Started() {
    Refresh();
    levelUps_ = Changes::Listen(Change::LevelUp, [this](int) {
        Refresh();
        // Ends the pop of the previous level-up, so that two tweens don't compete for the label's
        // scale.
        Tween::KillAll(level_->object);
        Tween::Scale(level_->object, {1, 1}, 0.4f).From(1.6f).OnRealTime();
    });
}

void PlayerCard::Refresh() {
    PlayerCard* card = Current();
    if (!card) return;
    const cPlayData& player = *DataHandler::PlayData;
    card->name_->SetText(player.playerName);
    // A negative number means that no title is set. Title 3 gives the key "profile_title_name3".
    card->title_->SetKey(player.playerTitle < 0 ? "profile_empty_title"
                                                : "profile_title_name" + std::to_string(player.playerTitle));
    card->icon_->SetSprite(Assets::GetPlayerIcon(player.playerIcon));
    card->level_->SetText(FormatString::TextLevel(player.playerLv));
}
