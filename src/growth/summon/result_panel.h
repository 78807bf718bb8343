#pragma once

#include <functional>
#include <vector>

#include "engine/scene/component.h"
#include "growth/summon/finds.h"

class Image;
class Spotlight;
class SummonCard;

// Reveals the result of a summon. A chest shakes, lights up in the colors of the rarities and bursts. Then
// the cards turn over one by one.
class ResultPanel : public Component {
public:
    struct Show {
        std::vector<Find> finds;
        int drawn = 0;
        const char* chest = "";
        bool brisk = false;  // For repeated summons: no chest, and the cards turn over row by row.
    };
    void Begin(Show show);
    void Skip();  // Turns over all cards at once.
    bool Revealing() const;

    std::function<void()> onRevealed;

    void Bind(Binder& bind) override;

private:
    Routine Reveal();
    Routine ShakeChest();
    Routine TurnCard(SummonCard* card);
    void Deal();
    void LightFromBelow(size_t index, float size);
    void Flash(int rarity);
    void Conclude();

    Show show_;
    int columns_ = 1;
    bool dealt_ = false;
    double nextChime_ = 0;  // On the clock of Time::Real.
    Routine revealing_;
    std::vector<SummonCard*> cards_;  // Created when they are first needed.
    Object *table_ = nullptr, *glows_ = nullptr, *skip_ = nullptr;
    Image *chest_ = nullptr, *rays_ = nullptr, *glow_ = nullptr, *flash_ = nullptr;
    Spotlight* spotlight_ = nullptr;
};
