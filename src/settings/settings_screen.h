#pragma once

#include <array>

#include "ui/plan/plan_screen.h"

class AccountPanel;
class GamePanel;
class Toggle;

// The settings: a tab for the game and one for the account, beside the fight, which shows what they change.
// Language, help desk and the new name have a popup each inside it.
class SettingsScreen : public PlanScreen {
public:
    enum Popup { HelpDesk, Languages, NewName, Count };  // in the order in which the back key closes them

    void Bind(Binder& bind) override;
    void ShowPopup(Popup popup);
    void ClosePopup();

protected:
    void Present(bool present) override;
    void TabEntered() override;
    void Draw() override;
    void Closed() override;
    int InnerView() const override;
    void CloseInnerView() override { ClosePopup(); }

private:
    void AskLanguage();
    void ApplyLanguage();
    void SaveNow();
    Routine OpenPage(std::string addressKey);

    GamePanel* game_ = nullptr;
    AccountPanel* account_ = nullptr;
    std::array<Object*, Popup::Count> popups_{};
    std::vector<Toggle*> languages_;
};
