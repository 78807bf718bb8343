#pragma once

#include <string_view>

struct AdEvent;

// What the game tells the analytics services, under the names that they know.
namespace Usage {

void OpenedGame();
void SignedIn(std::string_view userId);
void Attended(int day);

void Heard(const AdEvent& event, std::string_view place);  // of a film that is being shown
void WatchedAd();
void ClickedAd(std::string_view network, std::string_view place);

}  // namespace Usage
