#pragma once

#include <array>
#include <functional>

#include "engine/scene/component.h"

class Button;
class Toggle;

// The terms of service and the privacy policy, which have to be accepted, and two kinds of news, which don't.
class TermsWindow : public Component {
public:
    std::function<void()> onAccepted;

    void Bind(Binder& bind) override;
    void Shown() override { Refresh(); }

    void CheckTermsInteractive();     // a toggle has changed
    void CheckAllTermsInteractive();  // all at once
    void TermsCheck();                // goes on
    void Terms1OpenURL();
    void Terms2OpenURL();

private:
    bool MayGoOn() const;
    void Refresh();

    std::array<Toggle*, 4> toggleTermsCheck{};
    Button* termsConfirm = nullptr;
};
