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
    bind.Part("own", own_);
    bind.Part("empty", empty_);
    bind.Value("podium", podium_);
    if (own_) own_->onTap = [this](const RankEntry& entry) { Tapped(entry); };
    if (list_) list_->kindOf = [this](int index) { return OnPodium() > 0 && index == 0; };
}

int RankingList::OnPodium() const {
    return podium_ ? std::min(Podium::Places, int(ranks_.size())) : 0;
}

void RankingList::Show(std::vector<RankEntry> ranks, std::optional<RankEntry> player, bool loaded) {
    ranks_ = std::move(ranks);
    empty_->SetActive(loaded && ranks_.empty());
    own_->object->SetActive(player.has_value());
    if (player) own_->Show(*player);
    const int onPodium = OnPodium();
    const int cells = int(std::ssize(ranks_)) - onPodium + (onPodium > 0);
    if (list_->Count() > 0 && cells > 0)
        list_->SetCount(cells);  // Keeps the scroll position.
    else
        list_->Show(cells, [this](Object& cell, int index) { DrawCell(cell, index); });
}

void RankingList::DrawCell(Object& cell, int index) {
    const int onPodium = OnPodium();
    if (auto* podium = cell.Get<Podium>()) {
        podium->onTap = [this](const RankEntry& entry) { Tapped(entry); };
        podium->Show({ranks_.begin(), ranks_.begin() + onPodium});
    } else if (auto* row = cell.Get<RankRow>()) {
        row->onTap = [this](const RankEntry& entry) { Tapped(entry); };
        row->Show(ranks_[index + onPodium - (onPodium > 0)]);
    }
}

void RankingList::Tapped(const RankEntry& entry) {
    ButtonSound::Play();
    if (onTap)
        onTap(entry);
    else if (!entry.who.code.empty())
        Screens::Open("OtherPlayer", {.text = entry.who.code});
}
