#pragma once

#include <functional>
#include <string>

#include "data/records/guild.h"
#include "engine/scene/component.h"

class Image;
class Label;
class SelectableList;
class Tabs;
class TextField;

// The form for a guild's emblem, notice and join type, and for the name of a new guild.
class GuildForm : public Component {
public:
    std::function<void()> onChange;  // Called after each change, also of a single letter.

    void Begin();                     // Starts the form for a new guild.
    void Begin(const cGuild& guild);  // Starts it for an existing guild, whose name can't be changed.

    cGuild EnteredGuild() const;      // The guild with the values of the form.
    std::string TextProblem() const;  // An error message; empty if all texts are valid.

    void Bind(Binder& bind) override;

private:
    void Fill(const cGuild& guild, bool exists);
    void ShowParts();
    void NotifyChange();
    int& SelectedPart() { return showsBackgrounds_ ? guild_.color : guild_.icon; }

    cGuild guild_;
    bool showsBackgrounds_ = false;  // partList_ shows the emblem's backgrounds instead of its symbols.
    Tabs *partTabs_ = nullptr, *joinTypeTabs_ = nullptr;
    SelectableList* partList_ = nullptr;
    TextField *name_ = nullptr, *notice_ = nullptr;
    Image* nameBackground_ = nullptr;
    Label* nameLength_ = nullptr;
};
