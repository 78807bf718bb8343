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
    if (list_) list_->kindOf = [this](int n) { return OnPodium() > 0 && n == 0; };
}

int RankingList::OnPodium() const {
    return podium_ ? std::min(Podium::Places, int(ranks_.size())) : 0;
}

void RankingList::Show(std::vector<RankEntry> ranks, std::optional<RankEntry> own, bool known) {
    ranks_ = std::move(ranks);
    empty_->SetActive(known && ranks_.empty());
    own_->object->SetActive(own.has_value());
    if (own) own_->Show(*own);
    const int standing = OnPodium();
    const int cells = int(std::ssize(ranks_)) - standing + (standing > 0);
    if (list_->Count() > 0 && cells > 0)
        list_->SetCount(cells);  // it stays where the player was reading
    else
        list_->Show(cells, [this](Object& cell, int n) { DrawCell(cell, n); });
}

void RankingList::DrawCell(Object& cell, int n) {
    const int standing = OnPodium();
    if (auto* podium = cell.Get<Podium>()) {
        podium->onTap = [this](const RankEntry& entry) { Tapped(entry); };
        podium->Show({ranks_.begin(), ranks_.begin() + standing});
    } else if (auto* row = cell.Get<RankRow>()) {
        row->onTap = [this](const RankEntry& entry) { Tapped(entry); };
        row->Show(ranks_[n + standing - (standing > 0)]);
    }
}

void RankingList::Tapped(const RankEntry& entry) {
    ButtonSound::Play();
    if (onTap)
        onTap(entry);
    else if (!entry.who.code.empty())
        Screens::Open("OtherPlayer", {.text = entry.who.code});
}
