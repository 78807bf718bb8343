#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"

class Button;
class DataLoading;
class Image;
class Label;
class TermsPopup;
struct dGame;

// The title screen. It fetches the texts, checks whether the server accepts this version of the client, signs
// the player in, lets him choose a server, and starts DataLoading.
class TitleScreen : public Component {
public:
    void Bind(Binder& bind) override;
    void Started() override;
    void Frame() override;

private:
    // What the screen shows. Taps on other controls are ignored.
    enum class View { Busy, Terms, Ready, Servers, Loading };
    void Show(View view, const char* textKey = nullptr);

    Routine Begin();
    void TellIfSlow();
    bool LetIn(const dGame& game);  // Returns false if the client can't be used, after it has shown why.
    void TellMaintenance(const dGame& game);
    Routine LoadBanWords();
    Routine OpenServers();
    Routine Login();
    // Called when the sign-in service is ready and when the terms are accepted. The second call shows the
    // buttons.
    void OneIsReady();
    void SignIn(bool choosesServer, bool byPlatform = false);
    void ChooseServer(int server);
    void ConfirmServer();
    void CloseServers();  // Keeps the earlier selection.
    void ShowServer();
    void MarkServer();

    int server_ = 1;
    bool firstLogin_ = true, termsAccepted_ = false;
    int ready_ = 0;
    int slow_ = 0;  // The id of the delayed call.
    View view_ = View::Busy;

    Label *invitation_ = nullptr, *status_ = nullptr, *version_ = nullptr, *serverName_ = nullptr;
    Object *start_ = nullptr, *firstStart_ = nullptr, *accountStart_ = nullptr, *changeServer_ = nullptr;
    Object *serverChoice_ = nullptr, *bar_ = nullptr;
    Image* picture_ = nullptr;
    TermsPopup* terms_ = nullptr;
    DataLoading* loading_ = nullptr;
    std::vector<Button*> servers_;
};
