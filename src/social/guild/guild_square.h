#pragma once

#include <array>
#include <vector>

#include "data/records/move_type.h"
#include "engine/base/geometry.h"
#include "engine/base/hold.h"
#include "social/guild/guild_panel.h"
#include "social/guild/square_crowd.h"

class Emblem;
class Gauge;
class Group;
class Image;
class Label;
class Stroller;

// The members' home: six houses, each of which opens a page, and the members who stroll between them. The
// hero walks about by a joystick, and the square moves with him. Its points count from its middle, at the
// height of the houses' doorsteps.
class GuildSquare : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void Leave() override;
    void ScreenClosed() override;
    bool Badge() const override { return false; }

    void Prepare();  // loads its picture before it opens

private:
    void Open();
    Routine Cover();
    Routine Watch();
    Routine LetGo();
    void ShowFrame(bool shown);
    void HideOthers(bool hidden);
    void DrawDots();
    void Walk(Vec2 way);
    void PlaceHero(Vec2 place);

    Object* square_ = nullptr;
    std::vector<Object*> frame_;  // the screen's own parts, which the square covers
    Group* backdrop_ = nullptr;
    std::vector<Object*> moving_;  // ground, and what stands on it
    Image *west_ = nullptr, *park_ = nullptr;
    std::array<Object*, 6> dots_{};  // of the houses, in the order of their pages
    Stroller* hero_ = nullptr;
    SquareCrowd crowd_;

    Emblem *emblem_ = nullptr, *onHall_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *members_ = nullptr;
    Gauge* experience_ = nullptr;

    bool open_ = false;  // until the screen closes, also while another page is shown
    Routine covering_, watching_, leaving_;
    Hold fieldHidden_;
};
