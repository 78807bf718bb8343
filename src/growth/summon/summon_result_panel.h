#pragma once

#include <functional>
#include <vector>

#include "engine/scene/component.h"
#include "growth/summon/summoned_item.h"

class Image;
class Spotlight;
class SummonCard;

// Reveals the result of a summon. A chest shakes, lights up in the colors of the rarities and bursts. Then
// the cards turn over one by one.
class SummonResultPanel : public Component {
public:
    struct Result {
        std::vector<SummonedItem> items;
        int drawCount = 0;  // Several draws can share one card.
        const char* chestPicture = "";
        // Skips the chest and turns the cards over row by row. Only new rare ones still turn one by one.
        bool fast = false;
    };
    void StartReveal(Result result);
    void Skip();  // Turns over all cards at once.
    bool IsRevealing() const;

    std::function<void()> onRevealed;

    void Bind(Binder& bind) override;

private:
    Routine Reveal();
    Routine ShakeChest();
    Routine TurnCard(SummonCard* card);
    void DealCards();
    void PositionGlow(size_t index, float size);
    void Flash(int rarity);
    void FinishReveal();

    Result result_;
    int columns_ = 1;
    bool dealt_ = false;
    double nextChimeTime_ = 0;  // Compared with Time::RealSeconds.
    Routine reveal_;
    std::vector<SummonCard*> cards_;  // Created when they are first needed.
    Object *table_ = nullptr, *glows_ = nullptr, *skipButton_ = nullptr;
    Image *chest_ = nullptr, *rays_ = nullptr, *glow_ = nullptr, *flash_ = nullptr;
    Spotlight* spotlight_ = nullptr;
};
