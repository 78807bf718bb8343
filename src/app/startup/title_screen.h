#pragma once

#include <string>
#include <vector>

#include "ui/kit/manager.h"
#include "ui/popups/question_popup.h"

class Button;
class DataLoading;
class Image;
class Label;
class Toast;
class TermsWindow;
struct dGame;

// The title screen: fetches the texts, asks the server whether this client may come in, signs the player in,
// lets him choose a server and hands over to the loading of his data.
class TitleScreen : public Manager<TitleScreen> {
public:
    static bool IsMain() { return current != nullptr; }
    static int GetServer() { return current ? current->iServer : 0; }

    static void SOpenPopup1Button(PopupText text, PopupRules rules = {});
    static void SOpenPopup2Button(PopupText text);
    static void SOpenPopupCheckNet(PopupText text);
    static void SOpenToast(std::string message, float seconds);

    // The sign-in service and the terms each say so when they are ready; the second call opens the controls.
    static void SSetLoginUi();
    static void SPlatformLoginSucc();
    static void SLoginFail();

    static inline std::string banWords;  // what names and messages must not hold, as it was downloaded

    void Bind(Binder& bind) override;
    void Started() override;

    void BtnLoginPress();
    void OpenSelectServerWindow();
    void SelectServerToggle(int server);
    void ConfirmServer();

private:
    // What is shown. Taps count only where their controls are.
    enum class View { Busy, Terms, Ready, Servers, Loading };
    void Show(View view, const char* message = nullptr);  // a localisation key

    Routine Begin();
    bool LetIn(const dGame& game);  // false: the player has been told why
    void OpenInspectPopup(const dGame& game);
    Routine LoadBanWords();
    Routine OpenServers();
    Routine Login();
    void SetLoginUi();
    bool AnyPopupOpen() const;
    void ShowServer();
    void MarkServer();

    int iServer = 1;
    bool isFirstLogin = true;
    bool termsAgree = false;
    bool choosesServer_ = false;  // the sign-in is for the list of servers
    int signals_ = 0;             // of readiness
    int banWords_ = 0;            // busy counter of their download
    View view_ = View::Busy;

    Label *txtMainStart = nullptr, *txtMainMsg = nullptr, *txtMainVer = nullptr, *txtMainServer = nullptr;
    Object *groupLogin = nullptr, *objGuestLogin = nullptr, *btnSelectServer = nullptr;
    Object *groupServer = nullptr, *loadingBar = nullptr;
    Image* imgMainTitle = nullptr;
    TermsWindow* terms = nullptr;
    DataLoading* dataLoading = nullptr;
    std::vector<Button*> btnSvSelect;
    std::vector<Label*> txtSvNames, txtSvInfos;
    std::vector<MessagePopup*> pp1Buttons;
    QuestionPopup* pp2Button = nullptr;
    MessagePopup* checkNet = nullptr;
    Toast* toastTop = nullptr;
};
