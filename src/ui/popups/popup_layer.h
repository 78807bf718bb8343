#pragma once

#include <typeinfo>
#include <vector>

#include "ui/popups/game_popup.h"

// The canvas of a scene's popups and toasts. It is drawn while one of them is open. Popups that come later in
// its file lie on top.
class PopupLayer : public Component {
public:
    void Bind(Binder& bind) override;
    void Created() override;

    // Returns the current scene's popups of exactly this class, from the lowest up.
    template <class T>
    static std::vector<T*> AllOf() {
        std::vector<T*> found;
        for (GamePopup* popup : All())
            if (typeid(*popup) == typeid(T)) found.push_back(static_cast<T*>(popup));
        return found;
    }
    template <class T>
    static T* Find() {
        const std::vector<T*> all = AllOf<T>();
        return all.empty() ? nullptr : all.front();
    }
    template <class T>
    static T* FindClosed() {
        for (T* popup : AllOf<T>())
            if (!popup->IsOpen()) return popup;
        return nullptr;
    }
    static std::vector<GamePopup*> OpenPopups();  // The open popups that have a code, from the lowest up.

    // Closes all popups without running an action of their buttons. Used before a message that ends the game.
    static void CloseAll();
    static void SetVisible(bool visible);  // Hidden popups stay open, unless OnPopupsHidden closes them.

private:
    friend class GamePopup;
    static std::vector<GamePopup*> All();
    void Opened(const GamePopup& popup);
    void Closed(const GamePopup& popup);
    void Refresh();

    std::vector<GamePopup*> popups_;
    std::vector<const GamePopup*> openPopups_;  // Includes popups without a code, such as toasts.
    bool visible_ = true;
};
