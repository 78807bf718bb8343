#pragma once

#include "data/records/ranking.h"
#include "engine/scene/tween.h"
#include "ui/screens/game_screen.h"

class Image;

// Introduces both fighters of a duel: two halves of the screen slam together, "VS" drops between them, and
// they part again, so that the field is visible. The screen takes no input.
class ArenaVersusScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;

    Routine Play(dRank player, dRank opponent);  // Ends when the field is visible.

private:
    void Closed() override;
    bool ConfirmClose() override { return false; }
    void LoadPicture(Image* image, const char* name);

    Object *background_ = nullptr, *playerHalf_ = nullptr, *opponentHalf_ = nullptr, *seam_ = nullptr,
           *versus_ = nullptr;
    Image *playerPicture_ = nullptr, *opponentPicture_ = nullptr;
    int loadedPictures_ = 0;
};
