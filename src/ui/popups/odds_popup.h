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
    Column rarities, grades;            // The popup has seven lines for rarities and four for grades.
    std::string otherTitle, otherText;  // Shown below the grades.
    std::optional<nGoods> otherGoods;   // Shown instead of otherText.
    bool isChecked = false;             // Shows a check mark at otherGoods.
};

// The pages from `firstPage` to `lastPage`, including both.
struct OddsPages {
    int firstPage = 1, lastPage = 1, currentPage = 1;
    std::function<OddsPage(int number)> getPage;
};

// Shows odds that depend on a level, such as those of the supply, with a page for each level.
class OddsPopup : public GamePopup {
public:
    static void Open(OddsPages pages);

    void Bind(Binder& bind) override;

private:
    struct Column {
        Label* title = nullptr;
        std::vector<Label*> lines;
        void Show(const OddsPage::Column& column);
    };
    void TurnPage(int change);
    void Draw();

    OddsPages pages_;
    Button *previous_ = nullptr, *next_ = nullptr;
    Column rarities_, grades_;
    Label *otherTitle_ = nullptr, *otherText_ = nullptr;
    GoodsItem* otherGoods_ = nullptr;
    Object* checkMark_ = nullptr;
};
