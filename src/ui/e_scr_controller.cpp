/*
 * Answers a list's questions about its rows: how many, how long and with what content. Bind
 * registers the controller as the list's delegate, and LoadDatas stores the ids and makes the list
 * reload, which then asks for rows through GetCellView.
 */
#include "ui/e_scr_controller.h"

#include <fmt/format.h>

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll.h"

REGISTER_COMPONENT(EScrController)

void EScrController::Bind(Binder& bind) {
    bind.Part("", scroller);
    bind.Part("cellViewTemplate", cellViewTemplate);
    if (!scroller || !cellViewTemplate) return;
    const Rect row = cellViewTemplate->object->LocalRect();
    // The length along the scrolling direction: a template 600 wide and 120 high gives 120 in a
    // vertical list.
    fSize = object->Get<ScrollView>()->vertical ? row.height : row.width;
    scroller->SetDelegate(this);
}

void EScrController::LoadDatas(std::vector<int> ids) {
    _data = std::move(ids);
    scroller->ReloadData();
}

void EScrController::SetType(int type) {
    iType = type;
    // Reaches just the cells the list has now; others get the type in GetCellView.
    ForAll([type](ReelviewCellView& cell) { static_cast<EScrCell&>(cell).SetType(type); });
}

void EScrController::SetFloat(float value) {
    ForAll([value](ReelviewCellView& cell) { cell.SetFloat(value); });
}

void EScrController::Localize() {
    ForAll([](ReelviewCellView& cell) { cell.Localize(); });
}

void EScrController::ReleaseResources() {
    ForAll([](ReelviewCellView& cell) { cell.ReleaseResources(); });
}

int EScrController::GetNumberOfCells(Reelview*) {
    return static_cast<int>(_data.size());
}

float EScrController::GetCellViewSize(Reelview*, int) {
    return fSize;
}

ReelviewCellView* EScrController::GetCellView(Reelview* list, int dataIndex, int) {
    auto* cell = static_cast<EScrCell*>(list->GetCellView(cellViewTemplate));
    cell->object->Rename(fmt::format("Cell{:04}", dataIndex));
    // Must come before SetData, which in some rows reads iType.
    cell->SetType(iType);
    cell->itemID = _data[static_cast<size_t>(dataIndex)];
    cell->SetData(cell->itemID);
    return cell;
}
