#pragma once

#include <functional>
#include <string>

#include "data/records/guild.h"
#include "engine/scene/component.h"

class Image;
class Label;
class Shelf;
class Tabs;
class TextField;

// The form in which a guild gets its emblem, its notice and its way of joining, and a new one its name.
class EmblemForm : public Component {
public:
    std::function<void()> onChange;  // called after each choice and each letter

    void Begin();                     // for a guild that is to be founded
    void Begin(const cGuild& guild);  // for one that there is; it keeps its name

    cGuild Filled() const;         // that guild with what the player has chosen and written
    std::string Obstacle() const;  // what is wrong with its texts, for a toast; empty if nothing is

    void Bind(Binder& bind) override;

private:
    void Fill(const cGuild& guild, bool named);
    void ShowParts();
    void Changed();
    int& Part() { return background_ ? guild_.color : guild_.icon; }

    cGuild guild_;
    bool background_ = false;  // the shelf shows the backgrounds, not the symbols
    Tabs *kinds_ = nullptr, *joining_ = nullptr;
    Shelf* parts_ = nullptr;
    TextField *name_ = nullptr, *notice_ = nullptr;
    Image* nameBack_ = nullptr;
    Label* nameLength_ = nullptr;
};
