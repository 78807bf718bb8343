#pragma once

#include <string>

#include "data/records/common_records.h"
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class Image;
class Label;
class Object;

// What a row shows of its player. In lists of guilds it shows a guild, with its emblem as the icon.
struct PlayerSummary {
    std::string code;  // The code of a player, by which the server finds him. Guilds have none.
    std::string name;
    SpriteRef icon, symbol;  // A guild's symbol is drawn on its emblem. Players have none.
    int level = 0;
    eAuthentication role = eAuthentication::Normal;  // His role in his guild, shown as a picture.

    static PlayerSummary Of(std::string code, std::string name, int icon, int level,
                            eAuthentication role = eAuthentication::Normal);
};

// A row with a player's icon, role, name and level. Its right end is free for a state. It can be selected in
// a SelectableList.
class PlayerRow : public Component {
public:
    void Show(const PlayerSummary& player, std::string note = {});  // The note follows the level.
    void SetState(std::string text, Color color);  // Shows a text at the right end, such as "Online".

    void Bind(Binder& bind) override;

private:
    Image *icon_ = nullptr, *symbol_ = nullptr, *role_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *note_ = nullptr, *state_ = nullptr;
    Object* selectionFrame_ = nullptr;
    float nameXWithoutRole_ = 0;
    Vec2 nameSize_;
};
