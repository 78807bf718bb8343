#pragma once

#include <array>

class Binder;
class Object;

// The popups inside the settings screen. At most one is open.
class InnerPopups {
public:
    enum Popup { HelpDesk, Languages, NewName, Count };

    void Bind(Binder& bind);
    void Open(Popup popup);
    void Close();
    void Hide();       // Closes the open popup without a sound.
    int Code() const;  // The view code of the open popup; 0 if none is open.

private:
    std::array<Object*, Popup::Count> popups_{};
};
