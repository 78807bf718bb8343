#include "tools/drive/start.h"

#include "engine/game_loop.h"
#include "engine/scene/world.h"
#include "tools/drive/script.h"

bool StartGame(const StartOptions& options, Script&, std::string& error) {
    if (options.scene.empty()) {
        error = "Which scene? Say it with --scene NAME.";
        return false;
    }
    auto loading = World::LoadScene(options.scene);
    while (!loading->done) GameLoop::StepVirtual(1 / 60.);
    error = loading->error;
    return error.empty();
}
