/*
 * Writes the time of the next daily or weekly reset into the label on its own object. Shown and
 * LanguageChanged both run UpdateText, which works out the reset afresh. Between these calls the
 * text stays as it is.
 */
#include "ui/plan/reset_note.h"

#include "core/format_string.h"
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

void ResetNote::UpdateText() {
    const DateTime reset = weekly_ ? TimeUtils::NextWeek() : TimeUtils::NextDay();
    // The week begins on Monday at 1:00 UTC, which is still Sunday in America.
    const bool onSunday = TimeUtils::ToPlayersTime(reset).DayOfWeek() == 0;
    // The Sunday text is for weekly notes only.
    const char* key = !weekly_   ? "reset_day_explain"
                      : onSunday ? "reset_sunday_explain"
                                 : "reset_week_explain";
    object->Get<Label>()->SetText(
        Text::Format(LocalizationText::GetText(key), FormatString::TextClockTime(reset)));
}
