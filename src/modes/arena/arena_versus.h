#pragma once

#include "data/records/ranking.h"
#include "engine/scene/tween.h"
#include "ui/screens/game_screen.h"

class Image;

// Both duelists before the field shows: their halves slam together, "VS" drops between them, and they part
// again. It takes no input.
class ArenaVersus : public GameScreen {
public:
    void Bind(Binder& bind) override;

    Routine Play(dRank own, dRank opponent);  // ends as the field shows

private:
    void Closed() override;
    bool ConfirmClose() override { return false; }
    void AskPicture(Image* image, const char* name);

    Object *ground_ = nullptr, *own_ = nullptr, *opponent_ = nullptr, *seam_ = nullptr, *versus_ = nullptr;
    Image *ownPicture_ = nullptr, *opponentPicture_ = nullptr;
    int pictures_ = 0;  // that are there
};
