/*
 * Copies the player's name, title, icon and level from PlayData into the plate's parts. The static
 * Refresh does all of it, at the start and at each level-up.
 */
#include "main_layer/player_plate.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/player.h"

REGISTER_COMPONENT(PlayerPlate)

void PlayerPlate::Bind(Binder& bind) {
    bind.Part("name", name_);
    bind.Part("title", title_);
    bind.Part("level", level_);
    bind.Part("icon", icon_);
}

void PlayerPlate::Started() {
    Refresh();
    // The callback needs no pointer to this plate, because Refresh looks up the current one.
    levelUpListener_ = Changes::Listen(Change::LevelUp, [](int) { Refresh(); });
}

void PlayerPlate::Refresh() {
    PlayerPlate* plate = Current();
    // Callers needn't check whether a plate exists.
    if (!plate) return;
    const cPlayData& player = *DataHandler::PlayData;
    plate->name_->SetText(player.playerName);
    // Any number below 0 selects the text for an empty title, while 0 gives "profile_title_name0".
    plate->title_->SetKey(player.playerTitle < 0 ? "profile_empty_title"
                                                 : "profile_title_name" + std::to_string(player.playerTitle));
    plate->icon_->SetSprite(Assets::GetPlayerIcon(player.playerIcon));
    plate->level_->SetText(FormatString::TextLevel(player.playerLv));
}
