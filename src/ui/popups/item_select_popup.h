#pragma once

#include <vector>

#include "data/records/boxes.h"
#include "ui/popups/game_popup.h"

class RowList;
class Slider;

// Choosing one reward out of a box, and how many boxes to open. Rows show seven rewards each.
class ItemSelectPopup : public GamePopup {
public:
    static constexpr int Columns = 7;
    enum ListType { AlignUL, AlignMC };  // how a row's slots stand: from the left, or in the middle

    struct Counts {
        int min = 1, max = 1, current = 1;
    };
    void Open(std::vector<nBoxRew> rewards, Counts counts, PopupText text);
    void OpenSimple(std::vector<nBoxRew> rewards, PopupText text);  // without a count
    void OpenNow(std::vector<nBoxRew> rewards, Counts counts);      // again, with the rest as it was

    int GetSelectedIndex() const { return iSelectedIndex; }
    int GetCurCount() const { return counts_.current; }
    int GetItemIndex(int row, int column) const;  // -1 past the end
    const nBoxRew* GetItemByIndex(int index) const;
    void SelectItem(int index);
    void Bind(Binder& bind) override;

private:
    void Arrange(float height, bool counted);
    void ShowCount();
    void Step(int count);  // of the buttons beside the count; silent where it changes nothing
    void SldCountChanged(float value);

    RowList* escrList = nullptr;
    Slider* sldCount = nullptr;
    Object* groupControl = nullptr;
    std::vector<nBoxRew> selectGoods;
    Label* txtCount = nullptr;
    Counts counts_;
    int iSelectedIndex = -1;
};
