#pragma once

#include <map>
#include <string>
#include <vector>

#include "data/records/events.h"
#include "ui/plan/tab_panel.h"

class Image;
class Object;

// The page of one kind of event on the sheet, and some of the texts for the event's row in the list.
class EventPanel : public TabPanel {
public:
    EventPanel(PlanScreen& screen, eMoveType kind, std::string page)
        : TabPanel(screen), kind(kind), pagePath_("sheet/" + std::move(page)) {}

    const eMoveType kind;

    void Bind(Binder& bind) override;  // An override calls this first.
    void Enter(eMoveType jump) override;
    void Leave() override;

    // Returns true if the event never has anything more for this player. The list then leaves it out.
    virtual bool IsOver() const { return false; }
    // Returns a text such as "Day 3 of 7" for an event without an end. Others return nothing, and their row
    // shows the remaining time.
    virtual std::string ProgressText() const { return {}; }
    // The amounts to show in the screen's head.
    virtual std::vector<std::string> HeadAmounts() const { return {"gems"}; }

protected:
    // Returns the path of an object on the event's page, or of the page itself.
    std::string Path(const std::string& child = {}) const {
        return child.empty() ? pagePath_ : pagePath_ + "/" + child;
    }

    // Shows a large picture, and frees its memory when the player leaves the page.
    void ShowPicture(Image* image, const std::string& key);

private:
    const std::string pagePath_;
    std::map<Image*, std::string> pictures_;
    Object* page_ = nullptr;
};
