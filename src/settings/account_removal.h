#pragma once

#include "engine/scene/component.h"

// Signs the player out, or deletes his hero on this server or his whole account. All three return to the
// title. The player confirms a deletion twice.
class AccountRemoval : public Component {
public:
    void Bind(Binder& bind) override;

private:
    struct Deletion;

    void ConfirmSignOut();
    void ConfirmDeletion(const Deletion& deletion);
    Routine ConfirmAgain(const Deletion& deletion);
    Routine Delete(const Deletion& deletion);
};
