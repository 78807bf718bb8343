#pragma once

#include "engine/draw/sprite.h"
#include "engine/scene/component.h"
#include "ui/plan/player_row.h"

class Image;
struct cGuild;
struct dGuildRank;

// A guild's emblem: a symbol on a background, as large as its object. Guilds keep the two as numbers from 1
// on, their `icon` and their `color`.
class Emblem : public Component {
public:
    void Show(int icon, int color);  // 0: none
    void Show(const cGuild& guild);
    void Show(const dGuildRank& guild);

    static SpriteRef Symbol(int icon);
    static SpriteRef Background(int color);
    static RowFace FaceOf(const cGuild& guild);  // for a PlayerRow
    static RowFace FaceOf(const dGuildRank& guild);

    void Bind(Binder& bind) override;

private:
    Image *background_ = nullptr, *symbol_ = nullptr;
};
