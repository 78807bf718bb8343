/*
 * Lists the players in the chat filter's blocked list, which it reads afresh at each drawing
 * instead of keeping a copy. Enter gives the list its row drawer, and Draw sets the number of
 * rows.
 */
#include "social/chat/blocked_panel.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/widgets.h"
#include "social/chat/world_chat.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/toast.h"

void BlockedPanel::Bind(Binder& bind) {
    bind.Part("sheet/blocked/list", list_);
    bind.Part("sheet/blocked/empty", emptyNote_);
    bind.Part("sheet/blocked/limit", limitText_);
}

void BlockedPanel::Enter(eMoveType) {
    list_->Show(0, [this](Object& row, int index) { DrawRow(row, index); });
}

void BlockedPanel::Draw() {
    const int count = int(WorldChat::Current()->filter.BlockedPlayers().size());
    list_->SetCount(count);
    emptyNote_->SetActive(count == 0);
    limitText_->SetText(Text::Format(LocalizationText::GetText("chat_blocklimit"), ChatFilter::MaxBlocked));
}

void BlockedPanel::DrawRow(Object& row, int index) {
    const BlockUser& player = WorldChat::Current()->filter.BlockedPlayers().at(size_t(index));
    PartOf<Label>(row, "nameText").SetText(player.PlayerName);
    // Rows are reused, so the handler is replaced with one for the row's current index.
    PartOf<Button>(row, "unblock").onClick = [this, index] { Unblock(index); };
}

void BlockedPanel::Unblock(int index) {
    ButtonSound::Play();
    WorldChat& chat = *WorldChat::Current();
    // Removing index 1 of three moves the last player to index 1. The refresh must follow, so that
    // the rows' handlers get the new indices.
    chat.filter.Unblock(index);
    chat.ApplyFilter();
    screen_.Refresh();
    Toast::OpenByKey("chat_unblocked");
}
