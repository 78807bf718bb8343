#pragma once

#include "engine/scene/component.h"

// Signs the player out of the platform's account, or deletes his hero on this server or his whole account.
// The player confirms a deletion twice. It ends the game.
class AccountRemoval : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override { UpdateSignOutButton(); }

private:
    struct Deletion;

    void UpdateSignOutButton();  // Hides it while nobody is signed in.
    void SignOut();
    void ConfirmDeletion(const Deletion& deletion);
    Routine ConfirmAgain(const Deletion& deletion);
    Routine Delete(const Deletion& deletion);

    Object* signOutButton_ = nullptr;
};
