#include "social/guild/emblem.h"

#include <fmt/format.h>

#include "data/records/guild.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Emblem)

namespace {

// A picture's name is one of these plus its number: the first symbol is "2001".
constexpr int Backgrounds = 1000, Symbols = 2000;
// Points. Wider emblems use larger pictures.
constexpr float LargestOfList = 110;

SpriteRef Part(int offset, int number, bool large = false) {
    if (number <= 0) return nullptr;
    return Pictures::Named(fmt::format("{}/{}", large ? "atlasGuildLarge" : "atlasGuild", offset + number));
}

template <class Guild>
RowFace RowOf(const Guild& guild) {
    return {.name = guild.name,
            .face = Emblem::Background(guild.color),
            .symbol = Emblem::Symbol(guild.icon),
            .level = guild.lv};
}

}  // namespace

void Emblem::Bind(Binder& bind) {
    bind.Part("background", background_);
    bind.Part("symbol", symbol_);
}

void Emblem::Show(int icon, int color) {
    object->SetActive(icon > 0 && color > 0);
    const bool large = object->LocalRect().width > LargestOfList;
    background_->SetSprite(Part(Backgrounds, color, large));
    symbol_->SetSprite(Part(Symbols, icon, large));
}

void Emblem::Show(const cGuild& guild) {
    Show(guild.icon, guild.color);
}

void Emblem::Show(const dGuildRank& guild) {
    Show(guild.icon, guild.color);
}

SpriteRef Emblem::Symbol(int icon) {
    return Part(Symbols, icon);
}

SpriteRef Emblem::Background(int color) {
    return Part(Backgrounds, color);
}

RowFace Emblem::FaceOf(const cGuild& guild) {
    return RowOf(guild);
}

RowFace Emblem::FaceOf(const dGuildRank& guild) {
    return RowOf(guild);
}
