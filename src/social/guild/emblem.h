#pragma once

#include "engine/draw/sprite.h"
#include "engine/scene/component.h"
#include "ui/plan/player_row.h"

class Image;
struct cGuild;
struct dGuildRank;

// A guild's emblem: a symbol on a background, with the size of its object. A guild stores the number of the
// symbol as `icon` and the number of the background as `color`. Both count from 1.
class Emblem : public Component {
public:
    void Show(int icon, int color);  // Hides the emblem if a number is 0.
    void Show(const cGuild& guild);
    void Show(const dGuildRank& guild);

    static SpriteRef Symbol(int icon);
    static SpriteRef Background(int color);
    static PlayerSummary SummaryOf(const cGuild& guild);  // Returns the values for a PlayerRow.
    static PlayerSummary SummaryOf(const dGuildRank& guild);

    void Bind(Binder& bind) override;

private:
    Image *background_ = nullptr, *symbol_ = nullptr;
};
