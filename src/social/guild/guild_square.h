#pragma once

#include <vector>

#include "data/records/move_type.h"
#include "engine/base/geometry.h"
#include "engine/base/hold.h"
#include "social/guild/guild_panel.h"
#include "social/guild/square_crowd.h"

class Emblem;
class Group;
class Image;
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

    void PreloadPicture();  // Loads groundPicture_ before the page opens.

private:
    void SetUp();
    Routine HideCoveredParts();
    Routine Unload();
    void ShowFrame(bool shown);
    void HideBattle(bool hidden);
    void WalkHero(Vec2 direction);
    void SetHeroPosition(Vec2 position);

    Object* square_ = nullptr;
    std::vector<Object*> screenFrame_;  // Parts of the screen that the square covers.
    Group* backdrop_ = nullptr;
    std::vector<Object*> scrolledParts_;  // The ground, and everything on it.
    Image *groundPicture_ = nullptr, *parkPicture_ = nullptr;
    Emblem* emblem_ = nullptr;  // On the hall.
    WanderingAvatar* hero_ = nullptr;
    SquareCrowd crowd_;

    bool isSetUp_ = false;  // Stays set until the screen closes, also while another page is open.
    Routine coveredPartsRoutine_, unloadRoutine_;
    Hold battleHidden_;
};
