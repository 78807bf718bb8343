/*
 * Gives developers tools that act on the running battle and on the player's goods. One fixed list
 * of currencies supplies both the tiles and their indexes, so a tapped tile leads straight to the
 * goods it resets. The two resets that need the server are coroutines: they send a request, stop
 * on failure, and only then clear what the device holds. Prepare creates the overlay, so it must
 * run before ShowStatistics uses it.
 */
#include "devtools/test_screen.h"

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "combat/fighters/hero.h"
#include "core/localization_text.h"
#include "data/records/answers/player.h"
#include "data/records/common_records.h"
#include "data/records/currency.h"
#include "data/records/goods_kinds.h"
#include "data/records/player.h"
#include "data/records/test_api.h"
#include "devtools/test_overlay.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "session/heartbeat.h"
#include "session/net/request.h"
#include "session/net/server_client.h"
#include "session/quit.h"
#include "session/save_service.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/upkeep/loading.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/developer_log.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(TestScreen)

using namespace DataHandler;

namespace {

constexpr int HiddenInterfaceViewCode = 200501;

// All currencies except Gems, which are only the sum of bought and free gems. `count` is null for them, and
// also for Gold, which isn't an int.
const std::vector<const GoodsKind*>& Currencies() {
    // Built at the first call and kept until the program ends. It stores pointers, so the elements
    // of GoodsKind::All() must stay where they are.
    static const std::vector<const GoodsKind*> all = [] {
        std::vector<const GoodsKind*> found;
        for (const GoodsKind& kind : GoodsKind::All())
            if (kind.type == GoodsType::Currency && (kind.count || kind.id == Currency::Gold))
                found.push_back(&kind);
        return found;
    }();
    return all;
}

void ShowResetDone() {
    Toast::Open("Reset Complete");
}

}  // namespace

void TestScreen::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Part("window/currencies", currencies_);
    // The index counts in the order of Currencies(), the same order in which Opened fills the
    // tiles.
    currencies_->onSelect = [this](int index) { ResetGoods(Currencies()[index]->id); };
    bind.On("ShowStatistics", this, &TestScreen::ShowStatistics);
    bind.On("HideInterface", this, &TestScreen::HideInterface);
    bind.On("TellCostume", this, &TestScreen::ShowOutfitDetails);
    bind.On("ResetMissions", this, &TestScreen::ResetMissions);
    bind.On("ResetGoods", [this](const HandlerValue&) { ResetGoods(0); });
    bind.On("ResetGold", this, &TestScreen::ResetGold);
}

void TestScreen::Prepare() {
    // The overlay is made under the parent of this screen, beside the screen and not inside it, so
    // that hiding the window doesn't hide the statistics.
    overlay_ = ScreenFile::MakeFromTemplate("TestOverlay", object->Parent())->Get<TestOverlay>();
    BattleManager::CurrentBattle().combat.meter.enabled = true;
}

void TestScreen::Opened(const ScreenArguments&) {
    currencies_->Show<GoodsItem>(int(Currencies().size()), [](GoodsItem& tile, int index) {
        const GoodsKind& kind = *Currencies()[index];
        // The amount is read from the store whenever a tile is filled; nothing is captured that
        // could grow old.
        tile.SetGoods(kind.type, kind.id, GetGoodsCount(kind.type, kind.id));
    });
}

void TestScreen::Refresh() {
    if (IsPresent()) currencies_->Redraw();
}

void TestScreen::ShowStatistics(bool shown) {
    overlay_->object->SetActive(shown);
    Toast::Open(shown ? "Test Mode On" : "Test Mode Off");
}

int TestScreen::InnerViewCode() const {
    // 0 stands for no inner view. HideInterface makes the code nonzero, and CloseInnerView brings
    // it back to 0.
    return interfaceHidden_ ? HiddenInterfaceViewCode : 0;
}

void TestScreen::HideInterface() {
    interfaceHidden_ = true;
    DeveloperLog::ShowAlone(true);
}

void TestScreen::CloseInnerView() {
    // Must undo both steps of HideInterface, the flag and the state of the log.
    interfaceHidden_ = false;
    DeveloperLog::ShowAlone(false);
}

void TestScreen::ShowOutfitDetails() {
    MessagePopup::Open({.message = BattleManager::CurrentBattle().hero.companions.GetDresser().Describe()});
}

// Deletes the save files, because they would restore the old state.
Routine TestScreen::ResetMissions() {
    if (IsBusy()) co_return;
    // Kept in a member, so that the pause outlasts this coroutine after a success. The failure
    // branch below gives it back.
    battlePause_ = BattleManager::CurrentBattle().combat.field.pause.Acquire();
    Request request(*this);
    const bool saved = co_await SaveService::SaveNow(AfterSave::Setting);
    const auto answer = co_await request.Send(TestApi::ResetMissions, {});
    if (!saved || !answer) {
        battlePause_.Release();
        MessagePopup::Open({.message = "Reset Mission Fail."});
        co_return;
    }
    // From here on nothing returns to the game: play ends, the files go and the client stops
    // before the message offers to quit.
    Heartbeat::SetPlaying(false);
    DeletePlayerFiles(PlayData->server);
    ServerClient::Instance().Stop();
    MessagePopup::Open({.message = LocalizationText::GetText("Mission_Reset"), .yes = Quit::Now});
}

Routine TestScreen::ResetGoods(int currency) {
    if (IsBusy()) co_return;
    Request request(*this);
    const auto& endpoint = currency == 0 ? TestApi::ResetAllGoods : TestApi::ResetGoods;
    const auto answer = co_await request.Send(endpoint, {.sid = currency});
    // An answer without playCurrency counts as a failure too, and then the local amounts stay as
    // they are.
    if (!answer || !answer->playCurrency) {
        MessagePopup::Open({.message = "Test Property Fail."});
        co_return;
    }
    // Removes what the device has earned since its last save.
    if (currency == 0 || currency == Currency::Gold) SpendGold(Goods->gold);
    // AddLevelPoints takes a difference, so the whole balance is passed with its sign changed: 30
    // points give -30. With currency 0 both this line and the one for gold run.
    if (currency == 0 || currency == Currency::LevelPoint) AddLevelPoints(-Goods->point);
    ShowResetDone();
    Refresh();
}

// Works on the device alone and sends no request, unlike the tile for Gold, which goes through
// ResetGoods.
void TestScreen::ResetGold() {
    if (Goods->gold <= 0) return;
    SpendGold(Goods->gold);
    ShowResetDone();
    Refresh();
}
