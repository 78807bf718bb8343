/*
 * Opens another player's page in two passes. The first attempt carries a user code, is refused and
 * starts a fetch. The answer is stored, the page opens itself again, and the drawing reads that
 * stored answer.
 */
#include "growth/player_info/other_player_screen.h"

#include <utility>

#include "assets/looks/avatar.h"
#include "core/format_string.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "session/net/request.h"

REGISTER_COMPONENT(OtherPlayerScreen)

void OtherPlayerScreen::Bind(Binder& bind) {
    PlayerPage::Bind(bind);
    bind.Part("stage/plate/valueText", power_);
}

bool OtherPlayerScreen::ConfirmOpen(const ScreenArguments& arguments) {
    // Cleared at once, so that the next opening fetches again.
    if (fetched_) {
        fetched_ = false;
        return true;
    }
    if (!arguments.text.empty()) Fetch(arguments.text);
    return false;
}

// Takes the code by value, as a reference could dangle while the coroutine is suspended. Without
// an answer or a user in it, the page stays closed and keeps its former data.
Routine OtherPlayerScreen::Fetch(std::string code) {
    const nUserCode body{std::move(code)};
    Request request(*this);
    auto answer = co_await request.Send(Api::OtherPlayer, body);
    request.Finish();
    if (!answer || !answer->playUser) co_return;
    data_.info = std::move(*answer);
    fetched_ = true;
    Open();
}

void OtherPlayerScreen::TabEntered() {
    const nPlayerInfo& info = data_.info;
    avatar->Show(
        {.outfit = info.outfitId, .weapon = info.weaponId, .mask = Figures::MaskOfLevel(info.makeupLv)});
}

void OtherPlayerScreen::Draw() {
    power_->SetText(FormatString::TextBigNumber(data_.info.battlePower));
    std::vector<StatLine> lines = data_.Records();
    // Reads the label back, so its text has to be set first.
    lines.insert(lines.begin(), {"stat_kind_top2", power_->Text()});
    DrawPlayer(data_);
    DrawTable(lines);
}
