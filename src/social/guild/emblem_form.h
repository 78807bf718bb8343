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

// The form for a guild's emblem, notice and way of joining, and for the name of a new guild.
class EmblemForm : public Component {
public:
    std::function<void()> onChange;  // Called after each change, also of a single letter.

    void Begin();                     // For a new guild.
    void Begin(const cGuild& guild);  // For an existing guild, whose name can't be changed.

    cGuild Filled() const;         // The guild with the values of the form.
    std::string Obstacle() const;  // An error message; empty if all texts are valid.

    void Bind(Binder& bind) override;

private:
    void Fill(const cGuild& guild, bool exists);
    void ShowParts();
    void Changed();
    int& Part() { return background_ ? guild_.color : guild_.icon; }

    cGuild guild_;
    bool background_ = false;  // The list shows backgrounds instead of symbols.
    Tabs *kinds_ = nullptr, *joining_ = nullptr;
    Shelf* parts_ = nullptr;
    TextField *name_ = nullptr, *notice_ = nullptr;
    Image* nameBack_ = nullptr;
    Label* nameLength_ = nullptr;
};
