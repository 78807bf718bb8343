#pragma once

#include <vector>

#include "ui/plan/tab_panel.h"

class Toggle;

// Shows a switch for each language, which hides or shows its messages. The player's own language stays on.
class LanguagesPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Draw() override;

private:
    std::vector<Toggle*> switches_;
};
