/*
 * Turns a player's actions into script commands and reads the screen through the objects that can
 * be seen. Tap, Hold and Write all pass through Touch, which checks the button, sends the command
 * and lets the game run on. TapAndConfirm, Claim and BuyAll build on one another above that. Time
 * passes only in Wait, which steps the game and then calls onWait, so every loop here that waits
 * for something has to go through it.
 */
#include "tools/drive/player/hands.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <cmath>
#include <cstdlib>

#include "engine/game_loop.h"
#include "engine/scene/world.h"
#include "engine/ui/widgets.h"
#include "tools/drive/sight.h"
#include "ui/kit/input_cover.h"
#include "ui/screens/views.h"

namespace {

constexpr float TouchInterval = 0.25f;  // Seconds.
constexpr float MaxCoverWait = 15;      // Seconds; an advertisement is shorter.
constexpr int Notches = 3;              // Turns of the mouse wheel between two looks at a list.
constexpr int Letters = 26;             // After Z, large numbers go on with AA and BB.
constexpr int MaxViews = 8;

int FirstNumber(const std::string& text) {
    const size_t digit = text.find_first_of("0123456789");
    return digit == text.npos ? 0 : std::atoi(text.c_str() + digit);
}

// Picks the visible cell whose height on the screen is closest to the list's, or null if no cell
// can be seen.
Object* MiddleCell(const Object& list) {
    const Object* content = list.Child("content");
    const auto distance = [&list](const Object* cell) {
        return std::abs(ScreenPosition(cell).y - ScreenPosition(&list).y);
    };
    Object* middle = nullptr;
    for (int i = 0; i < content->ChildCount(); ++i)
        if (Object* cell = content->Child(i);
            CanBeSeen(cell) && (!middle || distance(cell) < distance(middle)))
            middle = cell;
    return middle;
}

}  // namespace

bool Hands::Sees(const std::string& path) {
    return FindSeen(path) != nullptr;
}

bool Hands::IsEnabled(const std::string& path) {
    const Object* object = FindSeen(path);
    if (!object) return false;
    const Button* button = object->Get<Button>();
    // Objects without a Button count as enabled, so plain cells and pictures can be tapped too.
    return (!button || button->IsInteractable()) && SpriteName(path + "/lock") != "lock";
}

std::string Hands::TextAt(const std::string& path) {
    const Object* object = FindSeen(path);
    return object ? TextOf(object) : std::string();
}

double Hands::NumberAt(const std::string& path) {
    std::string text = TextAt(path);
    std::erase(text, ',');
    const size_t digit = text.find_first_of("0123456789");
    if (digit == text.npos) return 0;
    char* end = nullptr;
    const double number = std::strtod(text.c_str() + digit, &end);
    if (!std::isupper(*end)) return number;
    // Each letter is a factor of 1000: "12.3A" gives 12300 and "5B" gives 5000000. A doubled
    // letter adds 26, so "2AA" is 2 times 1000 to the power of 27.
    return number * std::pow(1000, *end - 'A' + 1 + (end[1] == *end ? Letters : 0));
}

std::string Hands::SpriteName(const std::string& path) {
    const Object* object = FindSeen(path);
    const Image* image = object ? object->Get<Image>() : nullptr;
    return image && image->GetSprite() ? image->GetSprite()->name : std::string();
}

bool Hands::Touch(const std::string& command, const std::string& button, const std::string& arguments) {
    if (!IsEnabled(button) || !script_.Do(fmt::format("{} \"{}\" {}", command, button, arguments)))
        return false;
    Wait(TouchInterval);
    // Waits until input is no longer covered, so that the next touch isn't lost. It still returns
    // true if the cover outlasts the wait, as the touch itself was made.
    WaitUntil([] { return !InputCover::IsOn(); }, MaxCoverWait);
    return true;
}

bool Hands::Tap(const std::string& button) {
    return Touch("tap", button, {});
}

bool Hands::Hold(const std::string& button, float seconds) {
    return Touch("hold", button, fmt::format("{}", seconds));
}

