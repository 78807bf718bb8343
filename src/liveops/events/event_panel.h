#pragma once

#include <map>
#include <string>
#include <vector>

#include "data/records/events.h"
#include "ui/plan/amounts.h"
#include "ui/plan/tab_panel.h"

class Image;
class Object;

// One kind of event: what it has on the sheet while it is chosen, and what its row says.
class EventPanel : public TabPanel {
public:
    EventPanel(PlanScreen& screen, eMoveType kind, std::string page)
        : TabPanel(screen), kind(kind), path_("sheet/" + std::move(page)) {}

    const eMoveType kind;

    void Bind(Binder& bind) override;  // an override calls this one first
    void Enter(eMoveType jump) override;
    void Leave() override;

    virtual bool Over() const { return false; }  // the player has had all that there is
    // How far the player is, where the event is his own and has no end: in the place of a time.
    virtual std::string Progress() const { return {}; }
    virtual std::vector<std::string> Amounts() const { return {"gems"}; }  // for the head

protected:
    // Returns the path of a part of the event's page, or of the page itself.
    std::string Path(const std::string& part = {}) const { return part.empty() ? path_ : path_ + "/" + part; }

    // Keeps the amounts in the head as they are, except for that coin, until the player has seen what he won.
    [[nodiscard]] Hold HoldAmounts(int coin) const;

    // Shows a large picture, which is in memory only as long as the page is seen.
    void ShowPicture(Image* image, const std::string& key);

private:
    const std::string path_;
    std::map<Image*, std::string> pictures_;
    Object* page_ = nullptr;
};
