#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/draw/sprite.h"
#include "engine/scene/object.h"

enum class eMoveType;

// A tab button. The objects in set.shows="sheet/gold, stage/multiplier" are visible only while a tab is
// selected that lists them.
class TabButton : public Component {
public:
    void SetBadge(bool shown);
    // Locks the tab. A tap on it then shows the reason. An empty text unlocks it.
    void SetLockReason(std::string reason);
    bool IsLocked() const { return !lockReason_.empty(); }

    // What the screen file sets for a tab on a screen's rail. Empty fields use the screen's own settings.
    struct Settings {
        std::vector<std::string> amounts;  // set.amounts="gold, gems"
        std::string help;                  // set.help: the text's key.
        std::string backdrop;              // set.backdrop="lobby/arena": a picture that covers the field.
        int code = 0;                      // set.code: the code of this view.
        std::vector<eMoveType> jumps;      // set.jump: the jumps that open this tab.

        void Bind(Binder& bind);
    } settings;

    void Bind(Binder& bind) override;

private:
    friend class Tabs;
    void SetSelected(bool selected);

    SpriteRef normalSprite_, selectedSprite_;
    Object *badge_ = nullptr, *lockIcon_ = nullptr;
    std::vector<Object*> pages_;
    std::string lockReason_;
};

// A group of tab buttons. One of them is always selected, at first the first one.
class Tabs : public Component {
public:
    std::function<void(int tab)> onSelect;   // Called when the selection has changed.
    std::function<bool(int tab)> canSelect;  // Called at a tap. If it returns false, the tap is ignored.

    bool Select(int tab);  // Returns false if the tab doesn't exist, or is locked, which a message explains.
    int Selected() const { return selected_; }
    int Count() const { return int(buttons_.size()); }
    TabButton& At(int tab) const { return *buttons_.at(size_t(tab)); }

    void Bind(Binder& bind) override;
    void Created() override { Draw(); }

private:
    void OnTap(int tab);
    void Draw();

    std::vector<TabButton*> buttons_;
    int selected_ = 0;
};