bool Hands::Write(const std::string& field, const std::string& text) {
    return Touch("type", field, text);
}

bool Hands::TapAndConfirm(const std::string& button) {
    if (!Tap(button)) return false;
    for (int popups = 0; popups < MaxViews && Tap("yes"); ++popups) Wait(TouchInterval);
    // A "yes" that is still seen couldn't be tapped, or more than eight popups came in a row.
    if (!Sees("yes")) return true;
    Back();  // Its button is gray, for example because no armor can be dismantled.
    return false;
}

bool Hands::Claim(const std::string& button) {
    constexpr float maxWait = 3;  // Seconds until the popup is shown.
    if (!TapAndConfirm(button)) return false;
    // Goods without a popup are no failure: after 3 seconds the claim still counts.
    if (WaitUntil([] { return Sees("goodsPopup"); }, maxWait)) Back();
    return true;
}

bool Hands::BuyAll(const std::string& cards, bool pays) {
    constexpr int maxPerCard = 10;
    bool bought = false;
    BrowseList(cards, [&](const std::string& card) {
        // Tries the advertisement before paying, each time anew. The limit of 10 keeps a card that
        // never sells out from holding him or emptying his purse.
        for (int n = 0; n < maxPerCard && (Claim(card + "/watch") || (pays && Claim(card + "/buy"))); ++n)
            bought = true;
        return true;
    });
    return bought;
}

bool Hands::ScrollTo(const std::string& list, const std::string& cell) {
    // Reads only the last part of the path, so digits in the list's own name don't count:
    // ".../content/cell12" gives 12. The path must contain a slash, or substr throws.
    const int wanted = FirstNumber(cell.substr(cell.rfind('/')));
    while (!Script::CanTap(cell)) {
        const Object* view = FindSeen(list);
        const Object* middle = view ? MiddleCell(*view) : nullptr;
        if (!middle) return false;
        const int before = FirstNumber(middle->Name());
        // With cell 20 wanted and cell 5 in the middle, the wheel turns by -3, towards higher
        // numbers.
        script_.Do(fmt::format("wheel \"{}\" {}", list, wanted > before ? -Notches : Notches));
        Wait(2 * TouchInterval);
        if (FirstNumber(MiddleCell(*view)->Name()) == before) break;  // The list has ended.
    }
    // Asks again, because the last turn may have brought the cell within reach without changing
    // the middle one.
    return Script::CanTap(cell);
}

void Hands::BrowseList(const std::string& list, const std::function<bool(const std::string&)>& visit) {
    // Relies on the cells being named cell0, cell1 and so on without a gap. The first one that
    // can't be reached ends the list.
    for (int n = 0;; ++n) {
        const std::string cell = fmt::format("{}/content/cell{}", list, n);
        if (!ScrollTo(list, cell) || !visit(cell)) return;
    }
}

void Hands::Wait(float seconds) {
    GameLoop::StepVirtual(seconds);
    if (onWait) onWait();
}

bool Hands::WaitUntil(const std::function<bool()>& condition, float seconds) {
    // Checks before the first wait, so a condition that already holds costs no time. It is called
    // again for the result, so it must bear repeated calls.
    for (float waited = 0; waited < seconds && !condition(); waited += TouchInterval) Wait(TouchInterval);
    return condition();
}

void Hands::Back() {
    script_.Do("back");
    Wait(TouchInterval);
}

bool Hands::ReturnToGame() {
    for (int views = 0; views < MaxViews; ++views) {
        // A covered screen is waited out first, for up to 15 seconds, instead of being sent the
        // back key.
        WaitUntil([] { return Views::TopCode() != Views::CoveredCode; }, MaxCoverWait);
        if (Views::TopCode() == 0) return true;
        // The game falls asleep when nobody touches it, and the back key doesn't wake it.
        if (Sees("Sleep/wake"))
            script_.Do("drag Sleep/wake/track/handle 700 0");
        else
            Back();
    }
    return false;
}
