#pragma once

#include <array>
#include <functional>

#include "engine/scene/component.h"

class Button;
class Toggle;

// Asks the player to accept the terms of service and the privacy policy. Two kinds of notifications are
// optional.
class TermsPopup : public Component {
public:
    std::function<void()> onAccepted;

    void Bind(Binder& bind) override;
    void Shown() override { Refresh(); }

private:
    void OnSwitch();
    void AcceptAll();
    void Confirm();
    bool CanConfirm() const;
    void Refresh();

    // Terms of service, privacy policy, notifications, notifications at night.
    std::array<Toggle*, 4> toggles_{};
    Button* confirm_ = nullptr;
};
