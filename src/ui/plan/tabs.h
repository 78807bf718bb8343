#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/draw/sprite.h"
#include "engine/scene/object.h"

enum class eMoveType;

// One button of Tabs. What it names by set.shows="sheet/gold, stage/multiplier" is there only while it, or
// another tab that names it too, is chosen.
class TabButton : public Component {
public:
    void SetBadge(bool shown);
    // A locked tab stays touchable and tells why; an empty text opens it.
    void SetLock(std::string why);
    bool Locked() const { return !lockedBy_.empty(); }

    // What the file says of a tab on a screen's rail. Fields that it leaves empty fall back to the screen's.
    struct View {
        std::vector<std::string> amounts;  // set.amounts="gold, gems"
        std::string help;                  // set.help: the key of its text
        std::string backdrop;              // set.backdrop="lobby/arena": a picture in place of the field
        int code = 0;                      // set.code: for the back key
        std::vector<eMoveType> jumps;      // set.jump: those that lead to it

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

// Buttons of which one is chosen: a screen's rail, two views of a pane, ×1 ×10 ×100. The first is at first.
class Tabs : public Component {
public:
    std::function<void(int tab)> onChoose;   // another one was chosen
    std::function<bool(int tab)> mayChoose;  // asked at a tap

    bool Choose(int tab);  // false where there is none, or it is locked
    int Chosen() const { return chosen_; }
    int Count() const { return static_cast<int>(buttons_.size()); }
    TabButton& At(int tab) const { return *buttons_.at(static_cast<size_t>(tab)); }

    void Bind(Binder& bind) override;
    void Created() override { Draw(); }

private:
    void Tapped(int tab);
    void Draw();

    std::vector<TabButton*> buttons_;
    int chosen_ = 0;
};
