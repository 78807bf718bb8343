#pragma once

#include <string>

#include "data/records/shapes.h"
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class Image;
class Label;
class Object;

// What a row tells of its player, or of its guild, which has an emblem.
struct RowFace {
    std::string code;  // a player's, by which others ask about him
    std::string name;
    SpriteRef face, symbol;  // a guild's symbol lies on its emblem's background
    int level = 0;
    eAuthentication role = eAuthentication::Normal;

    static RowFace Of(std::string code, std::string name, int icon, int level,
                      eAuthentication role = eAuthentication::Normal);
};

// Face, role, name and level, with a free right end: of members, applicants and blocked players. On a Shelf
// it can be chosen.
class PlayerRow : public Component {
public:
    void Show(const RowFace& who, std::string note = {});  // the note stands behind the level
    void SetState(std::string text, Color ink);            // at the right end: "Online"

    void Bind(Binder& bind) override;

private:
    Image *face_ = nullptr, *symbol_ = nullptr, *role_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *note_ = nullptr, *state_ = nullptr;
    Object* select_ = nullptr;
    float nameStart_ = 0;  // without a role before it
    Vec2 nameSize_;
};
