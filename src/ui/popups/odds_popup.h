#pragma once

#include <vector>

#include "ui/popups/game_popup.h"

class Button;
class GoodsItem;
struct nGoods;

// A sheet of odds with pages. The screen fills the first page before it opens it, and the others when asked.
class OddsPopup : public GamePopup {
public:
    void Open(Action previous, Action next);
    void SetTitleContent(std::string title, std::string content);  // a page of text only
    void SetPrevNext(std::string title, bool previous, bool next);
    void SetRarityRates(std::string title, const std::vector<std::string>& texts);
    void SetGradeRates(std::string title, const std::vector<std::string>& texts);
    void SetOthers(std::string title, std::string message);
    void SetOthers(std::string title, const nGoods& goods, bool check);
    void Bind(Binder& bind) override;

private:
    struct Section {
        Label* title = nullptr;
        std::vector<Label*> rows;
        void Fill(std::string text, const std::vector<std::string>& texts);
    };
    Object* groupRate = nullptr;
    Button *btnPrev = nullptr, *btnNext = nullptr;
    Section rarities_, grades_;
    Label *txtOtherT = nullptr, *txtOtherMsg = nullptr;
    GoodsItem* goodsItem = nullptr;
    Object* goCheck = nullptr;
};
