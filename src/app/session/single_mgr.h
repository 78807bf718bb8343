#pragma once

#include <functional>
#include <string>

#include "app/session/save_service.h"
#include "app/session/session.h"
#include "ui/popups/question_popup.h"

class Heartbeat;
class Quit;

// The one object that lives from the first frame to the last. It owns who plays, the heartbeat, saving and
// leaving, and answers for them by the names that the whole game calls.
class SingleMgr : public Component {
public:
    static SingleMgr& Instance();  // made when it is first asked for
    static bool IsNull();

    SingleMgr();
    ~SingleMgr() override;
    void Created() override;

    static void Init();  // once: the language, the device, the clock's new day
    static void InitializeSDK();
    static void ResetAll();

    static Session& User();
    static int GetSavedLanguage();  // of eLanguage; the device's at the first start
    static void SetLanguage(int language);

    static void SetPlay(bool playing);
    static bool IsPlay();
    static void SetAdsPause(bool playing);  // false while an advertisement shows
    static void ResetCount();               // the player is busy: the sleep screen waits
    static void ProcessNewDay();
    static inline int64_t I_OfflineTime = 0;  // seconds, until the game scene has rewarded them

    static void CheckSaveData(bool force);
    static void SaveDataToServer();
    static void SaveThen(AfterSave what, std::function<void()> saved, std::function<void()> failed = {});

    static void MoveContent(int content);  // one of eMoveType

    static void OpenPopup1Button(PopupText text, PopupRules rules = {});
    static void OpenPopup2Button(PopupText text);
    static bool OpenPopupCheckNet(PopupText text);
    static void OpenToast(std::string message, float seconds = 2, int type = 1);

    static void GameFinishOnly();
    static void GameFinish();
    static void GameFinishSvSave();
    static void GameFinishDate();
    static void GameUpdate();
    static void LogoutAuto();

private:
    static inline SingleMgr* instance = nullptr;
    bool started_ = false, servicesStarted_ = false;
    Session* session_ = nullptr;
    SaveService* saving_ = nullptr;
    Heartbeat* heartbeat_ = nullptr;
    Quit* quit_ = nullptr;
};
