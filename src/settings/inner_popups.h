#pragma once

#include <array>

class Binder;
class Object;

// The popups inside the settings, of which one is open at most.
class InnerPopups {
public:
    enum Popup { HelpDesk, Languages, NewName, Count };

    void Bind(Binder& bind);
    void Open(Popup popup);
    void Close();
    void Hide();       // without a sound, as the screen closes
    int Code() const;  // the back key's, of the open one; else 0

private:
    std::array<Object*, Popup::Count> popups_{};
};
