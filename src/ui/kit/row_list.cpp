/*
 * Holds the ids and answers the scroller's questions about them. Bind makes it the scroller's
 * source, LoadDatas swaps the ids and reloads, and GetCellView fills a row whenever one comes into
 * the window. Calls for all rows reach only those laid out now; the type is also kept, so that
 * later rows get it.
 */
#include "ui/kit/row_list.h"

#include <fmt/format.h>

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll.h"

REGISTER_COMPONENT(RowList)

void RowList::Bind(Binder& bind) {
    bind.Part("", scroller);
    bind.Part("cellViewTemplate", cellViewTemplate);
    if (!scroller || !cellViewTemplate) return;
    const Rect row = cellViewTemplate->object->LocalRect();
    // The length along the scroll direction: a template 300 wide and 80 high gives 80 in a
    // vertical list.
    fSize = object->Get<ScrollView>()->vertical ? row.height : row.width;
    scroller->SetDelegate(this);
}

void RowList::LoadDatas(std::vector<int> ids) {
    _data = std::move(ids);
    scroller->ReloadData();
}

void RowList::SetType(int type) {
    iType = type;
    ForAll([type](RecycledRow& cell) { static_cast<ListRow&>(cell).SetType(type); });
}

void RowList::SetFloat(float value) {
    ForAll([value](RecycledRow& cell) { cell.SetFloat(value); });
}

void RowList::Localize() {
    ForAll([](RecycledRow& cell) { cell.Localize(); });
}

void RowList::ReleaseResources() {
    ForAll([](RecycledRow& cell) { cell.ReleaseResources(); });
}

int RowList::GetNumberOfCells(RecyclingView*) {
    return static_cast<int>(_data.size());
}

float RowList::GetCellViewSize(RecyclingView*, int) {
    return fSize;
}

RecycledRow* RowList::GetCellView(RecyclingView* list, int dataIndex, int) {
    auto* cell = static_cast<ListRow*>(list->GetCellView(cellViewTemplate));
    cell->object->Rename(fmt::format("Cell{:04}", dataIndex));
    // Type and id are set before SetData, so a reused row doesn't draw with those of its last use.
    cell->SetType(iType);
    cell->itemID = _data[static_cast<size_t>(dataIndex)];
    cell->SetData(cell->itemID);
    return cell;
}
