#pragma once

#include <string_view>

struct AdEvent;

// What the game tells the analytics services, under the names that they know.
namespace Usage {

void OpenedGame();
void SignedIn(std::string_view userId);
void Attended(int day);

// Milestones of the sign-in and of the game. The game itself reports none of them.
enum class Milestone { CheckedVersion, TriesGuest, IsGuest, TriesApple, IsApple, TriesGoogle, IsGoogle };
void Reached(Milestone milestone);
void ClearedArea(int area);
void ClearedStage(int area, int number);  // only the tenth and the twentieth count
void WatchedAds(int count);               // in all; only some counts are told
void Bought(int offer);

void Heard(const AdEvent& event, std::string_view place);  // of a film that is being shown
void WatchedAd();
void ClickedAd(std::string_view network, std::string_view place);

}  // namespace Usage
