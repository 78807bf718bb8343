/*
 * Makes a button for each row of ScreenTable whose place matches the layout's "place" value. The
 * buttons are created while the layout binds, in ascending order of the rows' order field.
 */
#include "main_layer/entry_buttons.h"

#include <algorithm>

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/part_of.h"
#include "ui/screens/screen_button.h"
#include "ui/screens/screen_table.h"

REGISTER_COMPONENT(EntryButtons)

namespace {

// Indexed by row.button.place, so the sequence must match that field's values.
constexpr std::string_view PlaceNames[] = {"None", "Bottom", "Top", "Menu"};

std::vector<const ScreenRow*> RowsIn(std::string_view place) {
    std::vector<const ScreenRow*> rows;
    for (const ScreenRow& row : ScreenTable)
        if (PlaceNames[row.button.place] == place) rows.push_back(&row);
    // The sort is stable, so rows with equal order keep their sequence from the table.
    std::ranges::stable_sort(rows, {}, [](const ScreenRow* row) { return row->button.order; });
    return rows;
}

}  // namespace

void EntryButtons::Bind(Binder& bind) {
    std::string place;
    bind.Value("place", place);
    int index = 0;
    // A place that matches no row leaves the layout without entry buttons.
    for (const ScreenRow* row : RowsIn(place)) {
        Object* button = ScreenFile::MakeFromTemplate("ScreenEntry", object);
        if (!button) return;
        button->Rename("open" + std::string(row->name));
        button->SetIndex(index++);
        button->Get<ScreenButton>()->SetScreen(*row);
        PartOf<Image>(*button, "icon").SetSprite(Pictures::FindSprite(row->button.icon));
        PartOf<Label>(*button, "label").SetKey(row->button.textKey);
    }
}
