#pragma once

#include <string>

#include "engine/scene/component.h"
#include "ui/kit/scene_singleton.h"

// Lines for developers, who see them while the rest of the interface is hidden.
class DeveloperLog : public Component, public SceneSingleton<DeveloperLog> {
public:
    static void Print(const std::string& line);
    static void ShowAlone(bool alone);  // with whatever else is in the layer "DisabledUi"

    void Created() override { ShowAlone(false); }
    void Destroyed() override { ShowAlone(false); }  // the next scene shows its interface
};
