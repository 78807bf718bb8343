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
    // What the screen shows. Taps on the controls of other states are ignored.
    enum class State { Busy, Terms, Ready, ServerChoice, Loading };
    void Show(State state, const char* textKey = nullptr);

    Routine Connect();
    // Returns false if this client can't be used now, after it has shown why.
    bool CheckClient(const dGame& game);
    void ShowMaintenance(const dGame& game);
    Routine LoadBanWords();
    Routine OpenServerChoice();
    // Enters the selected server with the account that is signed in. `statusKey` is the text shown meanwhile.
    Routine Login(const char* statusKey);
    // Called when the sign-in service is ready, and when the server accepts this client and the player has
    // accepted the terms. The second call shows the buttons.
    void FinishPreparation();
    void SignIn(bool choosesServer);
    void SelectServer(int server);
    void ConfirmServer();
    void CloseServerChoice();  // Keeps the earlier selection.
    void ShowServer();
    void UpdateServerButtons();

    int server_ = 1;
    bool firstLogin_ = true, termsAccepted_ = false;
    int finishedPreparations_ = 0;
    State state_ = State::Busy;

    Label *tapToStart_ = nullptr, *status_ = nullptr, *version_ = nullptr, *serverName_ = nullptr;
    Object *start_ = nullptr, *firstStart_ = nullptr, *changeServer_ = nullptr;
    Object *serverChoice_ = nullptr, *bar_ = nullptr;
    Image* picture_ = nullptr;
    TermsPopup* terms_ = nullptr;
    DataLoading* loading_ = nullptr;
    std::vector<Button*> serverButtons_;
};
