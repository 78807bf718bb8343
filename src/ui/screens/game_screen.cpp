/*
 * Runs the life of a screen. Bind finds its row by the object's name, orders its canvases and
 * registers it. Open and ForceClose change open_ and then call UpdatePresence, which goes through
 * the registered screens from the top down and decides which are drawn. A screen can therefore be
 * open but not present, and it reappears when the full screen above it closes.
 */
#include "ui/screens/game_screen.h"

#include "engine/base/log.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/toast.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(GameScreen)

namespace {

// Screens lie between the main layer and the popups. The file of a screen orders its canvases from 0 to 9.
constexpr int MinOrder = 100, OrderLimit = 700, OverPopupsOrder = 800, OrdersPerScreen = 10;
// Ordinary screens must stay below the popups: from 100 to 700 in steps of 10, there is room for
// 60 rows.
static_assert(MinOrder + OrdersPerScreen * ScreenTable.size() <= OrderLimit);

int OrderOf(const ScreenRow& row) {
    // Earlier rows lie higher: in a table of 3 rows, index 0 gets 100 + 10 * 2 = 120 and index 2
    // gets 100.
    const auto screensBelow = int(ScreenTable.size() - 1 - ScreenId(row).Index());
    return row.overPopups ? OverPopupsOrder : MinOrder + OrdersPerScreen * screensBelow;
}

}  // namespace

GameScreen::~GameScreen() {
    // A screen without a row was never added to the list.
    if (row_) Screens::Remove(*this);
}

void GameScreen::Bind(Binder& bind) {
    bind.On("Close", this, &GameScreen::Close);
    row_ = FindScreenRow(object->Name());
    if (!row_) {
        Log::Error("The screen \"{}\" has no row in the table of screens", object->Name());
        return;
    }
    SetUpCanvases();
    Screens::Add(*this);
}

void GameScreen::SetUpCanvases() {
    for (Canvas* canvas : object->GetAll<Canvas>()) {
        // A canvas on the screen's own object counts as outermost, whatever lies above that
        // object.
        const bool outermost = canvas->object == object || !canvas->object->Parent()->GetInParents<Canvas>();
        // An inner canvas with order 0 keeps it, and is drawn as a part of the outer one.
        if (outermost || canvas->Order() != 0) canvas->SetOrder(OrderOf(*row_) + canvas->Order());
        if (!outermost) continue;
        // This matches present_, which starts as false. UpdatePresence acts only on a change, so a
        // canvas left enabled here would stay visible.
        canvas->SetEnabled(false);
        canvases_.push_back(canvas);
    }
}

bool GameScreen::Open(const ScreenArguments& arguments) {
    if (!row_ || IsBusy() || !ConfirmOpen(arguments)) return false;
    const bool isOverlay = row_->kind == ScreenKind::Overlay;
    if (!isOverlay) ButtonSound::Play();
    // The lock is checked before other screens are closed, so a refused opening leaves them as
    // they were.
    if (std::string reason = LockReason(arguments); !reason.empty()) {
        Toast::Open(std::move(reason));
        return false;
    }
    if (!isOverlay) CloseCoveringScreens();
    if (row_->kind == ScreenKind::Window) AddDimmer();
    open_ = true;
    Opened(arguments);
    UpdatePresence();
    return true;
}

void GameScreen::CloseCoveringScreens() {
    Screens::ForceClose("Menu");
    Screens::ForceClose("Defeat");
    for (GameScreen* above : Screens::All()) {
        // The list starts with the topmost screen, so the loop ends here and screens below this
        // one stay open.
        if (above == this) break;
        if (above->open_ && !above->row_->overPopups && !above->IsBusy() && above->ConfirmClose())
            above->ForceClose();
    }
}

void GameScreen::AddDimmer() {
    // A dimmer from an earlier opening is found by its name and kept, so reopening doesn't add a
    // second one.
    if (canvases_.empty() || canvases_.front()->object->Child("dimmer")) return;
    if (Object* dimmer = ScreenFile::MakeFromTemplate("Dimmer", canvases_.front()->object)) {
        dimmer->Rename("dimmer");
        dimmer->SetIndex(0);
    }
}

void GameScreen::Close() {
    if (!open_ || IsBusy()) return;
    if (row_->kind != ScreenKind::Overlay) ButtonSound::Play();
    if (ConfirmClose()) ForceClose();
}

void GameScreen::ForceClose() {
    if (!open_) return;
    // The flag changes first because UpdatePresence reads it, and so that a ForceClose called from
    // Closed returns at once.
    open_ = false;
    UpdatePresence();
    Closed();
}

void GameScreen::Back() {
    if (InnerViewCode() == 0) return Close();
    CloseInnerView();
    ViewChanges::Add();
}

int GameScreen::TopViewCode() const {
    if (!open_) return 0;
    const int inner = InnerViewCode();
    return inner != 0 ? inner : Code();
}

int GameScreen::Code() const {
    return row_->code;
}

void GameScreen::SetPresent(bool present) {
    for (Canvas* canvas : canvases_) canvas->SetEnabled(present);
}

// Screens are hidden before others are shown, as two of them may use the same hero and camera.
void GameScreen::UpdatePresence() {
    std::vector<GameScreen*> shownScreens;
    bool covered = false;
    for (GameScreen* screen : Screens::All()) {
        // The screen's own kind is counted only after this line, so a full screen doesn't hide
        // itself. With a window open above two full screens, the window and the upper full screen
        // are present, the lower one is not.
        const bool present = screen->open_ && !covered;
        covered |= screen->open_ && screen->row_->kind == ScreenKind::Full;
        if (screen->present_ == present) continue;
        screen->present_ = present;
        if (present)
            shownScreens.push_back(screen);
        else
            screen->SetPresent(false);
    }
    for (GameScreen* screen : shownScreens) screen->SetPresent(true);
    ViewChanges::Add();
}
