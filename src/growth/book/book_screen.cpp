#include "growth/book/book_screen.h"

#include <utility>

#include "assets/looks/avatar.h"
#include "assets/sounds.h"
#include "data/records/api.h"
#include "data/store/books.h"
#include "data/store/conditions.h"
#include "data/store/player.h"
#include "data/store/stages.h"
#include "data/store/texts.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "growth/book/book_tile.h"
#include "growth/book/monsters_panel.h"
#include "growth/book/sets_panel.h"
#include "session/net/request.h"
#include "ui/kit/ink.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(BookScreen)

using namespace DataHandler;

void BookScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("sheet/monsters", monsters_);
    bind.Part("sheet/sets", sets_);
    bind.Part("stage/plate/label", name_);
    bind.On("RaiseMonster", [this](const HandlerValue&) { RaiseMonster(); });
    monsters_->onChoose = [this] { Refresh(); };
    sets_->onRaise = [this](int set) { RaiseSet(set); };
    sets_->onMember = [this](int book) { ShowMember(book); };
}

std::string BookScreen::LockedText(const Opening&) const {
    const int stage = Const->bookOpenStage;
    return IsStageCleared(stage) ? std::string() : FormatString::TextOpenStageClear(stage);
}

bool BookScreen::Badge() const {
    return IsStageCleared(Const->bookOpenStage) && PlanScreen::Badge();
}

bool BookScreen::TabBadge(int tab) const {
    if (tab == Sets) return SetsPanel::AnyReady();
    return CountIf(GetBooks(), [](const auto& row) { return CanRaiseBook(row.second); }) > 0;
}

void BookScreen::Opened(const Opening& opening) {
    AddRecord(eCondition::OpenBook, 1);
    PlanScreen::Opened(opening);
}

void BookScreen::Closed() {
    CheckAchievement(static_cast<int>(eContent::Equipment));
}

// The fight behind the book goes on counting.
void BookScreen::EverySecond() {
    if (IsPresent()) Refresh();
}

void BookScreen::TabEntered() {
    if (Tab() == Sets)
        sets_->Enter();
    else
        monsters_->Enter();
}

void BookScreen::Draw() {
    if (Tab() == Sets) return sets_->Draw();
    monsters_->Draw();
    DrawStage();
}

void BookScreen::DrawStage() {
    const dBook* book = monsters_->Chosen();
    if (!book) return;
    name_->SetText(MonstersPanel::NameOf(*book));
    avatar->color = IsBookOpen(*book) ? Ink::Plain : Ink::Shadow;
    if (std::exchange(onStage_, book->monId) == book->monId) return;
    avatar->ShowFigure(Figures::Monster(book->monId));
    avatar->Play(Avatar::Gesture::Enter);
}

void BookScreen::ShowMember(int id) {
    const dBook* book = GetBookById(id);
    if (!book || Busy()) return;
    if (!IsBookOpen(*book)) return Toast::Open(BookTile::OpeningText(*book));
    rail->Choose(Monsters);
    monsters_->Choose(id);
    Refresh();
}

Routine BookScreen::RaiseMonster() {
    const dBook* book = monsters_->Chosen();
    if (Busy() || !book) co_return;
    const nIdCnt kills{book->id, book->cnt};
    Request request(*this);
    const auto answer = co_await request.Send(Api::UpgradeBook, kills);
    if (!answer) co_return;
    UpdateBookLevelById(answer->sid, answer->lv);
    Sounds::PlayInterface(SoundName::ReinforceSuccess);
    monsters_->Sparkle();
    Cheer();
    Refresh();
}

Routine BookScreen::RaiseSet(int set) {
    if (Busy()) co_return;
    Request request(*this);
    const auto answer = co_await request.Send(Api::UpgradeBookSet, nIdCnt{set});
    if (!answer) co_return;
    UpdateBookSetLevel(answer->sid, answer->lv);
    Sounds::PlayInterface(SoundName::ReinforceSuccess);
    sets_->ShowFirstReady();
    Refresh();
}
