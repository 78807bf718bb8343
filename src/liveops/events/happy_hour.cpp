/*
 * Keeps the Happy Hour flag and the time on the main layer in step with the event's schedule.
 * Every trigger, be it a change of events, the passing minute or a return to the game, runs the
 * same Update, which works everything out anew and can safely run again at any time.
 */
#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "main_layer/hud.h"
#include "store/changes.h"
#include "store/families/events.h"
#include "ui/kit/game_listener.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/screens/router.h"

// Begins and ends Happy Hour, and shows its remaining time on the main layer. A tap there opens its event.
class HappyHour : public Component, public GameListener {
public:
    void Bind(Binder& bind) override {
        bind.On("OpenHappyHour", [](const HandlerValue&) {
            ButtonSound::Play();
            Router::JumpOrExplain(eMoveType::Hottime);
        });
        eventsListener_ = Changes::Listen(Change::Events, [this](int) { Update(); });
    }
    void GameEntered() override { Update(); }
    void EveryMinute() override { Update(); }
    void Resume() override { Update(); }
    void LanguageChanged() override { Update(); }

private:
    static void Update() {
        // One end time decides both: without it the flag goes off and the text is empty.
        const auto end = DataHandler::GetHappyHourEnd();
        DataHandler::SetHappyHour(end.has_value());
        Hud::ShowHappyHour(end ? FormatString::TextTimeLeftShort(*end) : std::string());
    }

    ListenerGuard eventsListener_;
};

REGISTER_COMPONENT(HappyHour)
