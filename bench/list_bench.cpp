#include <benchmark/benchmark.h>

#include "engine/game_loop.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/row_list.h"
#include "ui/popups/item_select_popup.h"

namespace {

// The choice out of a box: rows of seven icons, as full as any in the game.
class ListBench : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override {
        GameSettings settings;
        settings.contentFolder = GameLoop::FindContent();
        settings.window = settings.pictures = settings.sound = false;
        std::string error;
        GameLoop::Open(settings, error);
        Object* canvas = World::Root()->AddChild("canvas");
        canvas->Add<Canvas>();
        popup = ScreenFile::Make("PopupItemSelect", canvas)->Get<ItemSelectPopup>();
        list = popup->object->Child("Sv")->Get<RecyclingView>();
        list->object->SetSize({0, 640});  // as high as a screen's
        nBoxRew reward;
        reward.rewardType = cGoods::TBagWeapon;
        rewards.assign(1000 * ItemSelectPopup::Columns, reward);
        World::Step(1 / 60.);
    }
    void TearDown(benchmark::State&) override { GameLoop::Close(); }

protected:
    ItemSelectPopup* popup = nullptr;
    RecyclingView* list = nullptr;
    std::vector<nBoxRew> rewards;
};

// From the tap to the first frame, with rows that have to be built.
BENCHMARK_DEFINE_F(ListBench, Open)(benchmark::State& state) {
    for (auto _ : state) {
        popup->OpenSimple(rewards, {});
        World::Step(1 / 60.);
    }
    state.counters["rows"] = list->object->Get<RowList>()->GetNumberOfCells(list);
}

// A fling: two new rows a frame.
BENCHMARK_DEFINE_F(ListBench, Scroll)(benchmark::State& state) {
    popup->OpenSimple(rewards, {});
    for (auto _ : state) {
        const float next = list->ScrollPosition() + 220;
        list->SetScrollPosition(next > list->ScrollSize() ? 0 : next);
        World::Step(1 / 60.);
    }
}

BENCHMARK_REGISTER_F(ListBench, Open)->Unit(benchmark::kMicrosecond)->Iterations(1)->Repetitions(9);
BENCHMARK_REGISTER_F(ListBench, Scroll)->Unit(benchmark::kMicrosecond);

}  // namespace
