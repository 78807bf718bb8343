#include "tools/drive/start.h"

#include <fmt/format.h>

#include "battle/hud/prologue.h"
#include "client/game_client.h"
#include "combat/training_field.h"
#include "core/localization_text.h"
#include "data/records/language.h"
#include "engine/game_loop.h"
#include "engine/scene/world.h"
#include "session/heartbeat.h"
#include "session/language.h"
#include "tools/drive/script.h"
#include "ui/kit/input_cover.h"
#include "ui/screens/views.h"

namespace {

// The buttons on the way from the title into the game. Those that can't be seen are left out.
constexpr const char* Taps[] = {
    "terms/acceptAll", "terms/confirm", "main/firstStart", "main/start", "serverChoice/confirm",
};

// Plays on until the hero has appeared and casts the skill.
bool ShowSkill(int skill, int awakenings, int monsters) {
    constexpr double frame = 1 / 60.;
    if (!World::FindFirst<TrainingField>())
        for (const auto loading = World::LoadScene("training"); !loading->done;) GameLoop::StepVirtual(frame);
    TrainingField* field = World::FindFirst<TrainingField>();
    if (!field) return false;
    field->events = {};
    field->DemonstrateSkill(skill, awakenings, monsters);
    for (int i = 0; i < 300 && field->events.skillCasts == 0; ++i) GameLoop::StepVirtual(frame);
    return field->events.skillCasts > 0;
}

}  // namespace

bool StartGame(GameClient& client, ClientOptions options, const StartOptions& start, Script& script,
               std::string& error) {
    script.setLanguage = [](const std::string& code) {
        for (eLanguage language :
             {eLanguage::English, eLanguage::Korean, eLanguage::Japanese, eLanguage::ChineseTraditional}) {
            if (LocalizationText::LanguageCode(int(language)) != code) continue;
            Language::ApplyAndSave(language);
            return true;
        }
        return false;
    };
    script.showSkill = ShowSkill;
    // The scene "game" would skip the title. The script goes through it, as a player does.
    const bool enter = start.enter || options.firstScene == "game";
    if (enter) options.firstScene = ClientOptions().firstScene;
    if (!client.Start(options, error)) return false;
    GameLoop::StepVirtual(0.1);
    if (!enter) return true;

    constexpr int maxSeconds = 60;
    for (int seconds = 0; seconds < maxSeconds; ++seconds) {
        if (Heartbeat::IsPlaying() && !InputCover::IsOn()) {
            if (Prologue::IsDue()) {
                GameLoop::StepVirtual(0.6);  // The prologue fades in.
                script.Do("tap controls/skip");
            }
            GameLoop::StepVirtual(1);  // The field fades in, and waiting popups open.
            Views::CloseAll();         // Answers questions with no.
            GameLoop::StepVirtual(0.1);
            return true;
        }
        for (const char* path : Taps)
            if (script.CanTap(path)) script.Do(fmt::format("tap {}", path));
        GameLoop::StepVirtual(1);
    }
    script.Do("tree");
    error = "The game scene doesn't come up; above is what the screen shows instead.";
    return false;
}
