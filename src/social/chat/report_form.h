/*
 * Declares a form that runs its own request routine and remembers which message it is about.
 */
#pragma once

#include <vector>

#include "data/records/chat.h"
#include "engine/base/routine.h"

class Binder;
class Label;
class Object;
class TextField;
class Toggle;

// The popup in which the player reports a message.
class ReportForm : public RoutineHost {
public:
    // A waiting Send would otherwise resume and use the members of a destroyed form.
    ~ReportForm() override { StopAllRoutines(); }
    void Bind(Binder& bind);

    void Open(const nChatMessage& message);
    void Close();
    bool IsOpen() const;

private:
    Routine Send();

    Object* popup_ = nullptr;
    Label* author_ = nullptr;
    std::vector<Toggle*> reasons_;
    TextField* note_ = nullptr;
    int messageId_ = 0;
    bool sending_ = false;
};
