/*
 * Shows a ranking in a recycling list, with the player's own entry in a separate row. Show stores
 * the ranks and sets the number of cells, and the list calls DrawCell for the cells it needs. Taps
 * from podium, rows and own row all end in OnTap.
 */
#include "ui/plan/ranking_list.h"

#include <algorithm>

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/podium.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(RankingList)

void RankingList::Bind(Binder& bind) {
    bind.Part("list", list_);
    bind.Part("own", ownRow_);
    bind.Part("empty", emptyNote_);
    bind.Value("podium", hasPodium_);
    if (ownRow_) ownRow_->onTap = [this](const RankEntry& entry) { OnTap(entry); };
    constexpr int rowTemplate = 0, podiumTemplate = 1;
    if (list_)
        list_->getTemplateIndex = [this](int index) {
            return PodiumCount() > 0 && index == 0 ? podiumTemplate : rowTemplate;
        };
}

int RankingList::PodiumCount() const {
    // With two ranks the podium holds two, and with none there is no podium cell.
    return hasPodium_ ? std::min(Podium::WinnerCount, int(ranks_.size())) : 0;
}

void RankingList::Show(std::vector<RankEntry> ranks, std::optional<RankEntry> ownEntry, bool loaded) {
    // Stored before the list is updated, because PodiumCount and DrawCell read ranks_.
    ranks_ = std::move(ranks);
    emptyNote_->SetActive(loaded && ranks_.empty());
    ownRow_->object->SetActive(ownEntry.has_value());
    if (ownEntry) ownRow_->Show(*ownEntry);
    // With a podium, ten ranks need 10 - 3 + 1 = 8 cells, and two ranks need one.
    const int podiumCount = PodiumCount();
    // The podium is a single cell, the first one.
    const int cells = int(std::ssize(ranks_)) - podiumCount + (podiumCount > 0);
    if (list_->Count() > 0 && cells > 0)
        list_->SetCount(cells);  // Keeps the scroll position.
    else
        list_->Show(cells, [this](Object& cell, int index) { DrawCell(cell, index); });
}

void RankingList::DrawCell(Object& cell, int index) {
    const int podiumCount = PodiumCount();
    if (auto* podium = cell.Get<Podium>()) {
        podium->onTap = [this](const RankEntry& entry) { OnTap(entry); };
        podium->Show({ranks_.begin(), ranks_.begin() + podiumCount});
    } else if (auto* row = cell.Get<RankRow>()) {
        row->onTap = [this](const RankEntry& entry) { OnTap(entry); };
        // Skips the ranks on the podium: cell 1 shows ranks_[1 + 3 - 1], the fourth player.
        // Without a podium the index stays as it is.
        row->Show(ranks_[index + podiumCount - (podiumCount > 0)]);
    }
}

void RankingList::OnTap(const RankEntry& entry) {
    ButtonSound::Play();
    if (onTap)
        onTap(entry);
    else if (!entry.player.code.empty())
        Screens::Open("OtherPlayer", {.text = entry.player.code});
}
