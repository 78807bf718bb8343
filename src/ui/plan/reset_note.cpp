#include "ui/plan/reset_note.h"

#include "core/localization_text.h"
#include "core/time_utils.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(ResetNote)

void ResetNote::Bind(Binder& bind) {
    bind.Value("weekly", weekly_);
}

void ResetNote::Tell() {
    const DateTime reset = TimeUtils::ToShowTime(weekly_ ? TimeUtils::NextWeek() : TimeUtils::NextDay());
    const bool onSunday = reset.DayOfWeek() == 0;  // west of Greenwich the week begins before midnight
    const char* key = !weekly_   ? "reset_day_explain"
                      : onSunday ? "reset_sunday_explain"
                                 : "reset_week_explain";
    object->Get<Label>()->SetText(Text::Format(LocalizationText::GetText(key), reset));
}
