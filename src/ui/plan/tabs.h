#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/draw/sprite.h"
#include "engine/scene/object.h"

enum class eMoveType;

// A tab button. set.shows="sheet/gold, stage/multiplier" lists the objects that are visible only while this
// tab is selected, or another one that lists them too.
class TabButton : public Component {
public:
    void SetBadge(bool shown);
    // Locks the tab: a tap on it then shows `why`. An empty text unlocks it.
    void SetLock(std::string why);
    bool Locked() const { return !lockedBy_.empty(); }

    // What the file says of a tab on a screen's rail. Fields that it leaves empty fall back to the screen's.
    struct View {
        std::vector<std::string> amounts;  // set.amounts="gold, gems"
        std::string help;                  // set.help: the key of its text
        std::string backdrop;              // set.backdrop="lobby/arena": a picture in place of the field
        int code = 0;                      // set.code: for the back key
        std::vector<eMoveType> jumps;      // set.jump: the jumps that open this tab

        void Bind(Binder& bind);
    } view;

    void Bind(Binder& bind) override;

private:
    friend class Tabs;
    void SetChosen(bool chosen);

    SpriteRef plain_, chosen_;
    Object *badge_ = nullptr, *lock_ = nullptr;
    std::vector<Object*> pages_;
    std::string lockedBy_;
};

// A group of tab buttons, of which one is selected; the first one by default.
class Tabs : public Component {
public:
    std::function<void(int tab)> onChoose;   // called when the selection has changed
    std::function<bool(int tab)> mayChoose;  // called at a tap; false ignores it

    bool Choose(int tab);  // returns false if the tab doesn't exist or is locked
    int Chosen() const { return chosen_; }
    int Count() const { return int(buttons_.size()); }
    TabButton& At(int tab) const { return *buttons_.at(size_t(tab)); }

    void Bind(Binder& bind) override;
    void Created() override { Draw(); }

private:
    void Tapped(int tab);
    void Draw();

    std::vector<TabButton*> buttons_;
    int chosen_ = 0;
};
