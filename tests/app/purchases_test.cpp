// A purchase and its payment are kept together or lost together, whenever the game is killed and whichever
// copy of the player it continues with.

#include "data/records/currency.h"
#include "session/save_service.h"
#include "store/families/char_stats.h"
#include "store/families/events.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/weapons.h"
#include "tests/app/restart_fixture.h"

using namespace DataHandler;
namespace fs = std::filesystem;

namespace {

// Having the type and id as template arguments leaves a function without parameters, which fits
// the plain function pointers in Purchase.
template <int type, int id>
BigInt Count() {
    return GetGoodsCount(type, id);
}
template <int id>
constexpr auto CurrencyCount = Count<GoodsType::Currency, id>;

// Sums both numbers of every row, so a summon shows whichever of the two it raises.
BigInt WeaponCopies() {
    int copies = 0;
    for (const auto& [id, weapon] : weapons.rows) copies += weapon.have + weapon.count;
    return copies;
}

// Both functions read the current store at each call, so the same pair measures the player before
// the purchase, after it and after every restart.
struct Purchase {
    const char* name;
    const char* screen;
    eMoveType jump;
    // Must not be empty, because Buy takes the last one separately.
    std::vector<const char*> taps;  // The last one buys.
    BigInt (*balance)();            // How much the player still has of what he pays with.
    BigInt (*goods)();              // How much he has of what he buys.
};

const Purchase Purchases[] = {
    {"gold training",
     "Enhance",
     eMoveType::EnhanceGold,
     {"goldSteps/x10", "gold/content/cell0/buyButton"},
     CurrencyCount<Currency::Gold>,
     [] { return BigInt(GetGoldStatLevel(1)); }},
    {"point training",
     "Enhance",
     eMoveType::EnhancePoint,
     {"pointSteps/x10", "lines/content/cell0/buyButton"},
     CurrencyCount<Currency::LevelPoint>,
     [] { return BigInt(GetPointStatLevel(1)); }},
    {"a reset of the points",
     "Enhance",
     eMoveType::EnhancePoint,
     {"account/reset", "questionPopup/yes"},
     CurrencyCount<Currency::Gems>,
     CurrencyCount<Currency::LevelPoint>},
    {"a box",
     "Bag",
     eMoveType::None,
     {"tabItems", "items/shelf/content/cell0", "use"},
     [] { return BigInt(GetBoxCount(1)); },
     CurrencyCount<Currency::Gold>},
    {"an event's offer",
     "Events",
     eMoveType::Exchange,
     {"exchange/offers/content/cell0/buy", "itemBuyPopup/yes"},
     Count<GoodsType::TradeCoin, 0>,
     CurrencyCount<Currency::WeaponTicket>},
    {"a summon",
     "Summon",
     eMoveType::None,
     {"tabWeapons", "paid/draw0"},
     CurrencyCount<Currency::WeaponTicket>,
     WeaponCopies},
};

class PurchaseTest : public RestartFixture {
protected:
    using BalanceAndGoods = std::pair<BigInt, BigInt>;

    // The files and the server's copy at a moment when the game is killed.
    struct Kill {
        std::string when;
        fs::path files;
        nPlayData server;
    };

    // Flushes first, so that the copy doesn't miss writes that are still waiting. Each copy needs
    // a new folder, since copying onto existing files fails.
    fs::path CopyFiles() {
        Saves().Flush();
        const fs::path copy = folder / ("copy" + std::to_string(copies_++));
        fs::copy(folder / "device/saves", copy);
        return copy;
    }
    void NoteKill(const std::string& when) { kills_.push_back({when, CopyFiles(), ServersCopy()}); }

    void Buy(const Purchase& purchase) {
        ASSERT_TRUE(Screens::Open(*FindScreenRow(purchase.screen), {.jump = purchase.jump}));
        Run(0.3);
        // Leaves out the last tap: of two taps, only the first happens here, and the second
        // follows once the state before the purchase is saved and noted.
        for (size_t tap = 0; tap + 1 < purchase.taps.size(); ++tap) Tap(purchase.taps[tap]);
        SaveService::StartSave();
        Run(0.5);
        NoteKill("before the purchase");
        Tap(purchase.taps.back());
        // Notes ten moments, labelled 0 to 450 ms, each before time moves on, so that kills fall
        // between the steps of the purchase.
        for (int step = 0; step < 10; ++step) {
            NoteKill(std::to_string(step * 50) + " ms after the tap");
            Run(0.05);
        }
        // The caller reads the final amounts next, so the purchase must be through by then.
        ASSERT_TRUE(Until([] { return !InputCover::IsOn(); }));
    }
    // Returns what the player has after a start with these files and the server's copy.
    BalanceAndGoods ContinueWith(const Purchase& purchase, const fs::path& files, const nPlayData& server) {
        const fs::path copy = folder / ("copy" + std::to_string(copies_++));
        if (!files.empty()) fs::copy(files, copy);
        LoadStore(copy, server);
        return {purchase.balance(), purchase.goods()};
    }

    std::vector<Kill> kills_;
    // Never reset between purchases, because the cleanup after each one leaves the numbered
    // folders in place.
    int copies_ = 0;
};

TEST_F(PurchaseTest, AKilledGameKeepsBothPurchaseAndPaymentOrNeither) {
    for (const Purchase& purchase : Purchases) {
        SCOPED_TRACE(purchase.name);
        // The first kill must belong to this purchase, since its files serve as the old ones
        // below.
        kills_.clear();
        EnterAs({.rich = true, .edit = [](Player& player) {
                     player.play.playBox = {{1, 5}};
                     player.play.playCurrency->point = 50;
                     player.play.playCharEnhancePoint->back().lv = 8;  // So that a reset gives points back.
                 }});
        Time::SetScale(0);  // Stops the fight, which would bring gold.
        const BalanceAndGoods before{purchase.balance(), purchase.goods()};
        ASSERT_NO_FATAL_FAILURE(Buy(purchase));
        const BalanceAndGoods after{purchase.balance(), purchase.goods()};
        // If the purchase did nothing, both states would be equal and the comparisons below would
        // prove nothing. The goods only have to differ.
        EXPECT_LT(after.first, before.first);
        EXPECT_NE(after.second, before.second);
        SaveService::StartSave();
        Run(0.5);
        NoteKill("after the next save");
        client.Close();
        // Twelve kills with three sets of files each make 36 starts per purchase.
        for (const Kill& kill : kills_)
            for (const auto& [how, files] : {std::pair{"the same files", kill.files},
                                             {"the files from before the purchase", kills_.front().files},
                                             {"only the server's copy", fs::path()}}) {
                // Compares balance and goods as a pair. With {100, 0} before and {90, 1} after,
                // {100, 1} would be goods for free and {90, 0} a lost payment, and both fail.
                const BalanceAndGoods held = ContinueWith(purchase, files, kill.server);
                EXPECT_TRUE(held == before || held == after)
                    << kill.when << ", " << how << ": " << held.first.ToString() << " left to pay with, "
                    << held.second.ToString() << " of the purchased goods";
            }
        // Lets go of the last loaded saves and store before the folders are deleted, so that the
        // next purchase begins with a new player.
        UseSaves(std::make_unique<SaveStore>(""));
        ResetAll();
        fs::remove_all(folder / "device");
        fs::remove_all(folder / "players");
    }
}

}  // namespace
