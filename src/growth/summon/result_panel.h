#pragma once

#include <functional>
#include <vector>

#include "engine/scene/component.h"
#include "growth/summon/finds.h"

class Image;
class Spotlight;
class SummonCard;

// The show of a summon: the chest shakes in ever rarer colours and bursts, then its cards turn one after the
// other.
class ResultPanel : public Component {
public:
    struct Show {
        std::vector<Find> finds;
        int drawn = 0;
        const char* chest = "";
        bool brisk = false;  // without the chest, row by row: one of many
    };
    void Begin(Show show);
    void Skip();  // to where all cards lie open
    bool Revealing() const;

    std::function<void()> onRevealed;

    void Bind(Binder& bind) override;

private:
    Routine Reveal();
    Routine ShakeChest();
    Routine TurnCard(SummonCard* card);
    void Deal();
    void LightFromBelow(size_t n, float size);
    void Flash(int rarity);
    void Conclude();

    Show show_;
    int columns_ = 1;
    bool dealt_ = false;
    double nextChime_ = 0;  // real time
    Routine revealing_;
    std::vector<SummonCard*> cards_;  // made when they are first needed
    Object *table_ = nullptr, *glows_ = nullptr, *skip_ = nullptr;
    Image *chest_ = nullptr, *rays_ = nullptr, *glow_ = nullptr, *flash_ = nullptr;
    Spotlight* spotlight_ = nullptr;
};
