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

// The title screen: fetches the texts, asks the server whether this client may come in, signs the player in,
// lets him choose a server and hands over to the loading of his data.
class TitleScreen : public Component {
public:
    void Bind(Binder& bind) override;
    void Started() override;
    void Frame() override;

private:
    // What is shown. Taps count only where their controls are.
    enum class View { Busy, Terms, Ready, Servers, Loading };
    void Show(View view, const char* message = nullptr);  // a localization key

    Routine Begin();
    void TellIfSlow();
    bool LetIn(const dGame& game);  // false: the player has been told why
    void TellMaintenance(const dGame& game);
    Routine LoadBanWords();
    Routine OpenServers();
    Routine Login();
    void OneIsReady();  // of the sign-in service and the terms; the second opens the controls
    void SignIn(bool choosesServer, bool byPlatform = false);
    void ChooseServer(int server);
    void ConfirmServer();
    void CloseServers();  // as it was before
    void ShowServer();
    void MarkServer();

    int server_ = 1;
    bool firstLogin_ = true, termsAccepted_ = false;
    int ready_ = 0;
    int slow_ = 0;  // the delayed call
    View view_ = View::Busy;

    Label *invitation_ = nullptr, *status_ = nullptr, *version_ = nullptr, *serverName_ = nullptr;
    Object *start_ = nullptr, *firstStart_ = nullptr, *accountStart_ = nullptr, *changeServer_ = nullptr;
    Object *serverChoice_ = nullptr, *bar_ = nullptr;
    Image* picture_ = nullptr;
    TermsPopup* terms_ = nullptr;
    DataLoading* loading_ = nullptr;
    std::vector<Button*> servers_;
};
