#pragma once

#include <optional>
#include <vector>

#include "data/records/goods.h"
#include "ui/popups/game_popup.h"

class Button;
class GoodsItem;

struct OddsPage {
    struct Column {
        std::string title;
        std::vector<std::string> lines;
    };
    std::string title;
    Column rarities, grades;            // of seven and of four lines at most
    std::string otherTitle, otherText;  // below the grades
    std::optional<nGoods> otherGoods;   // in place of that text
    bool ticked = false;                // those goods have a check mark
};

// Both ends belong to them.
struct OddsPages {
    int first = 1, last = 1, shown = 1;
    std::function<OddsPage(int page)> page;
};

// A sheet of odds through which the player leafs, level by level. Odds that are one text go to HelpPopup.
class OddsPopup : public GamePopup {
public:
    static void Open(OddsPages pages);
    static void Withdraw();

    void Bind(Binder& bind) override;

private:
    struct Column {
        Label* title = nullptr;
        std::vector<Label*> lines;
        void Show(const OddsPage::Column& column);
    };
    void Turn(int by);
    void Draw();

    OddsPages pages_;
    Button *previous_ = nullptr, *next_ = nullptr;
    Column rarities_, grades_;
    Label *otherTitle_ = nullptr, *otherText_ = nullptr;
    GoodsItem* otherGoods_ = nullptr;
    Object* tick_ = nullptr;
};
