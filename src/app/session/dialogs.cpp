/*
 * Sends each popup or toast to the game scene's manager while SingleMgr::IsPlay holds and to the
 * title screen otherwise. The choice is made anew on each call, so nothing is remembered between
 * scenes.
 */
#include "app/session/dialogs.h"

#include "app/session/single_mgr.h"
#include "app/startup/title_screen.h"
#include "ui/main/game_ui_mgr.h"

void Dialogs::OpenPopup1Button(PopupText text, PopupRules rules) {
    if (SingleMgr::IsPlay())
        GameUIMgr::SOpenPopup1Button(std::move(text), rules);
    else
        TitleScreen::SOpenPopup1Button(std::move(text), rules);
}

void Dialogs::OpenPopup2Button(PopupText text) {
    if (SingleMgr::IsPlay())
        GameUIMgr::SOpenPopup2Button(std::move(text));
    else
        TitleScreen::SOpenPopup2Button(std::move(text));
}

bool Dialogs::OpenPopupCheckNet(PopupText text) {
    if (SingleMgr::IsPlay())
        GameUIMgr::SOpenPopupCheckNet(std::move(text), {});
    else
        TitleScreen::SOpenPopupCheckNet(std::move(text));
    // The openers return nothing, so visibility is judged by whether the scene's manager is there.
    // ServerClient freezes the game only on true.
    return SingleMgr::IsPlay() ? GameUIMgr::current != nullptr : TitleScreen::IsMain();
}

void Dialogs::OpenToast(std::string message, float seconds, int type) {
    if (SingleMgr::IsPlay())
        GameUIMgr::SOpenToast(std::move(message), seconds, type);
    else
        TitleScreen::SOpenToast(std::move(message), seconds);
}
