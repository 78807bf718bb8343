/*
 * Turns the two numbers of a guild's emblem into sprites, for the component's own images or for a
 * PlayerSummary. Both uses end in FindPicture, which picks the atlas and adds the offset. Only the
 * component's Show can ask for large pictures, while the static functions take small ones.
 */
#include "social/guild/emblem.h"

#include <fmt/format.h>

#include "data/records/guild.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Emblem)

namespace {

// A picture's name is one of these plus its number: the first symbol is "2001".
constexpr int BackgroundOffset = 1000, SymbolOffset = 2000;
// Points. Wider emblems use larger pictures.
constexpr float MaxSmallWidth = 110;

SpriteRef FindPicture(int offset, int number, bool large = false) {
    // Background 3 is "atlasGuild/1003" and symbol 3 is "atlasGuild/2003". Numbers below 1 name no
    // picture.
    if (number <= 0) return nullptr;
    return Pictures::FindSprite(
        fmt::format("{}/{}", large ? "atlasGuildLarge" : "atlasGuild", offset + number));
}

// A template, because both guild records have these field names but are separate types.
template <class Guild>
PlayerSummary MakeSummary(const Guild& guild) {
    return {.name = guild.name,
            .icon = Emblem::Background(guild.color),
            .symbol = Emblem::Symbol(guild.icon),
            .level = guild.lv};
}

}  // namespace

void Emblem::Bind(Binder& bind) {
    bind.Part("background", background_);
    bind.Part("symbol", symbol_);
}

void Emblem::Show(int icon, int color) {
    // One missing number hides both pictures.
    object->SetActive(icon > 0 && color > 0);
    const bool large = object->LocalRect().width > MaxSmallWidth;
    background_->SetSprite(FindPicture(BackgroundOffset, color, large));
    symbol_->SetSprite(FindPicture(SymbolOffset, icon, large));
}

void Emblem::Show(const cGuild& guild) {
    Show(guild.icon, guild.color);
}

void Emblem::Show(const dGuildRank& guild) {
    Show(guild.icon, guild.color);
}

SpriteRef Emblem::Symbol(int icon) {
    return FindPicture(SymbolOffset, icon);
}

SpriteRef Emblem::Background(int color) {
    return FindPicture(BackgroundOffset, color);
}

PlayerSummary Emblem::SummaryOf(const cGuild& guild) {
    return MakeSummary(guild);
}

PlayerSummary Emblem::SummaryOf(const dGuildRank& guild) {
    return MakeSummary(guild);
}
