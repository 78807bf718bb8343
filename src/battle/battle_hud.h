#pragma once

#include <string>
#include <vector>

#include "battle/fighter_bars.h"
#include "engine/base/geometry.h"
#include "engine/scene/object.h"
#include "engine/scene/tween.h"

class Canvas;
class CreatureBase;
class GoodsItem;
class Group;
class Image;
class Label;
class LevelUpEffect;
class Particles;
class TalkBox;
struct nGoods;

// Finds the battle's parts in the interface of the game scene. What is missing is told once and replaced by a
// part that nobody sees, so that no fight ends for a label. Without an interface all are of that kind.
class HudParts {
public:
    explicit HudParts(Object& spare);
    Object* Find(const std::string& path) const;  // "stageinfo/txtTime", "RB/[6]/icon"
    template <class T>
    T* Get(const std::string& path) const {
        return Of<T>(Find(path));
    }
    template <class T>
    static T* Of(Object* object) {
        T* part = object->Get<T>();
        return part ? part : object->Add<T>();
    }

private:
    Object& spare_;
    bool shown_;  // there is an interface
};

// How far the waves of a battle are: a capsule for each but the last, which has a face of its own.
class WaveBar {
public:
    explicit WaveBar(const HudParts& parts);
    void SetWaveCapsule(int waves);             // a battle of so many begins
    void Show(int wave, int waves, bool boss);  // the wave that is fought now

    static float Filled(int wave, int waves) { return waves > 1 ? float(wave - 1) / float(waves - 1) : 1; }

private:
    struct Capsule {
        Image* image;
        Object* arrow;
    };
    Image *imgBattleWave, *imgWaveBoss;
    Object* goWaveBossArrow;
    std::vector<Capsule> capsules_;
    Tween pulse_;
};

// What the battle shows over the field: its clock and waves, its cover, speech, and how it ended.
class BattleHud {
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
    void ShowTalkBox(const std::string& text);
    void HideTalkBox();
    void ShowTalkBoxStand(Vec2 at, const std::string& text);
    void LevelUp();
    void FollowHero(Object* hero);

    void ShowClearReward(const std::vector<nGoods>& rewards);
    void SetAwakenRewardNumber(int number);
    void AwakenSuccessWindowEnable();
    void CloseSuccessWindow();
    void OpenFailScroll(int order);
    void CloseFailScroll();
    bool FailScrollOpen() const;
    void SetBattleUiOn(bool on);
    void SetClearFailUiOn(bool on);

    const HudParts& Parts() const { return parts_; }
    WaveBar waves;
    FighterBars bars;

private:
    static std::string StageName(int stage);
    static void Appear(Object* group, float size);
    void FadeCover(float alpha, float seconds);

    HudParts parts_;
    Group* imgBattleCover;
    Label *txtNextStage, *txtBattleStage, *txtBattleTime, *txtRetry;
    Image* imgBattleRetry;
    Object *ptcBreak, *ptcInfinite, *stageSuccessWindow, *awakenSuccessWindow, *bossIncoming;
    Label* awakenNumber;
    Canvas* canvasStageFail;
    Particles* confetti_;
    TalkBox* talkBox = nullptr;
    std::vector<TalkBox*> talkBoxStands;
    LevelUpEffect* levelUpEffect;
    std::vector<GoodsItem*> stageSuccessGoodsItem;
    Tween cover_, announce_;
};
