/*
 * Declares the page that draws the facilities, sends donations and opens a window with the effects
 * of each level.
 */
#pragma once

#include <array>

#include "social/guild/guild_panel.h"

class BuyRow;
class Gauge;
class Object;
class PageWindow;

// The guild's four facilities. Members donate to them to raise their levels.
class FacilitiesPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Draw() override;
    void Leave() override;
    int InnerViewCode() const override;
    void CloseInnerView() override;

private:
    struct Row {
        BuyRow* buyRow = nullptr;
        Gauge* gauge = nullptr;
        Object* lock = nullptr;
    };
    void DrawRow(int index);
    void DrawButton(int index);
    Routine Donate(int index);
    void ShowEffects();

    // Needs at least GuildRules::FacilityCount elements, because Draw counts up to that number and
    // at() throws beyond the end.
    std::array<Row, 4> rows_;
    PageWindow* effectsWindow_ = nullptr;
};
