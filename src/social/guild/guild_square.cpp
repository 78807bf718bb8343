#include "social/guild/guild_square.h"

#include "engine/ui/binder.h"

void GuildSquare::Bind(Binder&) {}

void GuildSquare::Enter(eMoveType) {}

void GuildSquare::Draw() {}

bool GuildSquare::Badge() const {
    return false;
}
