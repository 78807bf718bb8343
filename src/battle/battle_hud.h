#pragma once

#include <string>
#include <vector>

#include "battle/fighter_bars.h"
#include "battle/hud_parts.h"
#include "battle/wave_bar.h"
#include "engine/base/geometry.h"
#include "engine/scene/tween.h"

class Canvas;
class Fighter;
class GoodsItem;
class Group;
class Image;
class Label;
class LevelUpEffect;
class Particles;
class TalkBox;
struct nGoods;

// What the battle shows over the field: its clock and waves, its cover, speech, and how it ended.
class BattleHud {
    HudParts parts_;  // before what is found through it

public:
    explicit BattleHud(Object& spare);

    void ShowTitle(const std::string& title);
    void ShowStage(int stage) { ShowTitle(StageName(stage)); }
    void ShowTime(int seconds);
    void SetRetry(bool repeats);

    // The sheet that hides the field while it changes, with the stage that comes next. 0: none is told.
    void CoverBlack(int stage);  // at once
    void CoverFalls(int stage);
    void CoverLifts(float seconds);

    void BossIncoming();
    void Say(const std::string& text);
    void HideTalkBox();
    void ShowTalkBoxStand(Vec2 at, const std::string& text);
    void LevelUp();
    void FollowHero(Object* hero);

    void ShowClearReward(const std::vector<nGoods>& rewards);
    void SetAwakenRewardNumber(int number);
    void AwakenSuccessWindowEnable();
    void CloseSuccessWindow();
    void OpenFailScroll();
    void CloseFailScroll();
    void SetBattleUiOn(bool on);
    void SetClearFailUiOn(bool on);

    const HudParts& Parts() const { return parts_; }
    WaveBar waves;
    FighterBars bars;

private:
    static std::string StageName(int stage);
    static void Appear(Object* group, float size);
    void FadeCover(float alpha, float seconds);

    Group* imgBattleCover;
    Label *txtNextStage, *txtBattleStage, *txtBattleTime, *txtRetry;
    Image* imgBattleRetry;
    Object *ptcBreak, *ptcInfinite, *stageSuccessWindow, *awakenSuccessWindow, *bossIncoming;
    Label* awakenNumber;
    Canvas *canvasUI, *canvasAnnounce;
    Object* shortcuts_;  // of the defeat scroll, to screens that make the hero stronger
    Particles* confetti_;
    TalkBox* talkBox = nullptr;
    std::vector<TalkBox*> talkBoxStands;
    LevelUpEffect* levelUpEffect;
    std::vector<GoodsItem*> stageSuccessGoodsItem;
    Tween cover_, announce_;
};
