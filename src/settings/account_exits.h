#pragma once

#include "engine/scene/component.h"

// The ways out of an account, all of which lead back to the title: signing out, and deleting the hero of this
// server or everything. Deleting asks twice.
class AccountExits : public Component {
public:
    void Bind(Binder& bind) override;

private:
    struct Deletion;

    void AskSignOut();
    void AskDeletion(const Deletion& deletion);
    Routine AskAgain(const Deletion& deletion);
    Routine Delete(const Deletion& deletion);
};
