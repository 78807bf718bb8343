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
class WanderingAvatar;

// The page that opens first for members of a guild: six houses, each of which opens another page, and members
// who walk about. The player moves the hero with a joystick, and the view follows him. The origin of all
// positions is in the middle of the square, at the upper edge of the ground on which the hero can walk.
class GuildSquare : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void Leave() override;
    void ScreenClosed() override;
    bool HasBadge() const override { return false; }

    void PreloadPicture();  // Loads groundPicture_ before the page opens.

private:
    void SetUp();
    Routine HideCoveredParts();
    Routine UpdateBadges();
    Routine Unload();
    void ShowFrame(bool shown);
    void HideBattle(bool hidden);
    void DrawBadges();
    void WalkHero(Vec2 direction);
    void SetHeroPosition(Vec2 position);

    Object* square_ = nullptr;
    std::vector<Object*> screenFrame_;  // Parts of the screen that the square covers.
    Group* backdrop_ = nullptr;
    std::vector<Object*> scrolledParts_;  // The ground, and everything on it.
    Image *groundPicture_ = nullptr, *parkPicture_ = nullptr;
    std::array<Object*, 6> badges_{};  // In the order of GuildScreen::Page, from Lobby.
    WanderingAvatar* hero_ = nullptr;
    SquareCrowd crowd_;

    Emblem *emblem_ = nullptr, *hallEmblem_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *members_ = nullptr;
    Gauge* experience_ = nullptr;

    bool isSetUp_ = false;  // Stays set until the screen closes, also while another page is open.
    Routine coveredPartsRoutine_, badgesRoutine_, unloadRoutine_;
    Hold battleHidden_;
};
