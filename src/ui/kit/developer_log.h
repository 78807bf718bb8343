#pragma once

#include <string>

#include "engine/scene/component.h"
#include "ui/kit/scene_singleton.h"

// Shows lines for developers while the rest of the interface is hidden.
class DeveloperLog : public Component, public SceneSingleton<DeveloperLog> {
public:
    static void Print(const std::string& line);
    static void ShowAlone(bool alone);  // Shows only the log's layer, "DisabledUi".

    void Created() override { ShowAlone(false); }
    void Destroyed() override { ShowAlone(false); }  // The next scene shows its interface again.
};
